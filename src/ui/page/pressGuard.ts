import { createContext, use, useEffect, useLayoutEffect, useRef } from 'react';
import type { ViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBottomInset } from '../bottomInset';
import { noteEarlyTap, SAME_TAP_MS, TAPPING_MS } from '../widgets/PressShield';

type Point = { left: number; top: number };
type Covered = { top: number; bottom: number };
export type Measurable = Pick<ViewInstance, 'getBoundingClientRect'>;
export type Box = Point & { width: number; height: number };

type Control = {
  element: ViewInstance;
  /** Names what a press does and to which record. Another identity makes it another control. */
  identity?: string;
  /** Time at which the control appeared, moved or got another identity, or 0 if that blocks nothing. */
  blockedSince: number;
  /** Whether a press has run a command since the identity last changed. */
  hasRunCommand: boolean;
  /** Whether the control's own command has just made it another control. */
  isNextStep: boolean;
  /**
   * Whether the user needs more time to read what a press agrees to. The control is blocked until then. Undefined if it
   * agrees to nothing.
   */
  isUnread?: boolean;
  /** Position within the scrolled content, whatever the scroll offset. */
  position?: Point;
  screenPosition?: Point;
  /** Position on the screen before the control moved: a touch that lands here was meant for it. */
  expectedAt?: Point;
};

/** A control that cannot be pressed for a moment, and the box of the shield that covers it. */
type Shielded = { control: Control; box: Box };

/** A control that moves by less than this, in points, is still under the finger that was about to press it. */
const SAME_PLACE_PX = 16;
const SCROLL_PAUSE_MS = 150;
const ROOM_ABOVE = 12;
/** Room below a message, so that the button under it comes into view too. */
const BUTTON_BELOW = 80;

const isNear = (one: Point, other: Point | undefined) =>
  other !== undefined &&
  Math.abs(one.left - other.left) < SAME_PLACE_PX &&
  Math.abs(one.top - other.top) < SAME_PLACE_PX;

/**
 * Keeps presses on a moving page from hitting the wrong button. Each scroll view has a guard, which measures the controls
 * on it whenever the layout may have changed. A control that has just appeared, moved or become another one is covered by
 * a shield for a moment, as the finger was on its way to something else. A control that stays in place can always be
 * pressed.
 */
export class PressGuard {
  /** An empty view that covers the whole content. Positions within the content are measured against it. */
  surface: ViewInstance | null = null;
  scrollTo: ((y: number, animated: boolean) => void) | undefined;
  private readonly parent: PressGuard | undefined;
  /** False for a dialog or a sheet, which has a guard although it does not scroll. */
  private readonly scrolls: boolean;
  /** Guards of scroll views within this one, such as a row of chips. */
  private readonly inner = new Set<PressGuard>();
  private readonly controls = new Set<Control>();
  private readonly listeners = new Set<() => void>();
  private shielded: Shielded[] = [];
  private scrolledAt = 0;
  /** When `scrollIntoView` last moved the page. */
  private jumpedAt = 0;
  private checkTimer: ReturnType<typeof setTimeout> | undefined;
  private isCheckDue = false;

  constructor(parent?: PressGuard, scrolls = true) {
    this.parent = parent;
    this.scrolls = scrolls;
  }

  /** Starts the guard once its scroll view is mounted, and returns the cleanup. */
  open = () => {
    this.parent?.inner.add(this);
    return () => {
      this.parent?.inner.delete(this);
      clearTimeout(this.checkTimer);
    };
  };

  add(element: ViewInstance): Control {
    const control = { element, blockedSince: this.arrivalTime(), hasRunCommand: false, isNextStep: false };
    this.controls.add(control);
    this.layoutChanged();
    return control;
  }

  remove(control: Control) {
    this.controls.delete(control);
    this.layoutChanged();
  }

  /**
   * Blocks a control that now does something else in the same place. When its own command has led to that, such as from
   * "Go online" to "Go offline", an impatient user may still be tapping for the first step: the next one stays blocked
   * until the tapping has stopped.
   */
  identify(control: Control, identity: string) {
    if (control.identity === identity) return;
    const isNextStep = control.hasRunCommand;
    if (control.identity !== undefined) control.blockedSince = isNextStep ? Date.now() : this.arrivalTime();
    control.isNextStep = isNextStep;
    control.hasRunCommand = false;
    control.identity = identity;
    // The next tap may come before a scroll has paused, for which other checks wait.
    if (isNextStep) queueMicrotask(this.check);
    else this.layoutChanged();
  }

