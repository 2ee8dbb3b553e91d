import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

type WideButtonProps = {
  label: string;
  /** May finish later: the button is busy until then. */
  onPress: () => unknown;
  /** Drawn as an outline, for the quieter of two choices. */
  plain?: boolean;
  disabled?: boolean;
  /** Busy for a reason of the screen's own. */
  busy?: boolean;
  /** Stands after the label. */
  icon?: IconName;
};

/** The wide button of the screens outside the workspaces: start, sign-in, legal pages. */
export function WideButton({ label, onPress, plain = false, disabled = false, busy, icon }: WideButtonProps) {
  const { theme } = useTheme();
  const look = plain
    ? { ink: theme.text, ground: 'transparent', border: theme.border }
    : { ink: '#FFFFFF', ground: theme.tint, border: theme.tint };
  const { ink, ground, border } = disabled
    ? { ink: theme.textSecondary, ground: theme.surfaceSecondary, border: theme.surfaceSecondary }
    : look;

  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      disabled={disabled}
      busy={busy}
      style={[styles.button, { backgroundColor: ground, borderColor: border }]}
    >
      {({ busy: isBusy }) => (
        <>
          <Text style={[styles.label, { color: ink }]}>{label}</Text>
          {isBusy && <ActivityIndicator size="small" color={ink} />}
          {icon && !isBusy && <Ionicons name={icon} size={20} color={ink} />}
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
