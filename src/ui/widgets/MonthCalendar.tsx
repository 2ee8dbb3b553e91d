/*
 * Shows one month as a heading with two leafing buttons over a grid of seven columns, and marks a
 * selected day or period in it. The month on view is the only state here; the selection belongs to
 * the caller. `monthPlaces` yields the cells in order, with undefined for an empty place, and each
 * day is compared with both ends of the selection to choose its look. A press hands the month on
 * view and the day number to `onSelect`, and the mark moves once the caller passes a new
 * `selection`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { formatDate } from '../locale/formatDate';
import { leftToRight } from '../locale/locale';
import { commerceBrand } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { isOnDay, monthFrom, monthPlaces, onDay } from './calendar';
import { dateTimeCopy } from './dateTimeCopy';

type MonthCalendarProps = {
  selection: Date;
  /** Last day of a selected period that begins with `selection`. */
  until?: Date;
  onSelect: (month: Date, day: number) => void;
};

// Seven dates from a Sunday on, to get the names of the weekdays.
const aWeek = Array.from({ length: 7 }, (_, index) => new Date(2023, 0, 1 + index));

/** Calendar of one month. Turning to another month does not change the selection. */
export function MonthCalendar({ selection, until = selection, onSelect }: MonthCalendarProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // Read from the selection on the first render only. If the selection later moves to another
  // month, the page does not turn to it.
  const [month, setMonth] = useState(() => monthFrom(selection));
  const copy = dateTimeCopy[language];
  const leaf = [styles.leaf, { backgroundColor: theme.surfaceSecondary }];
  // Counts from the latest state instead of the month of this render, so two quick presses turn
  // two months even if no render comes between them.
  const turn = (months: number) => setMonth((current) => monthFrom(current, months));

  return (
    <>
      <View style={[leftToRight, styles.header]}>
        <ActionPressable label={copy.previousMonth} onPress={() => turn(-1)} style={leaf}>
          <Ionicons name="chevron-back" size={20} color={theme.text} />
        </ActionPressable>
        <Text role="heading" accessibilityLiveRegion="polite" style={[styles.month, { color: theme.text }]}>
          {formatDate(month, 'month', language)}
        </Text>
        <ActionPressable label={copy.nextMonth} onPress={() => turn(1)} style={leaf}>
          <Ionicons name="chevron-forward" size={20} color={theme.text} />
        </ActionPressable>
      </View>
      <View style={[leftToRight, styles.grid]}>
        {aWeek.map((weekday) => (
          <View key={weekday.getDay()} style={styles.weekday}>
            <Text fits style={[styles.weekdayName, { color: theme.textSecondary }]}>
              {formatDate(weekday, 'weekday', language)}
            </Text>
          </View>
        ))}
        {monthPlaces(month).map((day, place) =>
          day === undefined ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: an empty place is nothing but its position.
            <View key={`empty ${place}`} style={styles.day} />
          ) : (
            <Day
              key={day}
              day={day}
              isSelected={isOnDay(selection, month, day) || isOnDay(until, month, day)}
              isBetween={selection < onDay(selection, month, day) && onDay(until, month, day) < until}
              onPress={() => onSelect(month, day)}
            />
          ),
        )}
      </View>
    </>
  );
}

/**
 * Without `until`, both ends are the same date, and no day can lie after and before it at once, so
 * a single selection has no days between. In a period from the 3rd to the 6th, those two are
 * selected and the 4th and 5th lie between.
 */
type DayProps = { day: number; isSelected: boolean; isBetween: boolean; onPress: () => void };

/**
 * The look of a selected day comes last in both style lists, so it wins over the background of a
 * day between and over the theme's text colour.
 */
function Day({ day, isSelected, isBetween, onPress }: DayProps) {
  const { theme } = useTheme('merchant');
  return (
    <ActionPressable
      label={String(day)}
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.day, isBetween && { backgroundColor: theme.surfaceSecondary }, isSelected && styles.selectedDay]}
    >
      <Text style={[styles.number, { color: theme.text }, isSelected && styles.selectedNumber]}>{day}</Text>
    </ActionPressable>
  );
}

// Slightly less than a seventh, as seven rounded widths could exceed the line.
const seventh = '14.28%';

/**
 * Weekday names and days share one width, so the columns line up: seven cells take 99.96% of the
 * line and an eighth wraps. The grid has no gap, as even a small one would push the seventh cell
 * onto the next line.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  leaf: { minHeight: 46, alignItems: 'center', justifyContent: 'center', padding: 12, borderRadius: 17 },
  month: { flex: 1, ...font.bold, fontSize: 15, lineHeight: 24, textAlign: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  weekday: { width: seventh, paddingHorizontal: 1, paddingVertical: 10 },
  weekdayName: { ...font.regular, fontSize: 12, lineHeight: 19, textAlign: 'center' },
  day: {
    width: seventh,
    minWidth: 0,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
  },
  selectedDay: { backgroundColor: commerceBrand.night },
  number: { ...font.medium, fontSize: 15, lineHeight: 23 },
  selectedNumber: { ...font.bold, color: '#7CB7FF' },
});
