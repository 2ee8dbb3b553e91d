import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import type { IconName } from '../../dialogs/premiumDialog';
import { toLatinDigits } from '../../input/digits';
import { useFieldOrder } from '../../input/fieldOrder';
import { useI18n } from '../../language/I18nProvider';
import { localeFieldDirection } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { SecureTextInput } from '../../widgets/SecureTextInput';
import { boxStyles, LabelledControl } from './LabelledControl';
import { registrationCopy } from './registrationCopy';

type RegistrationFieldProps = Omit<ComponentProps<typeof TextInput>, 'ref'> & {
  label: string;
  error?: string;
  optional?: boolean;
  icon?: IconName;
};

export function RegistrationField({
  label,
  error,
  optional = false,
  icon,
  style,
  onChangeText,
  ...input
}: RegistrationFieldProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const order = useFieldOrder();
  const tag = optional ? registrationCopy(language).optional : undefined;

  return (
    <LabelledControl label={label} tag={tag} error={error}>
      <View
        style={[
          boxStyles.box,
          { backgroundColor: theme.surfaceSecondary, borderColor: error ? colors.error : theme.border },
        ]}
      >
        <SecureTextInput
          ref={input.editable === false ? undefined : order.join}
          accessibilityLabel={label}
          accessibilityHint={error || tag}
          placeholderTextColor={theme.textTertiary}
          {...(!input.multiline && order.movesOn)}
          {...input}
          onChangeText={(text) => onChangeText?.(takesNumbers(input) ? toLatinDigits(text) : text)}
          style={[
            styles.input,
            {
              color: theme.text,
              writingDirection: localeFieldDirection(input.value, language),
              textAlign: 'start',
            },
            icon && styles.besideIcon,
            input.multiline && styles.multiline,
            style,
          ]}
        />
        {icon && <Ionicons name={icon} size={19} color={theme.textTertiary} style={boxStyles.icon} />}
      </View>
    </LabelledControl>
  );
}

/** An Arabic keyboard writes digits of its own, which no server takes for a phone number. */
function takesNumbers({ keyboardType = 'default' }: ComponentProps<typeof TextInput>): boolean {
  return ['phone-pad', 'number-pad', 'decimal-pad', 'numeric'].includes(keyboardType);
}

const styles = StyleSheet.create({
  input: { ...font.regular, minHeight: 52, paddingHorizontal: 15, paddingVertical: 8, borderRadius: 15, fontSize: 14 },
  besideIcon: { paddingStart: 46 },
  multiline: { minHeight: 92, paddingVertical: 14, lineHeight: 22, textAlignVertical: 'top' },
});
