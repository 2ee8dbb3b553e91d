import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { formatDate } from '../locale/formatDate';
import { localeChevron } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { readMoment, toFullMinute } from './calendar';
import { DateTimeDialog } from './DateTimeDialog';
import { dateTimeCopy } from './dateTimeCopy';

const GOLD = '#BA945C';

export type PromotionDateFieldProps = {
  label: string;
  /** Date and time as ISO 8601 text, or an empty text. */
  value: string;
  /** Called with ISO text in UTC, at a full minute, or with an empty text when the date is cleared. */
  onChange: (value: string) => void;
  /** Time with which an empty field starts, so that a chosen day counts as a whole. The current time by default. */
  startsWith?: 'beginOfDay' | 'endOfDay';
};

/** Field for an optional date and time, in the phone's time zone. */
export function PromotionDateField({ label, value, onChange, startsWith }: PromotionDateFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  /** Date with which the dialog starts. Undefined while the dialog is closed. */
  const [start, setStart] = useState<Date>();
  const copy = dateTimeCopy[language];
  const moment = readMoment(value);
  const firstLine = moment ? formatDate(moment, 'date', language) : copy.chooseDate;
  const secondLine = moment ? formatDate(moment, 'time', language) : copy.chooseDayAndTime;
  const close = () => setStart(undefined);

  function open() {
    const first = toFullMinute(moment ?? new Date());
    if (!moment && startsWith === 'beginOfDay') first.setHours(0, 0);
    if (!moment && startsWith === 'endOfDay') first.setHours(23, 59);
    setStart(first);
  }

  function finish(chosen: string) {
    onChange(chosen);
    close();
  }

  return (
    <View style={styles.field}>
      <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
      <ActionPressable
        label={`${label}: ${firstLine}, ${secondLine}`}
        onPress={open}
        style={[styles.trigger, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}
      >
        <View style={styles.tile}>
          <Ionicons name="calendar-outline" size={21} color={GOLD} />
        </View>
        <View style={styles.lines}>
          <Text style={[styles.date, { color: theme.text }]}>{firstLine}</Text>
          <Text style={[styles.label, { color: theme.textSecondary }]}>{secondLine}</Text>
        </View>
        <Ionicons name={localeChevron(language)} size={16} color={theme.textTertiary} />
      </ActionPressable>
      {start && (
        <DateTimeDialog
          title={label}
          start={start}
          onConfirm={(selection) => finish(selection.toISOString())}
          onClear={() => finish('')}
          onClose={close}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { width: '100%', gap: 8 },
  label: { ...font.regular, fontSize: 12, lineHeight: 19 },
  trigger: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 17,
  },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: `${GOLD}18`,
  },
  lines: { flex: 1 },
  date: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
