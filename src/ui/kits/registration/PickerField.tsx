/*
 * Shows a labelled box with the chosen entry and opens a sheet of options when it is pressed.
 * PickerField only draws and reports the press, so it can also stand in front of another kind of
 * list; OptionPicker adds the sheet and keeps whether it is open. The value belongs to the caller:
 * a selection goes from the sheet straight to onChange, and the box changes once the new value
 * comes back as a prop.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '../../controls/Text';
import { useI18n } from '../../language/I18nProvider';
import { localeText } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { boxStyles, LabelledControl } from './LabelledControl';
import { OptionSheet } from './OptionSheet';
import type { RegistrationOption } from './RegistrationSelector';
import { registrationCopy } from './registrationCopy';

export type PickerProps = {
  label: string;
  options: readonly RegistrationOption[];
  value: string;
  onChange: (id: string) => void;
  error?: string;
  placeholder?: string;
};

type PickerFieldProps = Pick<PickerProps, 'label' | 'error' | 'placeholder'> & {
  /** The name of the chosen entry. */
  chosen: string | undefined;
  onPress: () => void;
};

export function PickerField({ label, error, placeholder, chosen, onPress }: PickerFieldProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const text = chosen || placeholder || registrationCopy(language).select;
  return (
    <LabelledControl label={label} error={error}>
      <ActionPressable
        label={`${label}: ${text}`}
        onPress={onPress}
        style={[
          boxStyles.box,
          styles.field,
          { backgroundColor: theme.surfaceSecondary, borderColor: error ? colors.error : theme.border },
        ]}
      >
        <Ionicons name="location-outline" size={19} color={theme.textTertiary} />
        <Text
          numberOfLines={2}
          style={[localeText(language), styles.text, { color: chosen ? theme.text : theme.textTertiary }]}
        >
          {text}
        </Text>
        <Ionicons name="chevron-down" size={18} color={theme.textTertiary} />
      </ActionPressable>
    </LabelledControl>
  );
}

/** The field with the sheet of its options. */
export function OptionPicker({ chosen, ...picker }: PickerProps & { chosen?: string }) {
  // The rest still holds options, value and onChange when it is spread into PickerField, which
  // reads only its own props.
  const { label, options, value, onChange } = picker;
  const [isOpen, setIsOpen] = useState(false);
  // A name given by the caller wins over the lookup, so the box can name a value that is not among
  // the options. Only onClose hides the sheet; onSelect just reports, so OptionSheet has to call
  // onClose after a choice too.
  return (
    <>
      <PickerField {...picker} chosen={chosen || optionLabel(options, value)} onPress={() => setIsOpen(true)} />
      <OptionSheet
        visible={isOpen}
        title={label}
        options={options}
        value={value}
        onSelect={onChange}
        onClose={() => setIsOpen(false)}
      />
    </>
  );
}

/**
 * Gives undefined when no option has the id, and the field then shows its placeholder. Of options
 * with the same id, the first one counts.
 */
export function optionLabel(options: readonly RegistrationOption[], value: string): string | undefined {
  return options.find((option) => option.id === value)?.label;
}

const styles = StyleSheet.create({
  field: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15, paddingVertical: 8 },
  text: { ...font.regular, flex: 1, fontSize: 14, lineHeight: 22 },
});
