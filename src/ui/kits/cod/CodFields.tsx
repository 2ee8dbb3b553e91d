import { StyleSheet, TextInput, View } from 'react-native';
import { useFieldOrder } from '../../input/fieldOrder';
import { localeFieldDirection } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { CodText } from './CodParts';
import { useCodUI } from './useCodUI';

type CodFieldProps = {
  label: string;
  /** What a screen reader says, where the label alone does not tell what the field is for. */
  spokenLabel?: string;
  value: string;
  onChange: (text: string) => void;
  disabled?: boolean;
  numeric?: boolean;
  secure?: boolean;
  multiline?: boolean;
  /** For codes that are written in capital letters. */
  capitals?: boolean;
  maxLength?: number;
  placeholder?: string;
};

export function CodField({
  label,
  spokenLabel = label,
  value,
  onChange,
  disabled = false,
  numeric = false,
  secure = false,
  multiline = false,
  capitals = false,
  maxLength = 1000,
  placeholder,
}: CodFieldProps) {
  const { palette, language } = useCodUI();
  const order = useFieldOrder();
  const direction = { writingDirection: localeFieldDirection(value, language), textAlign: 'start' } as const;
  const colors = { color: palette.text, backgroundColor: palette.soft, borderColor: palette.border };
  return (
    <View style={styles.field}>
      <CodText>{label}</CodText>
      <TextInput
        ref={disabled ? undefined : order.join}
        aria-label={spokenLabel}
        value={value}
        onChangeText={onChange}
        editable={!disabled}
        keyboardType={numeric ? 'decimal-pad' : 'default'}
        autoCapitalize={capitals ? 'characters' : undefined}
        secureTextEntry={secure}
        multiline={multiline}
        {...(!multiline && order.movesOn)}
        maxLength={maxLength}
        placeholder={placeholder}
        placeholderTextColor={palette.muted}
        style={[direction, styles.input, multiline && styles.multiline, colors]}
      />
    </View>
  );
}

type CodToggleProps = { label: string; value: boolean; onChange: (value: boolean) => void; disabled?: boolean };

/** The whole row is pressed, not only the small switch at its end. */
export function CodToggle({ label, value, onChange, disabled }: CodToggleProps) {
  const { palette } = useCodUI();
  return (
    <ActionPressable
      role="switch"
      label={label}
      checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={[styles.toggle, disabled && styles.disabled]}
    >
      <View style={styles.toggleLabel}>
        <CodText>{label}</CodText>
      </View>
      <View style={[styles.track, value && styles.trackOn, { backgroundColor: value ? palette.blue : palette.muted }]}>
        <View style={styles.knob} />
      </View>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  input: {
    ...font.regular,
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 14,
    borderWidth: 1,
    fontSize: 15,
  },
  multiline: { minHeight: 96, textAlignVertical: 'top' },
  toggle: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  toggleLabel: { flex: 1 },
  disabled: { opacity: 0.5 },
  track: { width: 46, height: 26, padding: 3, borderRadius: 13 },
  trackOn: { alignItems: 'flex-end' },
  knob: { width: 20, height: 20, borderRadius: 10, backgroundColor: '#FFFFFF' },
});
