import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text } from 'react-native';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { GEO_DANGER, geoStyles } from './geoStyles';

type GeoButtonProps = {
  label: string;
  onPress: () => unknown;
  disabled?: boolean;
  primary?: boolean;
  danger?: boolean;
  /** For a choice: filled like a primary button while it is the chosen one. */
  selected?: boolean;
  icon?: IconName;
  /** For screen readers, where several buttons of a screen say the same. */
  spokenLabel?: string;
};

export function GeoButton({
  label,
  onPress,
  disabled = false,
  primary = false,
  danger = false,
  selected,
  icon,
  spokenLabel = label,
}: GeoButtonProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const isFilled = primary || selected;
  const ink = isFilled ? colors.white : danger ? GEO_DANGER : theme.text;
  const look = isFilled
    ? { backgroundColor: theme.tint, borderColor: theme.tint }
    : { backgroundColor: theme.surfaceSecondary, borderColor: theme.border };

  return (
    <ActionPressable
      label={spokenLabel}
      aria-selected={selected}
      disabled={disabled}
      onPress={onPress}
      style={[geoStyles.button, styles.button, look, disabled && styles.disabled]}
      pressedStyle={styles.pressed}
    >
      {icon && <Ionicons name={icon} size={18} color={ink} />}
      <Text style={[localeText(language, { textAlign: 'center' }), styles.label, { color: ink }]}>{label}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: 'row' },
  disabled: { opacity: 0.42 },
  pressed: { opacity: 0.7 },
  label: { ...font.semibold, flexShrink: 1, fontSize: 13, lineHeight: 20 },
});
