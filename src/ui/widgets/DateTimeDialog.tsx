/*
 * Lets a person pick a day and a time in one dialog and holds the draft as a single Date in local
 * state. The calendar and the two steppers each derive the next Date from the current one through
 * the calendar helpers, and the result flows back into all three and into the summary line. The
 * draft leaves the dialog only when confirm is pressed; clearing and closing call their own
 * callbacks without it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { formatDate } from '../locale/formatDate';
import { commerceBrand } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { ChoiceDialog } from './ChoiceDialog';
import { onDay, stepHour, stepMinute } from './calendar';
import { dateTimeCopy } from './dateTimeCopy';
import { MonthCalendar } from './MonthCalendar';
import { TimeStepper } from './TimeStepper';

type DateTimeDialogProps = {
  title: string;
  /**
   * Read only on the first render, as the initial state. A new value passed while the dialog stays
   * mounted does not move the selection, so a different start needs a fresh mount.
   */
  start: Date;
  /**
   * Confirming does not call onClose here, and neither does clearing. A caller that wants the
   * dialog gone afterwards has to do that in its own callback.
   */
  onConfirm: (selection: Date) => void;
  onClear: () => void;
  onClose: () => void;
};

export function DateTimeDialog({ title, start, onConfirm, onClear, onClose }: DateTimeDialogProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // The setters below use the updater form, so two quick presses add up even if no render happens
  // between them. React skips the render when it gets the same object back, so the helpers have to
  // return a new Date and not change the current one in place.
  const [selection, setSelection] = useState(start);
  const copy = dateTimeCopy[language];

  return (
    <ChoiceDialog title={title} onClose={onClose}>
      <MonthCalendar
        selection={selection}
        onSelect={(month, day) => setSelection((current) => onDay(current, month, day))}
      />
      <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.timeZone}</Text>
      <View style={styles.steppers}>
        <TimeStepper
          title={copy.hour}
          value={selection.getHours()}
          onStep={(step) => setSelection((current) => stepHour(current, step))}
        />
        <TimeStepper
          title={copy.minute}
          value={selection.getMinutes()}
          onStep={(step) => setSelection((current) => stepMinute(current, step))}
        />
      </View>
      <Text style={[styles.summary, { color: theme.text }]}>{formatDate(selection, 'dateAndTime', language)}</Text>
      <ActionPressable label={copy.confirm} onPress={() => onConfirm(selection)} style={styles.confirm}>
        <Text style={[styles.caption, styles.confirmCaption]}>{copy.confirm}</Text>
      </ActionPressable>
      <ActionPressable
        label={copy.clear}
        onPress={onClear}
        style={[styles.clear, { backgroundColor: theme.surfaceSecondary }]}
      >
        <Text style={[styles.caption, { color: theme.textSecondary }]}>{copy.clear}</Text>
      </ActionPressable>
    </ChoiceDialog>
  );
}

const styles = StyleSheet.create({
  note: { ...font.regular, fontSize: 12, lineHeight: 19 },
  steppers: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  summary: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  confirm: {
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 12,
    borderRadius: 26,
    backgroundColor: commerceBrand.night,
  },
  clear: { minHeight: 46, alignItems: 'center', justifyContent: 'center', padding: 12, borderRadius: 17 },
  caption: { ...font.medium, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  confirmCaption: { ...font.bold, color: '#FFFFFF' },
});
