/*
 * Shows a markup rule that the platform has set, as a card without controls. The rule comes ready
 * from the caller, and its wording from the copy table and the label function of the markup
 * module.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { formatDate } from '@/ui/locale/formatDate';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { type MarkupGovernance, platformMarkupLabel } from './markup';
import { governanceCopy } from './markup.copy';

/** The platform's markup rule, read-only. */
export function MarkupGovernanceNotice({ value, language }: { value: MarkupGovernance; language: Language }) {
  const { theme } = useTheme();
  const copy = governanceCopy[language];
  const small = [styles.small, { color: theme.textSecondary }];
  // Has to be an empty string when there is no date, because it is put into a template below:
  // version 3 then reads "Version 3" with no separator after it.
  const since = formatDate(value.effectiveFrom, 'dateAndTime', language);

  // The version line is left out only for null, so a version 0 would still be shown.
  return (
    <View style={[styles.card, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}>
      <Text style={[styles.title, { color: theme.text }]}>
        {`${copy.title} · ${platformMarkupLabel(value, language)}`}
      </Text>
      <Text style={small}>{copy.readOnly}</Text>
      {value.version !== null && (
        <Text style={small}>{`${copy.version} ${value.version}${since && ` · ${since}`}`}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6, padding: 16, borderWidth: 1, borderRadius: 16 },
  title: { ...font.bold, fontSize: 14, lineHeight: 23 },
  small: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
