import { useIsFocused } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, type PressableProps, type Role, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useControl } from '../page/pressGuard';
import { TAPPING_MS } from './PressShield';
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

type ControlProps = Omit<ActionPressableProps, 'agreesTo'>;

/** The bone of everything that is pressed: one press counts once, and its name, role and state are spoken. */
export function ActionPressable({ agreesTo, ...control }: ActionPressableProps) {
  return agreesTo === undefined ? <Control {...control} /> : <Agreement terms={agreesTo} {...control} />;
}

function Agreement({ terms, disabled = false, style, ...control }: ControlProps & { terms: string }) {
  const isRead = useHasBeenInView(terms);
  return <Control {...control} disabled={disabled || !isRead} style={[style, !isRead && styles.unread]} />;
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

/**
 * After a command, the same button often stands for the next step, which taps meant for the first one must not take. It
 * can be pressed once its new name has been in view for a moment without taps. Gives what has to be told of each press
 * that sends something, and of each tap meanwhile.
 */
function useNextStep(name: string, isBusy: boolean) {
  /** The name under which the last command was sent, until that of the next step has been read. */
  const [sent, setSent] = useState<{ as: string; taps: number }>();
  // A count in the name may go on.
  const [before, now] = [sent?.as, name].map((one) => one?.replace(/\p{Nd}/gu, ''));
  const isUnread = before !== undefined && before !== now && !isBusy;
  useEffect(() => {
    if (!isUnread) return;
    const timer = setTimeout(() => setSent((last) => (last === sent ? undefined : last)), TAPPING_MS);
    return () => clearTimeout(timer);
  }, [isUnread, sent]);

  return {
    isUnread,
    noteCommand: () => setSent({ as: name, taps: 0 }),
    noteTap: () => {
      setSent((command) => command && { ...command, taps: command.taps + 1 });
      return false;
    },
  };
}

function Control({
  label,
  onPress,
  role = 'button',
  checked,
  disabled = false,
  busy = false,
  style,
  pressedStyle,
  blockedStyle,
  children,
  ...rest
}: ControlProps) {
  const press = useSinglePress(() => {
    const outcome = onPress();
    if (outcome instanceof Promise) step.noteCommand();
    return outcome;
  });
  const isBusy = busy || press.busy;
  const step = useNextStep(label, isBusy);
  const isBlocked = disabled || isBusy || step.isUnread;
  const control = useControl(label, isBlocked);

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
      onStartShouldSetResponderCapture={step.isUnread ? step.noteTap : undefined}
      style={({ pressed }) => [
        styles.target,
        style,
        step.isUnread && styles.unread,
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