  /** A tap on the shield of a control. Where the tapping has to stop first, the block starts again. */
  tappedWhileBlocked(control: Control) {
    noteEarlyTap();
    if (blockMsOf(control) === TAPPING_MS) control.blockedSince = Date.now();
  }

  /** Time from which a new control is blocked. 0, and so not at all, while the user scrolls to look for it. */
  private arrivalTime = () => (this.isScrolling() ? 0 : Date.now());

  /** Checks the positions of all controls soon. During a scroll, that waits until the scrolling has paused. */
  layoutChanged = () => {
    if (this.isCheckDue) return;
    this.isCheckDue = true;
    // A microtask runs once for all changes of one render, and before the screen shows them.
    queueMicrotask(() => {
      this.isCheckDue = false;
      if (this.isScrolling()) this.checkIn(SCROLL_PAUSE_MS);
      else this.check();
    });
  };

  scrolled = () => {
    // When the page moves by itself, nobody is looking for the controls that appear.
    if (Date.now() - this.jumpedAt >= SAME_TAP_MS) this.scrolledAt = Date.now();
    // The phone scrolls by itself to keep the text in place that the user reads. The shields have to follow.
    if (this.shielded.length > 0) this.check();
  };

  /**
   * Scrolls until a new message and the button below it are in view. Of a message taller than the screen, the beginning is
   * shown. `covered` are the heights that the status bar and the tab bar cover.
   */
  scrollIntoView = (element: Measurable, covered: Covered, animated = true) => {
    const surface = this.surface?.getBoundingClientRect?.();
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    if (!surface?.height || !frame) return;
    const { top, bottom } = element.getBoundingClientRect();
    const below = Math.max(0, bottom + BUTTON_BELOW - (frame.bottom - covered.bottom));
    const distance = Math.min(below, top - ROOM_ABOVE - Math.max(frame.top, covered.top));
    if (distance === 0) return;
    this.scrollTo?.(frame.top - surface.top + distance, animated);
    if (Math.abs(distance) < SAME_PLACE_PX) return;
    // The page has scrolled by itself, so another control may now lie under the finger.
    this.jumpedAt = Date.now();
    this.scrolledAt = 0;
    for (const control of this.controls) control.blockedSince = this.jumpedAt;
    this.check();
  };

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  getShielded = () => this.shielded;

  private isScrolling(): boolean {
    return Date.now() - this.scrolledAt < SCROLL_PAUSE_MS || (this.parent?.isScrolling() ?? false);
  }

  private checkIn(ms: number) {
    clearTimeout(this.checkTimer);
    this.checkTimer = setTimeout(this.check, ms);
  }

  private check = () => {
    // Without a layout, as in the tests of single screens, there are no positions to compare.
    const surface = this.surface?.getBoundingClientRect?.();
    const origin = surface?.width ? this.contentOrigin() : undefined;
    if (!surface || !origin) return;
    const now = Date.now();
    const shielded: Shielded[] = [];
    let nextCheckMs = Number.POSITIVE_INFINITY;
    for (const control of this.controls) {
      const { left, top, width, height } = control.element.getBoundingClientRect();
      if (!width) continue;
      const inContent = { left: left - surface.left, top: top - surface.top };
      const position = { left: inContent.left + origin.left, top: inContent.top + origin.top };
      trackPosition(control, position, { left, top }, now);
      const remainingMs = control.blockedSince + blockMsOf(control) - now;
      if (remainingMs > 0) nextCheckMs = Math.min(nextCheckMs, remainingMs, SAME_TAP_MS);
      else if (!control.isUnread) continue;
      shielded.push({ control, box: { ...inContent, width, height } });
    }
    if (nextCheckMs < Number.POSITIVE_INFINITY) this.checkIn(nextCheckMs);
    if (shielded.length > 0 || this.shielded.length > 0) {
      this.shielded = shielded;
      for (const listener of this.listeners) listener();
    }
    for (const guard of this.inner) guard.check();
  };

