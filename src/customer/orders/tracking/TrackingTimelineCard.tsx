/*
 * Draws the steps of an order as a vertical line of dots with a label and, where known, a time.
 * buildTrackingSteps decides which steps there are and how each one stands; the rows only turn
 * those flags into colors and marks. Each row draws the piece of line down to the next dot.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { font } from '@/ui/theme/fonts';
import type { TrackedOrder } from './trackedOrder';
import { buildTrackingSteps, type TrackingStep } from './trackingSteps';

export function TrackingTimelineCard({ order }: { order: TrackedOrder }) {
  const { language } = useV2Look();
  const steps = buildTrackingSteps(order, language);
  return (
    <V2Section title={customerCheckoutLabel(language, 'timeline')}>
      {steps.map((step, position) => (
        <TimelineRow key={step.key} step={step} last={position === steps.length - 1} />
      ))}
    </V2Section>
  );
}

function TimelineRow({ step, last }: { step: TrackingStep; last: boolean }) {
  const { palette } = useV2Look();
  const { label, timestamp, done, current, tone } = step;
  // A step with the error tone is red in its dot, line and label. For other steps the blue stays
  // in the rail, and the label keeps the text color.
  const color = tone === 'error' ? palette.red : palette.blue;
  // accessible joins the row into one element, so a screen reader reads label and time together. A
  // done step has a filled dot with a tick, the current one an outlined dot with a cross or a
  // small point, and a coming one an empty dot.
  return (
    <View accessible aria-selected={current} style={styles.row}>
      <View style={styles.rail}>
        <View
          style={[
            styles.dot,
            {
              borderColor: done || current ? color : palette.border,
              backgroundColor: done ? color : palette.background,
            },
          ]}
        >
          {done && <Ionicons name="checkmark" size={14} color="#FFFFFF" />}
          {current && tone === 'error' && <Ionicons name="close" size={14} color={color} />}
          {current && tone !== 'error' && <View style={[styles.here, { backgroundColor: color }]} />}
        </View>
        {!last && <View style={[styles.connector, { backgroundColor: done ? color : palette.border }]} />}
      </View>
      <View style={[styles.texts, !last && styles.gap]}>
        <Text style={[styles.label, current && font.bold, { color: tone === 'error' ? color : palette.text }]}>
          {label}
        </Text>
        {timestamp && <Text style={[styles.time, { color: palette.muted }]}>{timestamp}</Text>}
      </View>
    </View>
  );
}

/**
 * The space between rows is padding inside the texts, not a margin. It makes the row 14 higher,
 * and the connector stretches with it, so the line reaches the next dot without a break.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  rail: { alignItems: 'center' },
  dot: { width: 22, height: 22, alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderRadius: 11 },
  here: { width: 8, height: 8, borderRadius: 4 },
  connector: { flex: 1, width: 2 },
  texts: { flex: 1 },
  gap: { paddingBottom: 14 },
  label: { ...font.semibold, fontSize: 15, lineHeight: 22 },
  time: { ...font.regular, marginTop: 3, fontSize: 12, lineHeight: 19 },
});
