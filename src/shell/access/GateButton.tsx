/*
 * Draws a full-text button whose colours come from two choices in turn: filled or outlined, then
 * enabled or disabled. The press itself, including the wait for a handler that finishes later, is
 * left to ActionPressable, which hands its busy state back to the content. While busy, a spinner
 * takes the place of the icon.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

type GateButtonProps = {
  label: string;
  /** May finish later: the button is busy until then. */
  onPress: () => unknown;
  /** Drawn as an outline, for the quieter of two choices. */
  plain?: boolean;
  disabled?: boolean;
  /** Stands after the label. */
  icon?: ComponentProps<typeof Ionicons>['name'];
};

/** The wide button of the screens between the app's start and a workspace. */
export function GateButton({ label, onPress, plain = false, disabled = false, icon }: GateButtonProps) {
  const { theme } = useTheme();
  // The filled look gives its border the colour of its ground. The style sheet sets a border width
  // of 1 for both looks, so they keep the same size side by side.
  const look = plain
    ? { ink: theme.text, ground: 'transparent', border: theme.border }
    : { ink: '#FFFFFF', ground: theme.tint, border: theme.tint };
  // Disabled wins over both looks: even a plain button is then drawn filled, in muted colours.
  const { ink, ground, border } = disabled
    ? { ink: theme.textSecondary, ground: theme.surfaceSecondary, border: theme.surfaceSecondary }
    : look;

  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      disabled={disabled}
      style={[styles.button, { backgroundColor: ground, borderColor: border }]}
    >
      {({ busy }) => (
        <>
          <Text style={[styles.label, { color: ink }]}>{label}</Text>
          {busy && <ActivityIndicator size="small" color={ink} />}
          {icon && !busy && <Ionicons name={icon} size={20} color={ink} />}
        </>
      )}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 52,
    paddingHorizontal: 20,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  label: { flexShrink: 1, ...font.semibold, fontSize: 16, lineHeight: 26, textAlign: 'center' },
});
