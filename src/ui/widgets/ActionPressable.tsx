import type { ReactNode } from 'react';
import { Pressable, type PressableProps, type Role, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useControl } from '../page/ground';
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
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  /** While the control is disabled or busy. */
  blockedStyle?: StyleProp<ViewStyle>;
  children: ReactNode | ((state: { busy: boolean }) => ReactNode);
};

/** The bone of everything that is pressed: one press counts once, and its name, role and state are spoken. */
export function ActionPressable({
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
}: ActionPressableProps) {
  const control = useControl(label);
  const press = useSinglePress(onPress);
  const isBusy = busy || press.busy;
  const isBlocked = disabled || isBusy;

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
});
