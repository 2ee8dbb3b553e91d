import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { IconName } from '../../dialogs/premiumDialog';
import { useI18n } from '../../language/I18nProvider';
import { localeDirection } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { buttonRow, inButtonRow } from '../../widgets/buttonRow';

type RegistrationButtonProps = {
  label: string;
  /** A promise keeps the button loading until it has settled. */
  onPress: () => unknown;
  loading?: boolean;
  disabled?: boolean;
  secondary?: boolean;
  icon?: IconName;
};

/** Fills a column and takes an equal share of a row. */
export function RegistrationButton({
  label,
  onPress,
  loading,
  disabled,
  secondary = false,
  icon,
}: RegistrationButtonProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const look = secondary ? { borderColor: theme.border } : { borderColor: theme.tint, backgroundColor: theme.tint };
  const iconColor = secondary ? theme.tint : colors.white;
  const labelColor = secondary ? theme.text : colors.white;

  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      busy={loading}
      disabled={disabled}
      style={[styles.button, look, disabled && styles.disabled]}
    >
      {({ busy }) => (
        <>
          {busy && <ActivityIndicator size="small" color={iconColor} />}
          {!busy && icon && <Ionicons name={icon} size={18} color={iconColor} />}
          <Text
            numberOfLines={2}
            style={[styles.label, { color: labelColor, writingDirection: localeDirection(language) }]}
          >
            {label}
          </Text>
        </>
      )}
    </ActionPressable>
  );
}

type RegistrationActionsProps = {
  backLabel: string;
  nextLabel: string;
  onBack: () => unknown;
  onNext: () => unknown;
  loading?: boolean;
  disabled?: boolean;
};

export function RegistrationActions({
  backLabel,
  nextLabel,
  onBack,
  onNext,
  loading,
  disabled,
}: RegistrationActionsProps) {
  return (
    <View style={buttonRow}>
      <View style={inButtonRow(2)}>
        <RegistrationButton secondary label={backLabel} onPress={onBack} disabled={loading} />
      </View>
      <View style={inButtonRow(2)}>
        <RegistrationButton label={nextLabel} onPress={onNext} loading={loading} disabled={disabled} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  button: {
    // Shrinking from the full width gives the buttons of a row equal shares, and leaves the height to the label.
    width: '100%',
    flexShrink: 1,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    // Two lines fit into the least height, so a label that makes room for the spinner changes nothing around it.
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 16,
  },
  disabled: { opacity: 0.45 },
  label: { ...font.bold, flexShrink: 1, fontSize: 13, lineHeight: 21, textAlign: 'center' },
});
