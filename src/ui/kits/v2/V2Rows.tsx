/*
 * Draws the rows of a list, a label at the start and its value at the end: one kind with an icon,
 * the other plain or pressable. Both take colours and language from `useV2Look`, pass the value
 * through `localeValue` and share base styles, to which a `commerce` palette adds larger type in
 * the second kind only.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { DottedText } from '../../controls/DottedText';
import { Text } from '../../controls/Text';
import type { IconName } from '../../dialogs/premiumDialog';
import { isOneWord, localeChevron, localeValue } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { useV2Look } from './useV2Look';

type RowProps = {
  label: string;
  value: string;
  /** Leaves out the divider below the last row of a list. */
  last?: boolean;
};

/**
 * `color` applies to the icon alone. The border colour is set on a last row too, but without
 * `divided` that row has no border width to show it.
 */
export function StatusLine({ label, value, icon, color, last = false }: RowProps & { icon: IconName; color?: string }) {
  const { palette, language } = useV2Look();
  return (
    <View style={[styles.row, styles.statusLine, !last && styles.divided, { borderBottomColor: palette.border }]}>
      <Ionicons name={icon} size={18} color={color ?? palette.blue} />
      <Text style={[styles.label, styles.start, { color: palette.muted }]}>{label}</Text>
      <Text style={[styles.value, { color: palette.text }]}>{localeValue(value, language)}</Text>
    </View>
  );
}

type DataRowProps = RowProps & {
  /**
   * Replaces the colour of the value only; the label stays muted.
   */
  valueColor?: string;
  /** For a date, a reference or words: the last row is then not emphasised. */
  isText?: boolean;
  onPress?: () => unknown;
};

/** A label with its value. With a `commerce` palette, the last row is emphasised as the total. */
export function DataRow({ label, value, valueColor, last = false, isText = false, onPress }: DataRowProps) {
  const { palette, language } = useV2Look();
  // With `commerce`, a value has font size 14 and a last row 18, but a last row with `isText`
  // stays at 14. Without it, the value keeps the 11 of `styles.value`.
  const { commerce } = palette;
  const rowStyle = [styles.row, styles.dataRow, !last && styles.divided, { borderBottomColor: palette.border }];
  const texts = (
    <>
      <View style={styles.start}>
        <DottedText style={[styles.label, commerce && styles.commerceLabel, { color: palette.muted }]}>
          {label}
        </DottedText>
      </View>
      <Text
        fits={isOneWord(value)}
        numberOfLines={2}
        style={[
          styles.value,
          commerce && (last && !isText ? styles.total : styles.commerceValue),
          { color: valueColor ?? palette.text },
        ]}
      >
        {localeValue(value, language)}
      </Text>
    </>
  );
  if (!onPress) return <View style={rowStyle}>{texts}</View>;
  // The label for screen readers joins both texts, such as `Total: 20`. It uses the value as
  // passed in, not the result of `localeValue`.
  return (
    <ActionPressable label={`${label}: ${value}`} onPress={onPress} style={rowStyle}>
      {texts}
      <Ionicons name={localeChevron(language)} size={16} color={palette.muted} />
    </ActionPressable>
  );
}

/**
 * `commerceLabel`, `commerceValue` and `total` hold only sizes. They must follow the base style in
 * a style list, to override its sizes and keep its font.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  divided: { borderBottomWidth: StyleSheet.hairlineWidth },
  statusLine: { minHeight: 47, gap: 9, paddingVertical: 6 },
  dataRow: { minHeight: 45, gap: 10, paddingVertical: 6 },
  start: { flex: 1 },
  label: { ...font.regular, fontSize: 10, lineHeight: 15 },
  commerceLabel: { fontSize: 13, lineHeight: 22 },
  value: { ...font.bold, maxWidth: '68%', fontSize: 11, lineHeight: 17 },
  commerceValue: { fontSize: 14, lineHeight: 22 },
  total: { fontSize: 18, lineHeight: 28 },
});
