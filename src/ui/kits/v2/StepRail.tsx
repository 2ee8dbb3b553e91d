import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { commerceBrand } from '../../theme/commerceTokens';
import { font } from '../../theme/fonts';
import type { V2Palette } from './palette';
import { useV2Look } from './useV2Look';

type StepRailProps = {
  /** The current step, counted from 1, or `total + 1` when all steps are done. */
  step: number;
  total?: number;
};

export function StepRail({ step, total = 3 }: StepRailProps) {
  const { palette } = useV2Look();
  const numbers = Array.from({ length: total }, (_, index) => index + 1);
  return (
    <View accessible role="progressbar" aria-label={`${Math.min(step, total)} / ${total}`} style={styles.rail}>
      <View style={[styles.line, { backgroundColor: palette.border }]} />
      {numbers.map((number) => (
        <View key={number} style={[styles.dot, dotLook(number, step, palette)]}>
          {number < step ? (
            <Ionicons name="checkmark" size={14} color={commerceBrand.success} />
          ) : (
            <Text style={[styles.number, { color: number === step ? '#FFFFFF' : palette.muted }]}>{number}</Text>
          )}
        </View>
      ))}
    </View>
  );
}

function dotLook(number: number, step: number, palette: V2Palette) {
  if (number < step) return { borderColor: palette.green, backgroundColor: '#E8F8F3' };
  if (number === step) return { borderColor: palette.blue, backgroundColor: palette.blue };
  return { borderColor: palette.border, backgroundColor: palette.card };
}

const styles = StyleSheet.create({
  rail: { height: 46, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  line: { position: 'absolute', start: 15, end: 15, height: 1 },
  dot: { width: 25, height: 25, alignItems: 'center', justifyContent: 'center', borderRadius: 13, borderWidth: 1 },
  number: { ...font.bold, fontSize: 10, lineHeight: 15 },
});
