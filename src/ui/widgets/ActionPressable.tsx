import { useIsFocused } from 'expo-router';
import { type ReactNode, use, useEffect, useState } from 'react';
import { Pressable, type PressableProps, type Role, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useIsUncovered } from '../dialogs/ToastLayer';
import { PressGuardContext, type Terms, useGuardedControl } from '../page/pressGuard';
import { afterWait, READING_MS } from './PressShield';
import { useSinglePress } from './useSinglePress';

type ActionPressableProps = Pick<
  PressableProps,
  'hitSlop' | 'testID' | 'accessibilityHint' | 'aria-expanded' | 'aria-selected'
> & {
  /** Text for screen readers. */
  label: string;
  /** While a returned promise runs, the control is busy and ignores presses. */
  onPress: () => unknown;
  role?: Role;
  /** For radio buttons, checkboxes and switches. */
  checked?: boolean;
  disabled?: boolean;
  /** Shows the control as busy while the screen does something else than `onPress`. */
  busy?: boolean;
  /**
   * Names the terms, such as the amount or the step, of a press that spends money or cannot be taken back. The control
   * can be pressed only after these terms have been visible for a second, so that the user can read them first, and
   * once an impatient user has stopped tapping.
   */
  agreesTo?: string;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  /** Applied while the control is disabled or busy. */
  blockedStyle?: StyleProp<ViewStyle>;
  children: ReactNode | ((state: { busy: boolean }) => ReactNode);
};

type ControlProps = Omit<ActionPressableProps, 'agreesTo' | 'onPress'> & {
  press: ReturnType<typeof useSinglePress>;
  terms?: Terms;
};

/**
 * Base of every button and every other control that can be pressed. A double tap counts once, and screen readers get
 * its name, role and state.
 */
export function ActionPressable({ agreesTo, onPress, ...rest }: ActionPressableProps) {
  // The terms may come or go during a press, such as those of a failure. The control is drawn anew then, but stays
  // busy.
  const control = { ...rest, press: useSinglePress(onPress) };
  return agreesTo === undefined ? <Control {...control} /> : <Agreement agreesTo={agreesTo} {...control} />;
}

function Agreement({ agreesTo, ...control }: ControlProps & { agreesTo: string }) {
  return <Control {...control} terms={useHasBeenInView(agreesTo) ? 'read' : 'unread'} />;
}

/**
 * Whether the same terms have been visible for a second while the user was on this screen and no dialog or sheet lay
 * over them. Somebody who is still tapping for the last step has not read them, so early taps prolong the second.
 */
export function useHasBeenInView(terms: string): boolean {
  const isFocused = useIsFocused();
  const isInView = useIsUncovered() && isFocused;
  const [read, setRead] = useState<string>();
  useEffect(() => (isInView ? afterWait(READING_MS, () => setRead(terms)) : undefined), [terms, isInView]);
  // Terms that stay the same below a dialog stay read.
  // biome-ignore lint/correctness/useExhaustiveDependencies: other terms, and a return to the screen, are read anew.
  useEffect(() => () => setRead(undefined), [terms, isFocused]);
  return read === terms;
}

function Control({
  label,
  press,
  role = 'button',
  checked,
  disabled = false,
  busy = false,
  terms = 'none',
  style,
  pressedStyle,
  blockedStyle,
  children,
  ...rest
}: ControlProps) {
  const isBusy = busy || press.busy;
  const isUnread = terms === 'unread';
  const isBlocked = disabled || isBusy || isUnread;
  // While the terms are being read, the label is already visible, so the guard does not count the control as blocked.
  const control = useGuardedControl(label, disabled || isBusy, press.busy, terms);
  const guard = use(PressGuardContext);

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
      onPress={() => {
        guard?.pressed();
        void press.onPress();
      }}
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
