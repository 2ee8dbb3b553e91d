import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import type { IconName } from '../../dialogs/premiumDialog';
import { useFieldOrder } from '../../input/fieldOrder';
import { useI18n } from '../../language/I18nProvider';
import { localeDirection, localeTextAlign } from '../../locale/locale';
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

export function RegistrationField({ label, error, optional = false, icon, style, ...input }: RegistrationFieldProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const order = useFieldOrder();
  const tag = optional ? registrationCopy(language).optional : undefined;
  const direction = isCode(input) ? 'ltr' : localeDirection(language);
  const moveOn = { returnKeyType: 'next', submitBehavior: 'submit', onSubmitEditing: order.moveOn } as const;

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
          {...(!input.multiline && moveOn)}
          {...input}
          style={[
            styles.input,
            { color: theme.text, writingDirection: direction, textAlign: localeTextAlign(language) },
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

const codeKeyboards: (string | undefined)[] = [
  'email-address',
  'phone-pad',
  'url',
  'number-pad',
  'decimal-pad',
  'numeric',
];

/** Addresses, numbers and passwords run left to right in both languages; the placeholder of an empty field does not. */
function isCode({ value, keyboardType, secureTextEntry }: ComponentProps<typeof TextInput>): boolean {
  return Boolean(value) && (secureTextEntry === true || codeKeyboards.includes(keyboardType));
}

const styles = StyleSheet.create({
  input: { ...font.regular, minHeight: 52, paddingHorizontal: 15, paddingVertical: 8, borderRadius: 15, fontSize: 14 },
  besideIcon: { paddingStart: 46 },
  multiline: { minHeight: 92, paddingVertical: 14, lineHeight: 22, textAlignVertical: 'top' },
});
