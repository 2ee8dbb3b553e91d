import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { TextField } from '../../controls/TextField';
import type { TypedNumber } from '../../input/typedNumbers';
import { formatExactMoney } from '../../money/formatMoney';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { CodMoney, CodText } from './CodParts';
import { useCodUI } from './useCodUI';

type CodFieldProps = {
  label: string;
  /** Text for screen readers, where the label alone does not tell what the field is for. */
  spokenLabel?: string;
  value: string;
  onChange: (text: string) => void;
  disabled?: boolean;
  numeric?: boolean;
  /** Kind of number that the field takes: see `TextField`. */
  number?: TypedNumber;
  secure?: boolean;
  multiline?: boolean;
  /** Makes the keyboard type capital letters, for codes. */
  capitals?: boolean;
  maxLength?: number;
  placeholder?: string;
  /** Says what is wrong with the value. */
  error?: string;
  /** The same, but only once the user has left the field. */
  faultWhenLeft?: string | false;
};

export function CodField({
  onChange,
  numeric = false,
  secure = false,
  capitals = false,
  maxLength = 1000,
  ...field
}: CodFieldProps) {
  const { palette } = useCodUI();
  return (
    <TextField
      {...field}
      onChangeText={onChange}
      keyboardType={numeric ? 'decimal-pad' : field.number ? undefined : 'default'}
      autoCapitalize={capitals ? 'characters' : undefined}
      secureTextEntry={secure}
      // A one-time code is hidden like a password, but the phone must not offer to save it as one.
      autoComplete={secure ? 'off' : undefined}
      maxLength={maxLength}
      look={{
        label: { ...styles.label, color: palette.text },
        box: { ...styles.box, backgroundColor: palette.soft, borderColor: palette.border },
        text: { ...styles.text, color: palette.text },
        placeholder: palette.muted,
        focused: palette.blue,
      }}
    />
  );
}

type CodToggleProps = {
  label: string;
  /** What the switch includes, for a choice between sums. */
  amount?: Money;
  value: boolean;
  onChange: (value: boolean) => void;
  disabled?: boolean;
};

/** A switch with a label. The whole row can be pressed. */
export function CodToggle({ label, amount, value, onChange, disabled }: CodToggleProps) {
  const { palette, language } = useCodUI();
  return (
    <ActionPressable
      role="switch"
      label={amount ? `${label}, ${formatExactMoney(amount, language)}` : label}
      checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={[styles.toggle, disabled && styles.disabled]}
    >
      <View style={styles.toggleLabel}>
        {amount ? <CodMoney exact compact label={label} amount={amount} /> : <CodText>{label}</CodText>}
      </View>
      <View style={[styles.track, value && styles.trackOn, { backgroundColor: value ? palette.blue : palette.border }]}>
        <View style={styles.knob} />
      </View>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  label: { ...font.regular, fontSize: 15, lineHeight: 25 },
  box: { minHeight: 48, borderRadius: 14 },
  text: { fontSize: 15 },
  toggle: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  toggleLabel: { flex: 1 },
  disabled: { opacity: 0.5 },
  track: { width: 46, height: 26, padding: 3, borderRadius: 13 },
  trackOn: { alignItems: 'flex-end' },
  knob: { width: 20, height: 20, borderRadius: 10, backgroundColor: '#FFFFFF' },
});
