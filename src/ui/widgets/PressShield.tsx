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

/** So long after a press, an impatient finger presses again without having seen what the first press did. */
export const SAME_TAP_MS = 400;

/** Longer than somebody who taps on and on pauses between two taps. */
export const TAPPING_MS = 800;

type ShieldState = {
  isUp: boolean;
  /** How often it has been raised, ever. */
  setRaised: Dispatch<SetStateAction<number>>;
  /** A layer has gone a moment ago, and taps meant for a button in it may still come. */
  isUncovered: boolean;
  /** How often a layer has gone, and how often somebody has tapped where it was. */
  setUncovered: Dispatch<SetStateAction<number>>;
};

const ShieldContext = createContext<ShieldState>({
  isUp: false,
  setRaised: () => undefined,
  isUncovered: false,
  setUncovered: () => undefined,
});

/**
 * Around the whole app. Whenever a layer comes or goes, or another screen opens, nothing can be touched for a moment: the
 * second tap of an impatient finger answers no question that nobody has read, and presses nothing that has just come up.
 * The back button, a keyboard and a screen reader go by what is on view, and work at once.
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

/** Whether something has happened within the last moment, and what counts it. */
function usePause(ms: number) {
  const [times, setTimes] = useState(0);
  /** The last time that is over. A count that began anew could miss one of the moment in which the pause ends. */
  const [over, setOver] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setOver(times), ms);
    return () => clearTimeout(timer);
  }, [times, ms]);
  return [times !== over, setTimes] as const;
}

/** A modal covers what the rest of the app draws, so each has its own as the last element of its content. */
export function PressShield() {
  return useContext(ShieldContext).isUp && <Shield testID="press-shield" style={StyleSheet.absoluteFill} />;
}

/** Takes the touches of a part of the screen. Those that come after a layer has gone keep the tab bar blocked. */
function Shield(props: Pick<ViewProps, 'testID' | 'style'>) {
  const { isUncovered, setUncovered } = useContext(ShieldContext);
  const tapped = () => {
    if (isUncovered) setUncovered((times) => times + 1);
    return true;
  };
  // Android drops a view that draws nothing unless it is told to keep it.
  return <View {...props} aria-hidden collapsable={false} onStartShouldSetResponder={tapped} />;
}

/**
 * Lies over the tab bar. Sheets and dialogs have their buttons where the bar is, and whoever goes on tapping there after
 * one has closed would be taken to another screen: the bar works again once the tapping has stopped.
 */
export function TabBarShield({ height }: { height: number }) {
  return useContext(ShieldContext).isUncovered && <Shield style={[styles.tabBar, { height }]} />;
}

/** For everything that comes up over a screen. */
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
