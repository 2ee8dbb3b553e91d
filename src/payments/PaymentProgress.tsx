import Ionicons from '@expo/vector-icons/Ionicons';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { paymentCopy } from './payment.copy';
import { paymentDate, paymentTimeline } from './paymentDisplay';

type PaymentDisclosureProps = { title: string; body?: string; children?: ReactNode };

/** A title that unfolds an explanation when it is pressed. */
export function PaymentDisclosure({ title, body, children }: PaymentDisclosureProps) {
  const { palette, language } = useCodUI();
  const [isExpanded, setExpanded] = useState(false);
  const action = paymentCopy(isExpanded ? 'hidePaymentDetails' : 'showPaymentDetails', language);
  return (
    <View style={[styles.box, { backgroundColor: palette.card, borderColor: palette.border }]}>
      <ActionPressable
        label={`${title} · ${action}`}
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={styles.head}
      >
        <Ionicons name="information-circle-outline" size={20} color={palette.blue} />
        <Text style={[styles.title, { color: palette.text }]}>{title}</Text>
        <Ionicons name={isExpanded ? 'chevron-up' : 'chevron-down'} size={18} color={palette.muted} />
      </ActionPressable>
      {isExpanded && (
        <View style={styles.details}>
          {body && <CodText muted>{body}</CodText>}
          {children}
        </View>
      )}
    </View>
  );
}

/** The milestones of a payment so far. */
export function PaymentTimeline({ record }: { record: Parameters<typeof paymentTimeline>[0] }) {
  const { palette, language } = useCodUI();
  const milestones = paymentTimeline(record);
  return milestones.map(({ label, at }, index) => (
    <View key={label} style={styles.milestone}>
      <View style={styles.rail}>
        <View style={[styles.dot, { backgroundColor: palette.blue }]} />
        {index < milestones.length - 1 && <View style={[styles.line, { backgroundColor: palette.border }]} />}
      </View>
      <View style={styles.texts}>
        <CodText>{paymentCopy(label, language)}</CodText>
        <CodText muted>{paymentDate(at, language)}</CodText>
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderRadius: 16, paddingHorizontal: 14 },
  head: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { ...font.bold, flex: 1, fontSize: 14, lineHeight: 22 },
  details: { gap: 8, paddingBottom: 14 },
  milestone: { flexDirection: 'row', gap: 12 },
  rail: { width: 10, alignItems: 'center' },
  dot: { width: 10, height: 10, marginTop: 8, borderRadius: 5 },
  line: { flex: 1, width: 2, marginTop: 4, marginBottom: -4 },
  texts: { flex: 1, paddingBottom: 10 },
});
