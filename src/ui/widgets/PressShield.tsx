import { usePathname } from 'expo-router';
import {
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useLayoutEffect,
  useReducer,
  useState,
} from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

/** Time within which a second tap belongs to the first one: the user cannot have seen its result yet. */
export const SAME_TAP_MS = 400;

/** Longer than the pause between two taps of a user who keeps tapping. */
export const TAPPING_MS = 800;

/** For how long the terms of a press have to be in view, and to stay in place, before it agrees to them. */
export const READING_MS = 1000;

/** For how long early taps keep something blocked. By then, a user who is still tapping means it. */
const LONGEST_WAIT_MS = 3000;

let lastEarlyTap = Number.NEGATIVE_INFINITY;

/** Notes a tap on something that cannot be pressed yet. The next one may follow. */
export function noteEarlyTap(): void {
  lastEarlyTap = performance.now();
}

/**
 * Returns how much is left of a wait that began at `since`, a time of `performance.now()`, and takes `ms` milliseconds.
 * It lasts until the user has stopped tapping, but never longer than three seconds.
 */
export function waitLeftMs(since: number, ms: number): number {
  const stoppedTapping = Math.min(lastEarlyTap + TAPPING_MS, since + LONGEST_WAIT_MS);
  return Math.ceil(Math.max(since + ms, stoppedTapping) - performance.now());
}

/** Calls `end` after such a wait, which begins now. Returns the cleanup. */
export function afterWait(ms: number, end: () => void): () => void {
  const since = performance.now();
  let timer = setTimeout(check, ms);
  function check() {
    const leftMs = waitLeftMs(since, ms);
    if (leftMs > 0) timer = setTimeout(check, leftMs);
    else end();
  }
  return () => clearTimeout(timer);
}

function afterSameTap(end: () => void): () => void {
  const timer = setTimeout(end, SAME_TAP_MS);
  return () => clearTimeout(timer);
}

const afterTapping = (end: () => void) => afterWait(TAPPING_MS, end);

type ShieldState = {
  isUp: boolean;
  /** Raises the shield for a moment. */
  raise: () => void;
  /** True for a moment after a layer has opened or closed, as taps meant for what lay there before may still follow. */
  mayBeTapping: boolean;
  expectTaps: () => void;
};

const ShieldContext = createContext<ShieldState>({
  isUp: false,
  raise: () => undefined,
  mayBeTapping: false,
  expectTaps: () => undefined,
});

/**
 * Wraps the whole app. Whenever a dialog, a sheet or a screen opens or closes, touches are ignored for a moment: the
 * second tap of a double tap would press a button that the user has not seen yet. The back button, the keyboard and
 * screen readers are not blocked.
 */
export function PressShieldProvider({ children }: PropsWithChildren) {
  const [isUp, raise] = useRecentlyTriggered(afterSameTap);
  const [mayBeTapping, expectTaps] = useRecentlyTriggered(afterTapping);
  const pathname = usePathname();
  const [seenPathname, setSeenPathname] = useState(pathname);

  if (pathname !== seenPathname) {
    setSeenPathname(pathname);
    raise();
  }

  return (
    <ShieldContext value={{ isUp, raise, mayBeTapping, expectTaps }}>
      {children}
      <PressShield />
    </ShieldContext>
  );
}

/** Returns whether the pause `after` the last call of `trigger` still runs, and `trigger` itself. */
function useRecentlyTriggered(after: (end: () => void) => () => void): [isRecent: boolean, trigger: () => void] {
  const [times, trigger] = useReducer((before: number) => before + 1, 0);
  // The value of `times` when the last pause ended. Resetting `times` instead could lose a call at that very moment.
  const [timesAtEnd, setTimesAtEnd] = useState(0);
  useEffect(() => after(() => setTimesAtEnd(times)), [times, after]);
  return [times !== timesAtEnd, trigger];
}

/**
 * Ignores all touches while the shield is up. A modal covers the shield of the app, so each modal ends its content with
 * its own.
 */
export function PressShield() {
  return useContext(ShieldContext).isUp && <Shield testID="press-shield" style={StyleSheet.absoluteFill} />;
}

/** Takes the touches on its area. */
function Shield(props: Pick<ViewProps, 'testID' | 'style'>) {
  const tapped = () => {
    noteEarlyTap();
    return true;
  };
  // Android removes views that draw nothing, unless `collapsable` is false.
  return <View {...props} aria-hidden collapsable={false} onStartShouldSetResponder={tapped} />;
}

/**
 * Covers the tab bar after a sheet or a dialog has closed. Their buttons lie where the tab bar is, so a user who keeps
 * tapping would open another screen.
 */
export function TabBarShield({ height }: { height: number }) {
  return useContext(ShieldContext).mayBeTapping && <Shield style={[styles.tabBar, { height }]} />;
}

/**
 * Covers what lies around a dialog or a sheet that has just opened, where a tap closes it: a user who keeps tapping
 * would close it unread, and open it again with the next tap. Its content goes above this.
 */
export function BackdropShield() {
  return useContext(ShieldContext).mayBeTapping && <Shield style={StyleSheet.absoluteFill} />;
}

/** Raises the shield whenever a layer over the screen opens or closes. */
export function useShieldedLayer(visible: boolean): void {
  const { raise, expectTaps } = useContext(ShieldContext);
  useLayoutEffect(() => {
    if (!visible) return;
    const shield = () => {
      raise();
      expectTaps();
    };
    shield();
    return shield;
  }, [visible, raise, expectTaps]);
}

const styles = StyleSheet.create({ tabBar: { position: 'absolute', start: 0, end: 0, bottom: 0 } });
