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

let lastEarlyTap = Number.NEGATIVE_INFINITY;

/** Notes a tap on something that cannot be pressed yet. The next one may follow. */
export function noteEarlyTap(): void {
  lastEarlyTap = performance.now();
}

/** Returns in how many milliseconds the user has stopped tapping, unless another early tap follows. */
export const tappingLeftMs = () => Math.ceil(lastEarlyTap + TAPPING_MS - performance.now());

type ShieldState = {
  isUp: boolean;
  /** Raises the shield for a moment. */
  raise: () => void;
  /** True for a moment after a layer has closed, as taps meant for its buttons may still follow. */
  isTabBarBlocked: boolean;
  blockTabBar: () => void;
};

const ShieldContext = createContext<ShieldState>({
  isUp: false,
  raise: () => undefined,
  isTabBarBlocked: false,
  blockTabBar: () => undefined,
});

/**
 * Wraps the whole app. Whenever a dialog, a sheet or a screen opens or closes, touches are ignored for a moment: the
 * second tap of a double tap would press a button that the user has not seen yet. The back button, the keyboard and
 * screen readers are not blocked.
 */
export function PressShieldProvider({ children }: PropsWithChildren) {
  const [isUp, raise] = useRecentlyTriggered(SAME_TAP_MS);
  const [isTabBarBlocked, blockTabBar] = useRecentlyTriggered(TAPPING_MS);
  const pathname = usePathname();
  const [seenPathname, setSeenPathname] = useState(pathname);

  if (pathname !== seenPathname) {
    setSeenPathname(pathname);
    raise();
  }

  return (
    <ShieldContext value={{ isUp, raise, isTabBarBlocked, blockTabBar }}>
      {children}
      <PressShield />
    </ShieldContext>
  );
}

/** Returns whether `trigger` was called within the last `ms` milliseconds, and `trigger` itself. */
function useRecentlyTriggered(ms: number): [isRecent: boolean, trigger: () => void] {
  const [times, trigger] = useReducer((before: number) => before + 1, 0);
  // The value of `times` when the last pause ended. Resetting `times` instead could lose a call at that very moment.
  const [timesAtEnd, setTimesAtEnd] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setTimesAtEnd(times), ms);
    return () => clearTimeout(timer);
  }, [times, ms]);
  return [times !== timesAtEnd, trigger];
}

/**
 * Ignores all touches while the shield is up. A modal covers the shield of the app, so each modal ends its content with
 * its own.
 */
export function PressShield() {
  return useContext(ShieldContext).isUp && <Shield testID="press-shield" style={StyleSheet.absoluteFill} />;
}

/** Takes the touches on its area. Touches right after a layer has closed keep the tab bar blocked. */
function Shield(props: Pick<ViewProps, 'testID' | 'style'>) {
  const { isTabBarBlocked, blockTabBar } = useContext(ShieldContext);
  const tapped = () => {
    noteEarlyTap();
    if (isTabBarBlocked) blockTabBar();
    return true;
  };
  // Android removes views that draw nothing, unless `collapsable` is false.
  return <View {...props} aria-hidden collapsable={false} onStartShouldSetResponder={tapped} />;
}

/**
 * Covers the tab bar after a sheet or a dialog has closed. Their buttons lie where the tab bar is, so a user who keeps
 * tapping would open another screen. The bar works again once the tapping has stopped.
 */
export function TabBarShield({ height }: { height: number }) {
  return useContext(ShieldContext).isTabBarBlocked && <Shield style={[styles.tabBar, { height }]} />;
}

/** Raises the shield whenever a layer over the screen opens or closes. */
export function useShieldedLayer(visible: boolean): void {
  const { raise, blockTabBar } = useContext(ShieldContext);
  useLayoutEffect(() => {
    if (!visible) return;
    raise();
    return () => {
      raise();
      blockTabBar();
    };
  }, [visible, raise, blockTabBar]);
}

const styles = StyleSheet.create({ tabBar: { position: 'absolute', start: 0, end: 0, bottom: 0 } });
