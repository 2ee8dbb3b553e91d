import { createContext, use, useEffect, useLayoutEffect, useRef } from 'react';
import { Dimensions, type ViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { keyboardHeight } from '@/platform/keyboard';
import { useBottomInset } from '../bottomInset';
import { READING_MS, SAME_TAP_MS, TAPPING_MS, waitLeftMs } from '../widgets/PressShield';

type Point = { left: number; top: number };
type Covered = { top: number; bottom: number };
export type Measurable = Pick<ViewInstance, 'getBoundingClientRect'>;
export type Box = Point & { width: number; height: number };

/** What a press agrees to: to nothing, or to terms that the user still has to read or has read. */
export type Terms = 'none' | 'unread' | 'read';

type Control = {
  element: ViewInstance;
  /** Names what a press does and to which record. Another identity makes it another control. */
  identity?: string;
  /** Time at which the control appeared, moved or got another identity, or `NEVER` if that blocks nothing. */
  blockedSince: number;
  /** Whether a press has run a command since the identity last changed. */
  hasRunCommand: boolean;
  /** Whether the control's own command has just made it another control. */
  isNextStep: boolean;
  /** The control is blocked while they are unread. */
  terms: Terms;
  /** Position within the scrolled content, whatever the scroll offset. */
  position?: Point;
  screenPosition?: Point;
  /** Position on the screen before the control moved: a touch that lands here was meant for it. */
  expectedAt?: Point;
};

/** A time of `performance.now()`. The phone's own clock may be set back, and everything would stay blocked. */
const NEVER = Number.NEGATIVE_INFINITY;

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
 * Keeps presses on a moving page from hitting the wrong button. Each scroll view has a guard, which measures the
 * controls on it whenever the layout may have changed. A control that has just appeared, moved or become another one is
 * covered by a shield for a moment, as the finger was on its way to something else. A control that stays in place can
 * always be pressed.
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
  private shielded: Box[] = [];
  private scrolledAt = NEVER;
  /** When `scrollIntoView` last moved the page. */
  private jumpedAt = NEVER;
  private checkTimer: ReturnType<typeof setTimeout> | undefined;
  private isCheckDue = false;
  private isCovered = false;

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
    const control: Control = {
      element,
      blockedSince: this.arrivalTime(),
      hasRunCommand: false,
      isNextStep: false,
      terms: 'none',
    };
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
    if (control.identity !== undefined) {
      control.blockedSince = isNextStep ? performance.now() : this.arrivalTime();
      // Long lists reuse the buttons of rows that have gone. Another control has not moved, wherever the last one was.
      control.position = undefined;
      control.expectedAt = undefined;
    }
    control.isNextStep = isNextStep;
    control.hasRunCommand = false;
    control.identity = identity;
    // The next tap may come before a scroll has paused, for which other checks wait.
    if (isNextStep) queueMicrotask(this.check);
    else this.layoutChanged();
  }

  /** Time from which a new control is blocked. Never, while the user scrolls to look for it. */
  private arrivalTime = () => (this.isScrolling() ? NEVER : performance.now());

  /**
   * Says whether a dialog or a sheet lies over the controls. What moves below it, or has moved just before, counts as
   * moving when it closes: only then can the user see it.
   */
  cover(isCovered: boolean) {
    this.isCovered = isCovered;
    if (isCovered) return;
    for (const control of this.controls) {
      if (control.blockedSince !== NEVER) control.blockedSince = performance.now();
    }
    this.layoutChanged();
  }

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
    if (performance.now() - this.jumpedAt >= SAME_TAP_MS) this.scrolledAt = performance.now();
    // The phone scrolls by itself to keep the text in place that the user reads. The shields have to follow.
    if (this.shielded.length > 0) this.check();
    // The next movement begins where the finger has scrolled to.
    else this.checkIn(SCROLL_PAUSE_MS);
  };

  /** Whoever presses something has stopped scrolling. What moves from now on is covered at once. */
  pressed = () => {
    this.scrolledAt = NEVER;
    this.parent?.pressed();
  };

  /**
   * Scrolls until a new message and the button below it are in view. Of a message taller than the screen, the beginning
   * is shown. `covered` are the heights that the status bar and the tab bar cover. An open keyboard covers more, but a
   * sheet ends above it.
   */
  scrollIntoView = (element: Measurable, covered: Covered, animated = true) => {
    const surface = this.surface?.getBoundingClientRect?.();
    const frame = this.surface?.parentElement?.parentElement?.getBoundingClientRect();
    if (!surface?.height || !frame) return;
    const { top, bottom } = element.getBoundingClientRect();
    const end = Math.min(frame.bottom - covered.bottom, Dimensions.get('window').height - keyboardHeight());
    const below = Math.max(0, bottom + BUTTON_BELOW - end);
    const distance = Math.min(below, top - ROOM_ABOVE - Math.max(frame.top, covered.top));
    if (distance === 0) return;
    this.scrollTo?.(frame.top - surface.top + distance, animated);
    if (Math.abs(distance) < SAME_PLACE_PX) return;
    // The page has scrolled by itself, so another control may now lie under the finger.
    this.jumpedAt = performance.now();
    this.scrolledAt = NEVER;
    for (const control of this.controls) control.blockedSince = this.jumpedAt;
    this.check();
  };

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  getShielded = () => this.shielded;

  private isScrolling(): boolean {
    return performance.now() - this.scrolledAt < SCROLL_PAUSE_MS || (this.parent?.isScrolling() ?? false);
  }

  private checkIn(ms: number) {
    clearTimeout(this.checkTimer);
    this.checkTimer = setTimeout(this.check, ms);
  }

  private check = () => {
    if (this.isCovered) return;
    // Without a layout, as in the tests of single screens, there are no positions to compare.
    const surface = this.surface?.getBoundingClientRect?.();
    const origin = surface?.width ? this.contentOrigin() : undefined;
    if (!surface || !origin) return;
    const shielded: Box[] = [];
    let nextCheckMs = Number.POSITIVE_INFINITY;
    for (const control of this.controls) {
      const { left, top, width, height } = control.element.getBoundingClientRect();
      if (!width) continue;
      const inContent = { left: left - surface.left, top: top - surface.top };
      const position = { left: inContent.left + origin.left, top: inContent.top + origin.top };
      trackPosition(control, position, { left, top });
      const leftMs = blockLeftMs(control);
      if (leftMs > 0) nextCheckMs = Math.min(nextCheckMs, leftMs, SAME_TAP_MS);
      else if (control.terms !== 'unread') continue;
      shielded.push({ ...inContent, width, height });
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
 * Returns how long presses are still blocked, apart from unread terms. An impatient user may still be tapping for the
 * last step, or for the offer above, which has just gone. The next step, and whatever the user agrees to, waits for
 * that.
 */
function blockLeftMs({ isNextStep, terms, blockedSince }: Control): number {
  if (terms !== 'none') return waitLeftMs(blockedSince, READING_MS);
  if (isNextStep) return waitLeftMs(blockedSince, TAPPING_MS);
  return Math.ceil(blockedSince + SAME_TAP_MS - performance.now());
}

/**
 * Blocks a control that has moved, and frees one that is back where the finger expects it. While the user may still be
 * tapping for the last step, the next one stays blocked there, too.
 */
function trackPosition(control: Control, position: Point, screenPosition: Point) {
  if (blockLeftMs(control) <= 0) {
    // Taps on something else must not block it again.
    control.blockedSince = NEVER;
    control.expectedAt = undefined;
    control.isNextStep = false;
  }
  if (control.position && !isNear(position, control.position) && !isNear(screenPosition, control.screenPosition)) {
    control.expectedAt ??= control.screenPosition;
    control.blockedSince = performance.now();
  }
  if (isNear(screenPosition, control.expectedAt) && !control.isNextStep) {
    control.blockedSince = NEVER;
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
 * Returns the `ref` for a control that the guard watches. Another `name` makes it another control; digits do not count,
 * so that a number in the label may change. A label shown only while the control is blocked does not count either.
 * `isRunning` says that the control's own command runs.
 */
export function useGuardedControl(name: string, isBlocked: boolean, isRunning = false, terms: Terms = 'none') {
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
    control.current.terms = terms;
    guard?.layoutChanged();
  }, [guard, terms]);

  useLayoutEffect(() => {
    if (!isBlocked && control.current) guard?.identify(control.current, identity);
  }, [guard, identity, isBlocked]);
  return element;
}

/** Returns the `ref` for a message that is scrolled into view when it appears, and whenever `times` grows. */
export function useScrollIntoView(times = 1) {
  const guard = use(PressGuardContext);
  const { top } = useSafeAreaInsets();
  const bottom = useBottomInset();
  const element = useRef<ViewInstance>(null);
  useEffect(() => {
    if (times === 0) return undefined;
    // The page can scroll that far only after the message has been laid out.
    const frame = requestAnimationFrame(
      () => element.current && guard?.scrollIntoView(element.current, { top, bottom }),
    );
    return () => cancelAnimationFrame(frame);
  }, [guard, top, bottom, times]);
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
