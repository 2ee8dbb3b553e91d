import { createContext, use, useEffect, useLayoutEffect, useRef } from 'react';
import type { ViewInstance } from 'react-native';
import { useCoveredBottom } from '../screenEnd';
import { SAME_TAP_MS, TAPPING_MS } from '../widgets/PressShield';

type Point = { left: number; top: number };
export type Box = Point & { width: number; height: number };

type Control = {
  element: ViewInstance;
  /** What it does and to what. */
  identity?: string;
  /** When it came, or last lay somewhere else. */
  movedAt: number;
  /** How long it takes no touch since then. */
  pause: number;
  /** It has carried out a command under its last name. */
  hasRun: boolean;
  /** As if nobody had scrolled. */
  place?: Point;
  onScreen?: Point;
  /** Where the finger still expects it. */
  movedFrom?: Point;
};

/** What takes no touch, and where it lies in the content. */
type Shielded = { control: Control; box: Box };

/** What moves less is still under the finger that was on its way to it. */
const UNDER_THE_FINGER = 16;
const SCROLL_PAUSE_MS = 150;
const BUTTON_BELOW = 80;

const isNear = (one: Point, other: Point | undefined) =>
  other !== undefined &&
  Math.abs(one.left - other.left) < UNDER_THE_FINGER &&
  Math.abs(one.top - other.top) < UNDER_THE_FINGER;

/**
 * What scrolls, with all that can be pressed on it. Whenever something on it may have changed, it looks where everything
 * lies. What has come, moved or got another name takes no touch for a moment, as the finger was on its way to something
 * else. What has stayed where it was can always be pressed.
 */
export class PressGuard {
  /** Lies over all of the content. */
  surface: ViewInstance | null = null;
  scrollTo: ((y: number) => void) | undefined;
  private readonly parent: PressGuard | undefined;
  /** Otherwise it fills a layer over the app. */
  private readonly scrolls: boolean;
  /** What scrolls by itself on this one, such as a row of chips. */
  private readonly inner = new Set<PressGuard>();
  private readonly controls = new Set<Control>();
  private readonly listeners = new Set<() => void>();
  private shielded: Shielded[] = [];
  private scrolledAt = 0;
  private nextLook: ReturnType<typeof setTimeout> | undefined;
  private isChanged = false;

  constructor(parent?: PressGuard, scrolls = true) {
    this.parent = parent;
    this.scrolls = scrolls;
  }

  /** To be called when it is on view. Gives what ends it. */
  open = () => {
    this.parent?.inner.add(this);
    return () => {
      this.parent?.inner.delete(this);
      clearTimeout(this.nextLook);
    };
  };

  add(element: ViewInstance): Control {
    const control = { element, movedAt: this.momentOfComing(), pause: SAME_TAP_MS, hasRun: false };
    this.controls.add(control);
    this.changed();
    return control;
  }

  remove(control: Control) {
    this.controls.delete(control);
    this.changed();
  }

  /**
   * A button that does something else is another one, although it lies where the last one lay. When its own command has
   * led to it, such as from "Accept" to "Confirm pickup", an impatient finger may still tap for the first one: the next
   * step waits until the tapping has stopped.
   */
  identify(control: Control, identity: string) {
    if (control.identity === identity) return;
    if (control.identity !== undefined) control.movedAt = this.momentOfComing();
    control.pause = control.hasRun ? TAPPING_MS : SAME_TAP_MS;
    control.hasRun = false;
    control.identity = identity;
    this.changed();
  }

  /** Somebody has touched a control that takes no touch yet. */
  tapped(control: Control) {
    if (control.pause === TAPPING_MS) control.movedAt = Date.now();
  }

  /** What comes while somebody scrolls is what they look for. */
  private momentOfComing = () => (this.isScrolling() ? 0 : Date.now());

  /** Something on it may lie somewhere else now. */
  changed = () => {
    if (this.isChanged) return;
    this.isChanged = true;
    // All that changes together is looked at once, and before anybody sees it.
    queueMicrotask(() => {
      this.isChanged = false;
      if (this.isScrolling()) this.lookIn(SCROLL_PAUSE_MS);
      else this.look();
    });
  };

  scrolled = () => {
    this.scrolledAt = Date.now();
    // The phone may have done it, to leave what somebody is reading where it was.
    if (this.shielded.length > 0) this.look();
  };

  /**
   * Brings into view what has just come, with the button below it, and the beginning of what is longer than the screen.
   * `covered` is what lies over the lower end.
   */
  reveal = (element: ViewInstance, covered: number) => {
    const surface = this.surface?.getBoundingClientRect?.();
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    if (!surface?.height || !frame) return;
    const { top, bottom } = element.getBoundingClientRect();
    const missing = Math.min(Math.max(0, bottom + BUTTON_BELOW - (frame.bottom - covered)), top - frame.top);
    if (missing === 0) return;
    this.scrollTo?.(frame.top - surface.top + missing);
    if (Math.abs(missing) < UNDER_THE_FINGER) return;
    // Nobody has scrolled, and yet something else lies under the finger.
    for (const control of this.controls) control.movedAt = Date.now();
    this.look();
  };

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  getShielded = () => this.shielded;

