/*
 * Lets a merchant pick the period for the dashboard's earnings, either a preset range or two days
 * of their own. The chosen range lives in this dialog, but the two days belong to the caller: each
 * tap in the calendar goes out through `onDays` and comes back as `days`. The period is worked out
 * again on each render, and only a valid one can reach `onApply`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Button } from '@/ui/widgets/Button';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { ChoiceDialog } from '@/ui/widgets/ChoiceDialog';
import { MonthCalendar } from '@/ui/widgets/MonthCalendar';
import { customDashboardPeriod, type DashboardRange, dashboardRanges, type MerchantDashboardPeriod } from './periods';
import { dashboardRangeCopy, periodPickerCopy } from './periods.copy';

/** Days such as "2026-08-02". As texts they sort by date. */
type Days = { from: string; to: string };
type End = keyof Days;

type PeriodDialogProps = {
  start: DashboardRange;
  days: Days;
  onDays: (days: Days) => void;
  onApply: (period: MerchantDashboardPeriod) => void;
  onClose: () => void;
};

export function PeriodDialog({ start, days, onDays, onApply, onClose }: PeriodDialogProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // `start` only sets the first choice. A later change of the prop does not move the chips while
  // the dialog is mounted.
  const [range, setRange] = useState(start);
  const copy = periodPickerCopy[language];
  // A preset needs only its name, so it is a valid period at once. Custom days give null if they
  // are invalid, in the wrong order or too long: "2026-01-01" to "2027-01-01" passes with 366
  // days, one day more does not. Null shows the error note and disables the button.
  const period = range === 'custom' ? customDashboardPeriod(days.from, days.to) : { range };

  return (
    <ChoiceDialog
      title={copy.title}
      onClose={onClose}
      footer={
        <View style={styles.footer}>
          {!period && (
            <Text accessibilityLiveRegion="polite" style={[styles.note, { color: commerceBrand.error }]}>
              {copy.invalid}
            </Text>
          )}
          <Button label={copy.apply} disabled={!period} onPress={() => period && onApply(period)} />
        </View>
      }
    >
      <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.note}</Text>
      <ChoiceChips
        label={copy.title}
        choices={dashboardRanges.map((key) => ({ key, label: dashboardRangeCopy[language][key] }))}
        chosen={range}
        onChoose={setRange}
      />
      {range === 'custom' && <DayChoice days={days} onDays={onDays} />}
      {range === 'custom' && period && (
        <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.bothDays}</Text>
      )}
    </ChoiceDialog>
  );
}

/**
 * The time is added on purpose. A bare "2026-08-02" would be read as midnight UTC, which west of
 * Greenwich is still the day before; with a time and no offset it is local midnight of that day.
 */
const dateOf = (day: string) => new Date(`${day}T00:00:00`);

/**
 * Months count from 0 in a `Date`, hence the 1. The zeros keep the texts sortable and valid for
 * `customDashboardPeriod`: August with day 2 gives "2026-08-02".
 */
function dayText(month: Date, day: number): string {
  return [month.getFullYear(), month.getMonth() + 1, day].map((part) => String(part).padStart(2, '0')).join('-');
}

function DayChoice({ days, onDays }: Pick<PeriodDialogProps, 'days' | 'onDays'>) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // Which of the two days the next tap in the calendar sets. The buttons above the calendar switch
  // it by hand.
  const [end, setEnd] = useState<End>('from');
  const copy = periodPickerCopy[language];

  function choose(day: string) {
    // An end before the start is passed on as it is. The period is then null, and the dialog says
    // so instead of swapping the days.
    if (end === 'to') return onDays({ ...days, to: day });
    // A start after the old end pulls the end along, so the order stays right: with the 2nd to the
    // 5th, tapping the 8th gives the 8th to the 8th, while tapping the 3rd keeps the 5th.
    onDays({ from: day, to: day > days.to ? day : days.to });
    // The next tap sets the end, so two taps choose a whole period. Further taps keep moving the
    // end.
    setEnd('to');
  }

  return (
    <>
      <View style={styles.ends}>
        {(['from', 'to'] as const).map((key) => {
          const date = formatDate(dateOf(days[key]), 'date', language);
          return (
            <ActionPressable
              key={key}
              label={`${copy[key]}: ${date}`}
              aria-selected={key === end}
              onPress={() => setEnd(key)}
              style={[
                styles.end,
                { backgroundColor: theme.surfaceSecondary, borderColor: key === end ? theme.tint : theme.border },
              ]}
            >
              <Text style={[styles.endLabel, { color: theme.textSecondary }]}>{copy[key]}</Text>
              <Text style={[styles.date, { color: theme.text }]}>{date}</Text>
            </ActionPressable>
          );
        })}
      </View>
      <MonthCalendar
        selection={dateOf(days.from)}
        until={dateOf(days.to)}
        onSelect={(month, day) => choose(dayText(month, day))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  footer: { gap: spacing.md },
  note: { ...font.regular, fontSize: 13, lineHeight: 21 },
  ends: { flexDirection: 'row', gap: spacing.md },
  end: { flex: 1, gap: 2, padding: spacing.md, borderWidth: 1.5, borderRadius: borderRadius.md },
  endLabel: { ...font.medium, fontSize: 12, lineHeight: 19 },
  date: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
