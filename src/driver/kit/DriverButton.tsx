import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeArrow } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

const { info, error, white } = baseColors;

type DriverButtonProps = {
  label: string;
  /** May finish later: the button is busy until then. */
  onPress: () => unknown;
  /** The main action is filled; what only looks on is plain; danger takes something away. */
  kind?: 'main' | 'plain' | 'danger';
  /** Stands before the label. A spinner takes its place while the button is busy. */
  icon?: IconName;
  /** Ends with the arrow that leads on. */
  leadsOn?: boolean;
  disabled?: boolean;
  /** Busy for a reason of the screen's own. */
  busy?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Large enough for a thumb in a glove, and read at arm's length in the sun. */
export function DriverButton({
  label,
  onPress,
  kind = 'main',
  icon,
  leadsOn = false,
  disabled,
  busy,
  style,
}: DriverButtonProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const looks = {
    main: { ink: white, backgroundColor: info, borderColor: info },
    plain: { ink: theme.text, backgroundColor: theme.card, borderColor: theme.border },
    danger: { ink: error, backgroundColor: theme.card, borderColor: error },
  };
  const { ink, ...colors } = looks[kind];
  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      disabled={disabled}
      busy={busy}
      style={[styles.button, colors, style]}
      blockedStyle={styles.blocked}
    >
      {({ busy: isBusy }) => (
        <>
          {isBusy ? (
            <ActivityIndicator size="small" color={ink} />
          ) : (
            icon && <Ionicons name={icon} size={22} color={ink} />
          )}
          <Text style={[styles.label, { color: ink }]}>{label}</Text>
          {leadsOn && !isBusy && <Ionicons name={localeArrow(language)} size={20} color={ink} />}
        </>
      )}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderWidth: 1.5,
    borderRadius: 20,
  },
  blocked: { opacity: 0.5 },
  label: { ...font.bold, flexShrink: 1, fontSize: 18, lineHeight: 28, textAlign: 'center' },
});
