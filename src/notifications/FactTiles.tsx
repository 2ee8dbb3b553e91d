/*
 * Draws the facts of a detail panel: labelled values as tiles, and a status history as a vertical
 * timeline. Both put their content into the same `Section`, which gives them an equal heading with
 * an icon. Tiles stand in two columns if the panel and the user's font size leave room, and long
 * values keep a full row. The components hold no state and draw the fields and entries in the
 * order they are given.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { commerceBrand, commerceRadius, commerceSpace } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { LabelledField, TimelineEntry } from './relatedFacts';

type FactTilesProps = {
  title: string;
  icon: IconName;
  fields: LabelledField[];
  language: Language;
  /**
   * Measured by the caller. The window's own width plays no part in the layout.
   */
  panelWidth: number;
};

const TWO_COLUMNS_FROM = 500;
/**
 * In characters of the value as passed in, before `localeValue` changes it for display.
 */
const LONG_VALUE = 50;

export function FactTiles({ title, icon, fields, language, panelWidth }: FactTilesProps) {
  const { fontScale } = useWindowDimensions();
  // A panel of 500 at normal font size gets two columns, one of 499 does not. From a font scale of
  // 1.4 there is one column at any width.
  const hasColumns = panelWidth >= TWO_COLUMNS_FROM && fontScale < 1.4;
  // Two tiles of 48% leave 4% of the row for the gap. With columns, a value of 50 characters takes
  // half a row and one of 51 a whole one. The label is the key, so labels must differ within
  // `fields`.
  return (
    <Section title={title} icon={icon}>
      <View style={styles.tiles}>
        {fields.map(({ label, value }) => (
          <View key={label} style={{ width: hasColumns && value.length <= LONG_VALUE ? '48%' : '100%' }}>
            <FactTile label={label} value={value} language={language} />
          </View>
        ))}
      </View>
    </Section>
  );
}

/**
 * Can also be used alone. It sets no width, which is up to the parent. The value is selectable so
 * that the user can copy it.
 */
export function FactTile({ label, value, language }: LabelledField & { language: Language }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.tile, { backgroundColor: theme.surfaceSecondary }]}>
      <Text style={[styles.small, { color: theme.textSecondary }]}>{label}</Text>
      <Text selectable style={[styles.value, { color: theme.text }]}>
        {localeValue(value, language)}
      </Text>
    </View>
  );
}

type StatusHistoryProps = { title: string; timeline: TimelineEntry[]; language: Language };

/**
 * Expects the timeline with the oldest entry first if the highlighted one is to be the latest, as
 * it does not sort. An empty timeline leaves just the heading.
 */
export function StatusHistory({ title, timeline, language }: StatusHistoryProps) {
  const { theme } = useTheme();
  return (
    <Section title={title} icon="time-outline">
      {timeline.map(({ label, at }, index) => {
        // The last entry gets the success colour and no line below it. Of three entries, the first
        // two have lines leading on. A single entry is the last one too.
        const isLast = index === timeline.length - 1;
        // Time and label together form the key, so a status may come up again at another time.
        return (
          <View key={`${at} ${label}`} style={styles.step}>
            <View style={styles.rail}>
              <View style={[styles.dot, { backgroundColor: isLast ? commerceBrand.success : theme.tint }]} />
              {!isLast && <View style={[styles.line, { backgroundColor: theme.border }]} />}
            </View>
            <View style={styles.stepTexts}>
              <Text style={[styles.value, { color: theme.text }]}>{label}</Text>
              <Text style={[styles.small, { color: theme.textSecondary }]}>
                {formatDate(at, 'dateToTheSecond', language)}
              </Text>
            </View>
          </View>
        );
      })}
    </Section>
  );
}

type SectionProps = { title: string; icon: IconName; children: ReactNode };

/**
 * Private frame for both kinds of content, so that a change to the heading reaches them alike.
 */
function Section({ title, icon, children }: SectionProps) {
  const { theme } = useTheme();
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Ionicons name={icon} size={19} color={theme.tint} />
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {title}
        </Text>
      </View>
      {children}
    </View>
  );
}

/**
 * Some numbers depend on each other. The dot of 10 with a top margin of 7 sits about midway in the
 * first text line of 23, as (23 - 10) / 2 is 6.5. The rail is as tall as the texts beside it, and
 * their bottom padding makes the line reach towards the next dot. `flexGrow` lets a short tile
 * fill the height of its taller neighbour.
 */
const styles = StyleSheet.create({
  section: { gap: commerceSpace.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: commerceSpace.sm },
  title: { ...font.semibold, flex: 1, fontSize: 15, lineHeight: 24 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: commerceSpace.sm },
  tile: { flexGrow: 1, gap: 2, padding: commerceSpace.md, borderRadius: commerceRadius.medium },
  small: { ...font.regular, fontSize: 12, lineHeight: 19 },
  value: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  step: { flexDirection: 'row', gap: commerceSpace.md },
  rail: { width: 12, alignItems: 'center' },
  dot: { width: 10, height: 10, marginTop: 7, borderRadius: 5 },
  line: { flex: 1, width: 2, marginTop: 3 },
  stepTexts: { flex: 1, paddingBottom: commerceSpace.md },
});
