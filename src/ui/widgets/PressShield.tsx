import { usePathname } from 'expo-router';
import {
  createContext,
  type Dispatch,
  type PropsWithChildren,
  type SetStateAction,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

/** Time within which a second tap belongs to the first one: the user cannot have seen its result yet. */
export const SAME_TAP_MS = 400;

/** Longer than the pause between two taps of a user who keeps tapping. */
export const TAPPING_MS = 800;

type ShieldState = {
  isUp: boolean;
  /** Raises the shield: counts how often a layer or a screen has opened or closed. */
  setRaised: Dispatch<SetStateAction<number>>;
  /** Whether a layer has closed a moment ago. Taps meant for its buttons may still follow. */
  isUncovered: boolean;
  /** Counts the closed layers and the taps right after them. Each one keeps the tab bar blocked for longer. */
  setUncovered: Dispatch<SetStateAction<number>>;
};

const ShieldContext = createContext<ShieldState>({
  isUp: false,
  setRaised: () => undefined,
  isUncovered: false,
  setUncovered: () => undefined,
});

/**
 * Wraps the whole app. Whenever a dialog, a sheet or a screen opens or closes, touches are ignored for a moment: the
 * second tap of a double tap would press a button that the user has not seen yet. The back button, the keyboard and
 * screen readers are not blocked.
 */
export function PressShieldProvider({ children }: PropsWithChildren) {
  const [isUp, setRaised] = usePause(SAME_TAP_MS);
  const [isUncovered, setUncovered] = usePause(TAPPING_MS);
  const pathname = usePathname();
  const [seenPathname, setSeenPathname] = useState(pathname);

  if (pathname !== seenPathname) {
    setSeenPathname(pathname);
    setRaised((times) => times + 1);
  }

  return (
    <ShieldContext value={{ isUp, setRaised, isUncovered, setUncovered }}>
      {children}
      <PressShield />
    </ShieldContext>
  );
}

/** Whether the counter has changed within the last `ms`, and its setter. */
function usePause(ms: number) {
  const [times, setTimes] = useState(0);
  /**
   * Value of the counter at the end of the last pause. The counter is never reset: an increase at the moment of the
   * reset would get lost.
   */
  const [over, setOver] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setOver(times), ms);
    return () => clearTimeout(timer);
  }, [times, ms]);
  return [times !== over, setTimes] as const;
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
  const { isUncovered, setUncovered } = useContext(ShieldContext);
  const tapped = () => {
    if (isUncovered) setUncovered((times) => times + 1);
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
  return useContext(ShieldContext).isUncovered && <Shield style={[styles.tabBar, { height }]} />;
}

/** Raises the shield whenever a layer over the screen opens or closes. */
export function useShieldedLayer(visible: boolean): void {
  const { setRaised, setUncovered } = useContext(ShieldContext);
  useLayoutEffect(() => {
    if (!visible) return;
    setRaised((times) => times + 1);
    return () => {
      setRaised((times) => times + 1);
      setUncovered((times) => times + 1);
    };
  }, [visible, setRaised, setUncovered]);
}

const styles = StyleSheet.create({ tabBar: { position: 'absolute', start: 0, end: 0, bottom: 0 } });
