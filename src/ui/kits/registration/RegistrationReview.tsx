/*
 * Draws the entered values as a bordered table, one row per label, with the label at 42 % and the
 * value at 58 % of the width. Each value goes through `inOwnDirection` before it is shown.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { inOwnDirection } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';

type ReviewRow = { label: string; value: string };

/** Lists what the user has entered. Empty fields are left out. */
export function RegistrationReview({ rows }: { rows: readonly ReviewRow[] }) {
  const { theme } = useTheme();
  // Only the empty string is dropped, so a value made of spaces still gets a row. Filtering comes
  // before the index is used, so the first row shown has no line above it even if earlier rows
  // were left out. Labels serve as keys and have to differ.
  const filled = rows.filter((row) => row.value !== '');
  return (
    <View style={[styles.box, { borderColor: theme.border, backgroundColor: theme.surfaceSecondary }]}>
      {filled.map(({ label, value }, index) => (
        <View key={label} style={[styles.row, index > 0 && styles.separated, { borderColor: theme.border }]}>
          <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
          <Text style={[styles.value, { color: theme.text }]}>{inOwnDirection(value)}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderRadius: 18, paddingHorizontal: 16, paddingVertical: 4 },
  row: { flexDirection: 'row', paddingVertical: 12 },
  separated: { borderTopWidth: StyleSheet.hairlineWidth },
  label: { ...font.medium, width: '42%', paddingEnd: 12, fontSize: 12, lineHeight: 20 },
  value: { ...font.semibold, width: '58%', fontSize: 12, lineHeight: 20 },
});
