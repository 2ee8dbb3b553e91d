import { useIsFocused } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, type PressableProps, type Role, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useGuardedControl } from '../page/pressGuard';
import { useSinglePress } from './useSinglePress';

type ActionPressableProps = Pick<
  PressableProps,
  'hitSlop' | 'testID' | 'accessibilityHint' | 'aria-expanded' | 'aria-selected'
> & {
  /** What a screen reader says. */
  label: string;
  /** May finish later: until then further presses are ignored and the control counts as busy. */
  onPress: () => unknown;
  role?: Role;
  /** For radio buttons, check boxes and switches. */
  checked?: boolean;
  disabled?: boolean;
  /** Busy for a reason of the screen's own, beside the control's own action. */
  busy?: boolean;
  /**
   * For what spends somebody's money, or takes away what took long to write: names on which terms. It can only be pressed
   * once these have been in view for a second, so that nobody agrees to what they have not read.
   */
  agreesTo?: string;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  /** While the control is disabled or busy. */
  blockedStyle?: StyleProp<ViewStyle>;
  children: ReactNode | ((state: { busy: boolean }) => ReactNode);
};

type ControlProps = Omit<ActionPressableProps, 'agreesTo'> & {
  /** The terms that it agrees to have not been in view for long enough. */
  isUnread?: boolean;
};

/** The bone of everything that is pressed: one press counts once, and its name, role and state are spoken. */
export function ActionPressable({ agreesTo, ...control }: ActionPressableProps) {
  return agreesTo === undefined ? <Control {...control} /> : <Agreement terms={agreesTo} {...control} />;
}

function Agreement({ terms, ...control }: ControlProps & { terms: string }) {
  return <Control {...control} isUnread={!useHasBeenInView(terms)} />;
}

const READING_MS = 1000;

/** Whether something has been in view for a second, on the screen that somebody looks at. */
export function useHasBeenInView(terms: string): boolean {
  const isFocused = useIsFocused();
  const [read, setRead] = useState<string>();
  useEffect(() => {
    if (!isFocused) return;
    const timer = setTimeout(() => setRead(terms), READING_MS);
    return () => {
      clearTimeout(timer);
      setRead(undefined);
    };
  }, [terms, isFocused]);
  return read === terms;
}

function Control({
  label,
  onPress,
  role = 'button',
  checked,
  disabled = false,
  busy = false,
  isUnread = false,
  style,
  pressedStyle,
  blockedStyle,
  children,
  ...rest
}: ControlProps) {
  const press = useSinglePress(onPress);
  const isBusy = busy || press.busy;
  const isBlocked = disabled || isBusy || isUnread;
  // While its terms are being read, its name is on view already.
  const control = useGuardedControl(label, disabled || isBusy, press.busy);

  return (
    <Pressable
      {...rest}
      ref={control}
      role={role}
      aria-label={label}
      aria-checked={checked}
      aria-busy={isBusy}
      aria-disabled={isBlocked}
      disabled={isBlocked}
      onPress={() => void press.onPress()}
      style={({ pressed }) => [
        styles.target,
        style,
        isUnread && styles.unread,
        isBlocked && blockedStyle,
        pressed && (pressedStyle ?? styles.pressed),
      ]}
    >
      {typeof children === 'function' ? children({ busy: isBusy }) : children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  target: { minHeight: 44, minWidth: 44 },
  pressed: { opacity: 0.82 },
  unread: { opacity: 0.6 },
});
