/*
 * Offers a labelled box that shows the current choice and opens an `OptionSheet` when pressed.
 * `PickerBox` is only the box, for callers that bring their own list, while `Picker` joins it to
 * the sheet and keeps whether that is open. The chosen id stays with the caller: it comes in as
 * `value`, is turned into a label for the box, and a new one goes out through `onChange`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { Labelled, type LabelledProps } from './Labelled';
import { useLook } from './look';
import { type Option, OptionSheet, pickerCopy } from './OptionSheet';
import { Text } from './Text';

type PickerBoxProps = LabelledProps & {
  /** Label of the chosen option. */
  chosen: string | undefined;
  /**
   * Shown in the quieter colour while nothing is chosen. Without it, the box shows the general
   * word for selecting.
   */
  placeholder?: string;
  icon?: IconName;
  disabled?: boolean;
  /** Opens the list of options. */
  onPress: () => unknown;
};

/** A box that looks like a text field and opens a list when it is pressed. */
export function PickerBox({ chosen, placeholder, icon, disabled = false, onPress, ...labelled }: PickerBoxProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const { field } = useLook();
  // A look passed by the caller styles the box here and, as part of `labelled`, also reaches the
  // label above it.
  const { box, text, placeholder: quiet } = labelled.look ?? field;
  // `||` instead of `??` lets an empty string count as missing: with `chosen` '' and no
  // placeholder, an English user reads "Select".
  const shown = chosen || placeholder || pickerCopy[language].select;
  return (
    <Labelled {...labelled}>
      <ActionPressable
        label={`${labelled.label}: ${shown}`}
        disabled={disabled}
        onPress={onPress}
        style={[styles.box, box, labelled.error ? { borderColor: colors.error } : undefined]}
        blockedStyle={styles.blocked}
      >
        {icon && <Ionicons name={icon} size={19} color={theme.textTertiary} />}
        <Text numberOfLines={2} style={[styles.text, text, !chosen && { color: quiet }]}>
          {shown}
        </Text>
        <Ionicons name="chevron-down" size={18} color={theme.textTertiary} />
      </ActionPressable>
    </Labelled>
  );
}

export type PickerProps = Omit<PickerBoxProps, 'chosen' | 'onPress'> & {
  options: readonly Option[];
  /** Id of the chosen option. An unknown id counts as no choice. */
  value: string;
  /**
   * Not called when the user picks the option that is already chosen.
   */
  onChange: (id: string) => void;
};

/** Lets the user choose one of many options, in a sheet with a search field. */
export function Picker({ options, value, onChange, chosen, ...box }: PickerProps & { chosen?: string }) {
  // A `chosen` text from the caller wins over the label that is looked up by `value`; the sheet
  // still marks its row by `value` alone.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <PickerBox {...box} chosen={chosen || optionLabel(options, value)} onPress={() => setIsOpen(true)} />
      <OptionSheet
        visible={isOpen}
        title={box.label}
        options={options}
        value={value}
        onSelect={onChange}
        onClose={() => setIsOpen(false)}
      />
    </>
  );
}

/**
 * Undefined for an unknown id, which makes the box fall back to its placeholder.
 */
export function optionLabel(options: readonly Option[], value: string): string | undefined {
  return options.find((option) => option.id === value)?.label;
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 15,
    paddingVertical: 8,
    borderWidth: 1,
  },
  text: { ...font.regular, flex: 1, lineHeight: 22 },
  blocked: { opacity: 0.5 },
});
