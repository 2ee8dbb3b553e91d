/*
 * Shows options as chips and reports presses to the form, which owns the value. A single choice
 * reports one id and behaves as a radio group; a multiple choice reports the complete new list of
 * ids and behaves as a group of checkboxes.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { eachOnce } from '@/core/listOf';
import { Chip, type ChipProps } from '../../controls/Chip';
import { Labelled } from '../../controls/Labelled';
import type { Option } from '../../controls/OptionSheet';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { useRegistrationLook } from './useRegistrationLook';

/**
 * `multiple` decides whether `onChange` takes one id or a list. The type of `value` is not tied to
 * it.
 */
type RegistrationSelectorProps = {
  label: string;
  options: readonly Option[];
  value: string | readonly string[];
  error?: string;
} & ({ multiple?: false; onChange: (id: string) => void } | { multiple: true; onChange: (ids: string[]) => void });

/** Shows a short list of options as chips. If only one can be chosen, it can be changed but not cleared. */
export function RegistrationSelector({ label, options, value, error, ...choice }: RegistrationSelectorProps) {
  // Brings both kinds of value into one list. The set keeps the first place of each id, so `['B',
  // 'A', 'B']` becomes B, A. An empty string selects nothing as long as no option has an empty id.
  const selected = [...new Set(typeof value === 'string' ? [value] : value)];

  function press(id: string) {
    // Testing `choice.multiple` also narrows the type of `choice.onChange`, so `choice` has to
    // stay one object here.
    if (!choice.multiple) {
      // Choosing the same option again does nothing. Forms clear dependent fields in `onChange`.
      if (id !== value) choice.onChange(id);
    } else choice.onChange(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  }

  return (
    <Labelled label={label} error={error} look={useRegistrationLook()}>
      <View role={choice.multiple ? 'group' : 'radiogroup'} aria-label={label} style={styles.chips}>
        {eachOnce(options).map((option) => (
          <OptionChip
            key={option.id}
            label={option.label}
            role={choice.multiple ? 'checkbox' : 'radio'}
            selected={selected.includes(option.id)}
            onPress={() => press(option.id)}
          />
        ))}
      </View>
    </Labelled>
  );
}

type OptionChipProps = Pick<ChipProps, 'label' | 'role' | 'selected' | 'onPress'>;

function OptionChip(chip: OptionChipProps) {
  const { theme } = useTheme();
  // The two digits after the tint are an alpha value of about 9 %, which needs a six-digit hex
  // colour in the theme.
  const chosen = { text: theme.tint, background: `${theme.tint}17`, border: theme.tint };
  const other = { text: theme.text, background: theme.surfaceSecondary, border: theme.border };
  return (
    <Chip
      {...chip}
      trailing={chip.selected && <Ionicons name="checkmark-circle" size={17} color={theme.tint} />}
      look={{ frame: styles.chip, label: styles.label, chosen, other }}
    />
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 9 },
  chip: { minHeight: 46, paddingHorizontal: 15, borderRadius: 15 },
  label: { ...font.semibold, fontSize: 12, lineHeight: 20 },
});
