/*
 * Draws a row of star icons, filled up to the rounded value, and presents it to screen readers as
 * a single image named, for instance, "4 / 5".
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { baseColors } from '@/ui/theme/palettes';
import { STARS } from './ratings';

/** Shows a rating as stars, rounded to whole ones. */
export function Stars({ value, size = 18 }: { value: number; size?: number }) {
  // Halves go up: 4.5 fills five stars, 4.49 fills four.
  const filled = Math.round(value);
  return (
    <View role="img" aria-label={`${filled} / ${STARS.length}`} accessible style={styles.row}>
      {STARS.map((star) => (
        <Ionicons key={star} name={star <= filled ? 'star' : 'star-outline'} size={size} color={baseColors.warning} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 2 } });