  private isScrolling(): boolean {
    return Date.now() - this.scrolledAt < SCROLL_PAUSE_MS || (this.parent?.isScrolling() ?? false);
  }

  private lookIn(pause: number) {
    clearTimeout(this.nextLook);
    this.nextLook = setTimeout(this.look, pause);
  }

  private look = () => {
    // Where nothing is laid out, as in tests of single screens, nothing moves.
    const surface = this.surface?.getBoundingClientRect?.();
    const origin = surface?.width ? this.origin() : undefined;
    if (!surface || !origin) return;
    const now = Date.now();
    const shielded: Shielded[] = [];
    let firstIsFreeIn = SAME_TAP_MS;
    for (const control of this.controls) {
      const { left, top, width, height } = control.element.getBoundingClientRect();
      if (!width) continue;
      const inContent = { left: left - surface.left, top: top - surface.top };
      const place = { left: inContent.left + origin.left, top: inContent.top + origin.top };
      note(control, place, { left, top }, now);
      const isFreeIn = control.movedAt + control.pause - now;
      if (isFreeIn <= 0) continue;
      shielded.push({ control, box: { ...inContent, width, height } });
      firstIsFreeIn = Math.min(firstIsFreeIn, isFreeIn);
    }
    if (shielded.length > 0) this.lookIn(firstIsFreeIn);
    if (shielded.length > 0 || this.shielded.length > 0) {
      this.shielded = shielded;
      for (const listener of this.listeners) listener();
    }
    for (const guard of this.inner) guard.look();
  };

  /** Where its content begins, as if nobody had scrolled. */
  private origin(): Point | undefined {
    if (!this.scrolls) return { left: 0, top: 0 };
    // The surface lies in the content, and that in what scrolls.
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    const outer = this.parent?.surface?.getBoundingClientRect();
    const start = this.parent?.origin();
    if (!frame || !outer || !start) return frame;
    return { left: frame.left - outer.left + start.left, top: frame.top - outer.top + start.top };
  }
}

function note(control: Control, place: Point, onScreen: Point, now: number) {
  if (now - control.movedAt >= control.pause) {
    control.movedFrom = undefined;
    control.pause = SAME_TAP_MS;
  }
  if (control.place && !isNear(place, control.place) && !isNear(onScreen, control.onScreen)) {
    control.movedFrom ??= control.onScreen;
    control.movedAt = now;
  }
  if (isNear(onScreen, control.movedFrom)) {
    control.movedAt = 0;
    control.movedFrom = undefined;
  }
  control.place = place;
  control.onScreen = onScreen;
}

export const PressGuardContext = createContext<PressGuard | undefined>(undefined);

/** What the controls in here are about, for those that do the same to something else next. */
export const SubjectContext = createContext('');

/**
 * The `ref` of what can be pressed. With another name it is another control, but a count in the name may go on, and so
 * may words that only stand there while it is blocked. `isRunning` while it carries out its own command.
 */
export function useControl(name: string, isBlocked: boolean, isRunning = false) {
  const guard = use(PressGuardContext);
  const identity = `${use(SubjectContext)} ${name.replace(/\p{Nd}/gu, '')}`;
  const element = useRef<ViewInstance>(null);
  const control = useRef<Control>(undefined);

  useLayoutEffect(() => {
    if (!element.current || !guard) return;
    const added = guard.add(element.current);
    control.current = added;
    return () => guard.remove(added);
  }, [guard]);

  useLayoutEffect(() => {
    if (isRunning && control.current) control.current.hasRun = true;
  }, [isRunning]);

  useLayoutEffect(() => {
    if (!isBlocked && control.current) guard?.identify(control.current, identity);
  }, [guard, identity, isBlocked]);
  return element;
}

/** The `ref` of a message that has to be seen when it comes. */
export function useRevealed() {
  const guard = use(PressGuardContext);
  const covered = useCoveredBottom();
  const element = useRef<ViewInstance>(null);
  useEffect(() => {
    // The room for it is there once it has been drawn.
    const frame = requestAnimationFrame(() => element.current && guard?.reveal(element.current, covered));
    return () => cancelAnimationFrame(frame);
  }, [guard, covered]);
  return element;
}

/** For an answer or the like that may arrange anew the content of a page. */
export function useArrangement(cause: unknown): void {
  const guard = use(PressGuardContext);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new cause is one to look again.
  useLayoutEffect(() => guard?.changed(), [guard, cause]);
}
