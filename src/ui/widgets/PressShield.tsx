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
import { StyleSheet, View } from 'react-native';

/** So long after a press, an impatient finger presses again without having seen what the first press did. */
export const SAME_TAP_MS = 400;

type ShieldState = {
  isUp: boolean;
  /** How often it has been raised, ever. */
  setRaised: Dispatch<SetStateAction<number>>;
};

const ShieldContext = createContext<ShieldState>({ isUp: false, setRaised: () => undefined });

/**
 * Around the whole app. Whenever a layer comes or goes, or another screen opens, nothing can be touched for a moment: the
 * second tap of an impatient finger answers no question that nobody has read, and presses nothing that has just come up.
 * The back button, a keyboard and a screen reader go by what is on view, and work at once.
 */
export function PressShieldProvider({ children }: PropsWithChildren) {
  const [raised, setRaised] = useState(0);
  /** The last time that is over. A count that began anew could miss one raised in the moment in which it came down. */
  const [over, setOver] = useState(0);
  const pathname = usePathname();
  const [seenPathname, setSeenPathname] = useState(pathname);

  if (pathname !== seenPathname) {
    setSeenPathname(pathname);
    setRaised((times) => times + 1);
  }

  useEffect(() => {
    const timer = setTimeout(() => setOver(raised), SAME_TAP_MS);
    return () => clearTimeout(timer);
  }, [raised]);

  return (
    <ShieldContext value={{ isUp: raised !== over, setRaised }}>
      {children}
      <PressShield />
    </ShieldContext>
  );
}

/** A modal covers what the rest of the app draws, so each has its own as the last element of its content. */
export function PressShield() {
  const { isUp } = useContext(ShieldContext);
  // Android drops a view that draws nothing unless it is told to keep it.
  return isUp && <View testID="press-shield" aria-hidden collapsable={false} style={StyleSheet.absoluteFill} />;
}

/** For everything that comes up over a screen. */
export function useShieldedLayer(visible: boolean): void {
  const { setRaised } = useContext(ShieldContext);
  useLayoutEffect(() => {
    if (!visible) return;
    const raise = () => setRaised((times) => times + 1);
    raise();
    return raise;
  }, [visible, setRaised]);
}
