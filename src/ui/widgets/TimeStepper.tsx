/*
 * Draws a card with a title and a number between a minus and a plus button. It keeps no value of
 * its own: a press only reports -1 or 1 through `onStep`, and the number changes once the parent
 * passes a new `value`. Limits and wrapping, such as 59 to 0, are therefore up to the parent.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { LiveRegion } from '../controls/LiveRegion';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { leftToRight } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { dateTimeCopy } from './dateTimeCopy';

type TimeStepperProps = { title: string; value: number; onStep: (step: 1 | -1) => void };

export function TimeStepper({ title, value, onStep }: TimeStepperProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = dateTimeCopy[language];
  // The keys are also the icon names, so `stepButton` needs just one argument. `as const` keeps -1
  // and 1 as literal types; widened to `number`, they would not fit `onStep`.
  const steps = {
    remove: { label: copy.decrease + title, step: -1 },
    add: { label: copy.increase + title, step: 1 },
  } as const;

  // Called as a function, not used as a component, since a component defined here would be
  // remounted at each render. The slop widens the 40-point button to 44, its height.
  const stepButton = (icon: keyof typeof steps) => (
    <ActionPressable
      label={steps[icon].label}
      hitSlop={{ left: 2, right: 2 }}
      onPress={() => onStep(steps[icon].step)}
      style={[styles.button, { backgroundColor: theme.card }]}
    >
      <Ionicons name={icon} size={20} color={theme.text} />
    </ActionPressable>
  );

  // The number is padded to two digits, so 5 reads "05" and 12 stays as it is.
  return (
    <View style={[styles.card, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}>
      <Text style={[styles.title, { color: theme.textSecondary }]}>{title}</Text>
      <View style={[leftToRight, styles.row]}>
        {stepButton('remove')}
        <LiveRegion style={styles.value}>
          <Text fits style={[styles.number, { color: theme.text }]}>
            {String(value).padStart(2, '0')}
          </Text>
        </LiveRegion>
        {stepButton('add')}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // On a small phone, two steppers side by side leave no room for the number between the buttons.
  card: { flexGrow: 1, flexBasis: 136, gap: 9, padding: 12, borderWidth: 1, borderRadius: 22 },
  title: { ...font.regular, fontSize: 13, lineHeight: 21, textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center' },
  button: { width: 40, minWidth: 40, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  value: { flex: 1, paddingHorizontal: 4 },
  number: { ...font.bold, fontSize: 25, lineHeight: 36, textAlign: 'center', fontVariant: ['tabular-nums'] },
});
