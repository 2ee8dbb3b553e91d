import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useI18n } from '../language/I18nProvider';
import { formatDate } from '../locale/formatDate';
import { localeText } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { onDay, stepHour, stepMinute } from './calendar';
import { dateTimeCopy } from './dateTimeCopy';
import { ModalLayer } from './ModalLayer';
import { MonthCalendar } from './MonthCalendar';
import { TimeStepper } from './TimeStepper';

type DateTimeDialogProps = {
  title: string;
  start: Date;
  onConfirm: (selection: Date) => void;
  onClear: () => void;
  onClose: () => void;
};

/** Nothing counts before it is confirmed. A tap beside the card does nothing, so that a slip loses no choice. */
export function DateTimeDialog({ title, start, onConfirm, onClear, onClose }: DateTimeDialogProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const insets = useSafeAreaInsets();
  const [selection, setSelection] = useState(start);
  const copy = dateTimeCopy[language];
  const margins = { paddingTop: insets.top + 12, paddingBottom: insets.bottom + 12 };

  return (
    <ModalLayer visible animationType="fade" language={language} onRequestClose={onClose}>
      <View style={[styles.backdrop, margins]}>
        <View aria-modal role="dialog" style={[styles.card, { backgroundColor: theme.card }]}>
          <View style={styles.header}>
            <Text role="heading" style={[localeText(language), styles.title]}>
              {title}
            </Text>
            <ActionPressable label={copy.close} onPress={onClose} style={styles.close}>
              <Ionicons name="close" size={24} color="#FFFFFF" />
            </ActionPressable>
          </View>
          <ScrollView style={styles.body} contentContainerStyle={styles.content}>
            <MonthCalendar
              selection={selection}
              onSelect={(month, day) => setSelection((current) => onDay(current, month, day))}
            />
            <Text style={[localeText(language), styles.note, { color: theme.textSecondary }]}>{copy.timeZone}</Text>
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
            <Text style={[styles.summary, { color: theme.text }]}>
              {formatDate(selection, 'dateAndTime', language)}
            </Text>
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
          </ScrollView>
        </View>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: '#06101FB3',
  },
  card: { width: '100%', maxWidth: 460, maxHeight: '100%', borderRadius: 30, overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 22, backgroundColor: '#102B56' },
  title: { flex: 1, ...font.bold, color: '#FFFFFF', fontSize: 19, lineHeight: 29 },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: '#FFFFFF18',
  },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 18, padding: 18 },
  note: { ...font.regular, fontSize: 12, lineHeight: 19 },
  steppers: { flexDirection: 'row', gap: 12 },
  summary: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  confirm: {
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 12,
    borderRadius: 26,
    backgroundColor: '#102B56',
  },
  clear: { minHeight: 46, alignItems: 'center', justifyContent: 'center', padding: 12, borderRadius: 17 },
  caption: { ...font.medium, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  confirmCaption: { ...font.bold, color: '#FFFFFF' },
});
