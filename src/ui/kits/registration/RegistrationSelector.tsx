import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import { useI18n } from '../../language/I18nProvider';
import { localeText } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { LabelledControl } from './LabelledControl';

export type RegistrationOption = { id: string; label: string };

type RegistrationSelectorProps = {
  label: string;
  options: readonly RegistrationOption[];
  value: string | readonly string[];
  error?: string;
} & ({ multiple?: false; onChange: (id: string) => void } | { multiple: true; onChange: (ids: string[]) => void });

/** A short list as chips. A single choice can be changed but not taken back. */
export function RegistrationSelector({ label, options, value, error, ...choice }: RegistrationSelectorProps) {
  const selected = [...new Set(typeof value === 'string' ? [value] : value)];

  function press(id: string) {
    if (!choice.multiple) choice.onChange(id);
    else choice.onChange(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  }

  return (
    <LabelledControl label={label} error={error}>
      <View role={choice.multiple ? 'group' : 'radiogroup'} aria-label={label} style={styles.chips}>
        {options.map((option) => (
          <Chip
            key={option.id}
            label={option.label}
            role={choice.multiple ? 'checkbox' : 'radio'}
            selected={selected.includes(option.id)}
            onPress={() => press(option.id)}
          />
        ))}
      </View>
    </LabelledControl>
  );
}

type ChipProps = { label: string; role: 'checkbox' | 'radio'; selected: boolean; onPress: () => void };

function Chip({ label, role, selected, onPress }: ChipProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const look = selected
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}17` }
    : { borderColor: theme.border, backgroundColor: theme.surfaceSecondary };
  return (
    <ActionPressable label={label} role={role} checked={selected} onPress={onPress} style={[styles.chip, look]}>
      <Text style={[localeText(language), styles.label, { color: selected ? theme.tint : theme.text }]}>{label}</Text>
      {selected && <Ionicons name="checkmark-circle" size={17} color={theme.tint} />}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 9 },
  chip: {
    maxWidth: '100%',
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 15,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 15,
  },
  label: { ...font.semibold, flexShrink: 1, fontSize: 12, lineHeight: 20 },
});
