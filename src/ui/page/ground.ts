import { createContext, use, useLayoutEffect, useRef } from 'react';
import type { ViewInstance } from 'react-native';
import { SAME_TAP_MS } from '../widgets/PressShield';

type Point = { left: number; top: number };
export type Box = Point & { width: number; height: number };

type Control = {
  element: ViewInstance;
  /** When it came, or last lay somewhere else. */
  movedAt: number;
  /** As if nobody had scrolled. */
  place?: Point;
  onScreen?: Point;
  /** Where the finger still expects it. */
  movedFrom?: Point;
};

/** What moves less is still under the finger that was on its way to it. */
const UNDER_THE_FINGER = 16;
const SCROLL_PAUSE_MS = 150;

const isNear = (one: Point, other: Point | undefined) =>
  other !== undefined &&
  Math.abs(one.left - other.left) < UNDER_THE_FINGER &&
  Math.abs(one.top - other.top) < UNDER_THE_FINGER;

/**
 * What scrolls, with all that can be pressed on it. Whenever something on it may have changed, it looks where everything
 * lies. What has come, moved or got another name takes no touch for a moment, as the finger was on its way to something
 * else. What has stayed where it was can always be pressed.
 */
export class Ground {
  /** Lies over all of the content. */
  surface: ViewInstance | null = null;
  private readonly parent: Ground | undefined;
  /** What scrolls by itself on this one, such as a row of chips. */
  private readonly inner = new Set<Ground>();
  private readonly controls = new Set<Control>();
  private readonly listeners = new Set<() => void>();
  private shielded: Box[] = [];
  private scrolledAt = 0;
  private nextLook: ReturnType<typeof setTimeout> | undefined;
  private isChanged = false;

  constructor(parent: Ground | undefined) {
    this.parent = parent;
  }

  /** To be called when it is on view. Gives what ends it. */
  open = () => {
    this.parent?.inner.add(this);
    return () => {
      this.parent?.inner.delete(this);
      clearTimeout(this.nextLook);
    };
  };

  add(element: ViewInstance): () => void {
    // What comes while somebody scrolls is what they look for.
    const control = { element, movedAt: this.isScrolling() ? 0 : Date.now() };
    this.controls.add(control);
    this.changed();
    return () => {
      this.controls.delete(control);
      this.changed();
    };
  }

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
    const shielded: Box[] = [];
    for (const control of this.controls) {
      const { left, top, width, height } = control.element.getBoundingClientRect();
      if (!width) continue;
      const inContent = { left: left - surface.left, top: top - surface.top };
      const place = { left: inContent.left + origin.left, top: inContent.top + origin.top };
      note(control, place, { left, top }, now);
      if (now - control.movedAt < SAME_TAP_MS) shielded.push({ ...inContent, width, height });
    }
    if (shielded.length > 0) this.lookIn(SAME_TAP_MS);
    if (shielded.length > 0 || this.shielded.length > 0) {
      this.shielded = shielded;
      for (const listener of this.listeners) listener();
    }
    for (const ground of this.inner) ground.look();
  };

  /** Where its content begins, as if nobody had scrolled. */
  private origin(): Point | undefined {
    // The surface lies in the content, and that in what scrolls.
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    const outer = this.parent?.surface?.getBoundingClientRect();
    const start = this.parent?.origin();
    if (!frame || !outer || !start) return frame;
    return { left: frame.left - outer.left + start.left, top: frame.top - outer.top + start.top };
  }
}

function note(control: Control, place: Point, onScreen: Point, now: number) {
  const isKnownToMove = now - control.movedAt < SAME_TAP_MS;
  if (control.place && !isNear(place, control.place) && !isNear(onScreen, control.onScreen)) {
    if (!isKnownToMove) control.movedFrom = control.onScreen;
    control.movedAt = now;
  }
  if (isNear(onScreen, control.movedFrom)) {
    control.movedAt = 0;
    control.movedFrom = undefined;
  }
  control.place = place;
  control.onScreen = onScreen;
}

export const GroundContext = createContext<Ground | undefined>(undefined);

/** What the controls in here are about, where the same ones are used again for another row. */
export const SubjectContext = createContext('');

/** The `ref` of what can be pressed. Under another name it is another control, but a count in it may go on. */
export function useControl(name: string) {
  const ground = use(GroundContext);
  const identity = `${use(SubjectContext)} ${name.replace(/\p{Nd}/gu, '')}`;
  const element = useRef<ViewInstance>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another name, it has just come.
  useLayoutEffect(() => (element.current ? ground?.add(element.current) : undefined), [ground, identity]);
  return element;
}