  /** Where the content begins, whatever the scroll offset: the top corner of the scroll view, within its parent. */
  private contentOrigin(): Point | undefined {
    if (!this.scrolls) return { left: 0, top: 0 };
    // The parent of the surface is the content, and the parent of that is the scroll view.
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    const outer = this.parent?.surface?.getBoundingClientRect();
    const start = this.parent?.contentOrigin();
    if (!frame || !outer || !start) return frame;
    return { left: frame.left - outer.left + start.left, top: frame.top - outer.top + start.top };
  }
}

/**
 * How long presses are blocked from `blockedSince` on. An impatient user may still be tapping for the last step, or for
 * the offer above, which has just gone. The next step, and whatever the user agrees to, waits until the tapping has
 * stopped.
 */
const blockMsOf = ({ isNextStep, isUnread }: Control) =>
  isNextStep || isUnread !== undefined ? TAPPING_MS : SAME_TAP_MS;

/**
 * Blocks a control that has moved, and frees one that is back where the finger expects it. While the user may still be
 * tapping for the last step, the next one stays blocked there, too.
 */
function trackPosition(control: Control, position: Point, screenPosition: Point, now: number) {
  if (now - control.blockedSince >= blockMsOf(control)) {
    control.expectedAt = undefined;
    control.isNextStep = false;
  }
  if (control.position && !isNear(position, control.position) && !isNear(screenPosition, control.screenPosition)) {
    control.expectedAt ??= control.screenPosition;
    control.blockedSince = now;
  }
  if (isNear(screenPosition, control.expectedAt) && !control.isNextStep) {
    control.blockedSince = 0;
    control.expectedAt = undefined;
  }
  control.position = position;
  control.screenPosition = screenPosition;
}

export const PressGuardContext = createContext<PressGuard | undefined>(undefined);

/**
 * Names the record that the controls inside act on. A button with the same label for the next record then counts as
 * another button.
 */
export const SubjectContext = createContext('');

/**
 * Returns the `ref` for a control that the guard watches. Another `name` makes it another control; digits do not count, so
 * that a number in the label may change. A label shown only while the control is blocked does not count either.
 * `isRunning` says that the control's own command runs, and `isUnread` that its terms have not been read yet.
 */
export function useGuardedControl(name: string, isBlocked: boolean, isRunning = false, isUnread?: boolean) {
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
    if (isRunning && control.current) control.current.hasRunCommand = true;
  }, [isRunning]);

  useLayoutEffect(() => {
    if (!control.current) return;
    control.current.isUnread = isUnread;
    guard?.layoutChanged();
  }, [guard, isUnread]);

  useLayoutEffect(() => {
    if (!isBlocked && control.current) guard?.identify(control.current, identity);
  }, [guard, identity, isBlocked]);
  return element;
}

/** Returns the `ref` for a message that is scrolled into view when it appears. */
export function useScrollIntoView() {
  const guard = use(PressGuardContext);
  const { top } = useSafeAreaInsets();
  const bottom = useBottomInset();
  const element = useRef<ViewInstance>(null);
  useEffect(() => {
    // The page can scroll that far only after the message has been laid out.
    const frame = requestAnimationFrame(
      () => element.current && guard?.scrollIntoView(element.current, { top, bottom }),
    );
    return () => cancelAnimationFrame(frame);
  }, [guard, top, bottom]);
  return element;
}

/**
 * Returns a function that leads to the beginning of an element at once. Without animation, which would stop halfway if
 * the content becomes shorter meanwhile.
 */
export function useJumpTo() {
  const guard = use(PressGuardContext);
  const { top } = useSafeAreaInsets();
  const bottom = useBottomInset();
  return (element: Measurable) => guard?.scrollIntoView(element, { top, bottom }, false);
}

/** Tells the guard that the controls may have moved, each time `cause` changes: new data, for example. */
export function useLayoutChange(cause: unknown): void {
  const guard = use(PressGuardContext);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new cause is a reason to check again.
  useLayoutEffect(() => guard?.layoutChanged(), [guard, cause]);
}
