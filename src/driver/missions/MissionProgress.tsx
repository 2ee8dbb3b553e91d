/*
 * Draws the pickup progress of a mission: the counts in words, a row of numbered steps that ends
 * in a flag, and the name of the next stop. All figures come ready from `missionCardModel` through
 * the `mission` prop, and nothing is counted here. The row is cut to a fixed number of steps,
 * while the text and the progressbar values for screen readers use the full count.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { missionCardCopy, pickupCount } from './missionCard.copy';
import type { missionCardModel } from './missionModel';

/**
 * Taken from the base colors and not from the theme, so finished steps and the flag look the same
 * in each theme.
 */
const { info, white } = baseColors;
/** Number of steps that fit side by side. The text above them gives the full count. */
const MOST_STEPS = 5;

/** How many stores the driver has been to, and the next stop. */
export function MissionProgress({ mission }: { mission: ReturnType<typeof missionCardModel> }) {
  // The prop type follows the return type of `missionCardModel`, so a field renamed there shows up
  // here as a type error.
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  const { count, completed, remaining, nextIsCustomer, nextName } = mission;
  // Puts a number in the digits of the language before its word, so `figure(2, copy.collected)`
  // gives a 2 followed by the word for collected.
  const figure = (number: number, name: string) => `${formatCount(number, language)} ${name}`;
  // Steps are numbered from 1, so that they can be compared with `completed` directly. A count of
  // 3 gives 1, 2, 3; a count of 8 gives 1 to 5; a count of 0 gives no steps and leaves just the
  // flag.
  const steps = Array.from({ length: Math.min(count, MOST_STEPS) }, (_, index) => index + 1);
  // The customer comes before any store name. A name that is null or undefined falls back to the
  // text for an unknown stop.
  const next = nextIsCustomer ? copy.nextIsCustomer : (nextName ?? copy.nextUnknown);

  return (
    <View style={styles.progress}>
      <View style={styles.figures}>
        <Text style={[styles.count, { color: theme.text }]}>{pickupCount[language](count)}</Text>
        <Text style={[styles.figure, { color: theme.textSecondary }]}>
          {`${figure(completed, copy.collected)} · ${figure(remaining, copy.left)}`}
        </Text>
      </View>
      <View
        role="progressbar"
        aria-label={copy.pickupStops}
        aria-valuemin={0}
        aria-valuemax={count}
        aria-valuenow={completed}
        style={styles.track}
      >
        {steps.map((step) => {
          // With 2 of 3 stores completed, steps 1 and 2 show a checkmark and step 3 shows its
          // number. With 6 of 8 completed, all five steps are checked, and the text above still
          // tells 6 and what remains.
          const isDone = step <= completed;
          // The circle and the connector after it share this color, so the filled part of the
          // track reaches up to the next step. The connector of the last step leads to the flag.
          const backgroundColor = isDone ? info : theme.surfaceSecondary;
          return (
            <Fragment key={step}>
              <View style={[styles.step, { backgroundColor }]}>
                {isDone ? (
                  <Ionicons name="checkmark" size={16} color={white} />
                ) : (
                  <Text maxFontSizeMultiplier={1.3} style={[styles.number, { color: theme.text }]}>
                    {formatCount(step, language)}
                  </Text>
                )}
              </View>
              <View style={[styles.connector, { backgroundColor }]} />
            </Fragment>
          );
        })}
        <Ionicons name="flag" size={20} color={info} />
      </View>
      <View style={styles.next}>
        <Ionicons name={nextIsCustomer ? 'flag' : 'navigate'} size={20} color={info} />
        <Text style={[styles.nextText, { color: theme.textSecondary }]}>
          {copy.nextStop}
          {'  '}
          <Text style={[styles.nextName, { color: theme.text }]}>{next}</Text>
        </Text>
      </View>
    </View>
  );
}

/**
 * The connectors have `flex: 1` and share the width that the fixed circles and the flag leave, so
 * the track fills its row with any number of steps. The radius of 14 is half of the 28 wide step
 * and makes it a circle.
 */
const styles = StyleSheet.create({
  progress: { gap: 10 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 10 },
  count: { ...font.semibold, fontSize: 16, lineHeight: 25 },
  figure: { ...font.medium, fontSize: 14, lineHeight: 25 },
  track: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  step: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  number: { ...font.bold, fontSize: 14, lineHeight: 20 },
  connector: { flex: 1, height: 4, borderRadius: 2 },
  next: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  nextText: { ...font.medium, flexShrink: 1, fontSize: 14, lineHeight: 26 },
  nextName: { ...font.bold, fontSize: 17 },
});
