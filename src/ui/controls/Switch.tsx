import { StyleSheet, Switch, View } from 'react-native';
import { useGuardedControl } from '../page/pressGuard';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { Text } from './Text';

type SwitchProps = {
  label: string;
  value: boolean;
  disabled?: boolean;
  onChange: (value: boolean) => void;
};

const WHITE = '#FFFFFF';
// Browsers colour the thumb of a switch that is on, unless this web-only property is set.
const inBrowser = { activeThumbColor: WHITE };

export function OnOffSwitch({ label, value, disabled = false, onChange }: SwitchProps) {
  const { theme } = useTheme();
  const control = useGuardedControl(label, disabled);
  return (
    <View ref={control} collapsable={false}>
      <Switch
        // On a phone, the switch ignores `aria-label`.
        accessibilityLabel={label}
        value={value}
        disabled={disabled}
        onValueChange={onChange}
        trackColor={{ true: theme.tint, false: theme.border }}
        thumbColor={WHITE}
        {...inBrowser}
        style={disabled && styles.blocked}
      />
    </View>
  );
}

/** A switch with its label beside it. */
export function SwitchRow(props: SwitchProps) {
  const { theme } = useTheme();
  return (
    <View style={styles.row}>
      <Text style={[styles.label, { color: theme.text }]}>{props.label}</Text>
      <OnOffSwitch {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 14 },
  label: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
  blocked: { opacity: 0.5 },
});
