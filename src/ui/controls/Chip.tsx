import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { type Role, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { ActionPressable } from '../widgets/ActionPressable';
import { type ChipLook, useLook } from './look';
import { Text } from './Text';

export type ChipProps = {
  label: string;
  /** Text for screen readers, where the label says too little. */
  spokenLabel?: string;
  selected: boolean;
  onPress: () => unknown;
  /**
   * 'radio' if only one of the chips can be selected, 'checkbox' if several can. Without a role, the chip is a button.
   */
  role?: Extract<Role, 'radio' | 'checkbox' | 'tab'>;
  icon?: IconName;
  /** Content before the label, instead of an icon. */
  leading?: ReactNode;
  /** Content after the label, such as a count. */
  trailing?: ReactNode;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  /** Replaces the look of the workspace. */
  look?: ChipLook;
};

/** One of a few choices that are all visible. Several chips stand in a `ChipRow`. */
export function Chip({
  label,
  spokenLabel = label,
  selected,
  onPress,
  role,
  icon,
  leading,
  trailing,
  disabled,
  style,
  pressedStyle,
  look,
}: ChipProps) {
  const { chip } = useLook();
  const { frame, label: labelStyle, chosen, other } = look ?? chip;
  const { text: color, background, border = 'transparent' } = selected ? chosen : other;
  const state = role === 'radio' || role === 'checkbox' ? { checked: selected } : { 'aria-selected': selected };
  return (
    <ActionPressable
      {...state}
      role={role}
      label={spokenLabel}
      disabled={disabled}
      onPress={onPress}
      pressedStyle={pressedStyle}
      style={[
        styles.chip,
        frame,
        { backgroundColor: background, borderColor: border },
        disabled && styles.disabled,
        style,
      ]}
    >
      {icon && <Ionicons name={icon} size={17} color={color} />}
      {leading}
      <Text style={[styles.label, labelStyle, { color }]}>{label}</Text>
      {trailing}
    </ActionPressable>
  );
}

/** Chips side by side, which wrap onto as many lines as they need. */
export function ChipRow({ label, children }: { label?: string; children: ReactNode }) {
  return (
    <View role="group" aria-label={label} style={styles.row}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 8,
    borderWidth: 1,
  },
  disabled: { opacity: 0.5 },
  label: { flexShrink: 1, textAlign: 'center' },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
