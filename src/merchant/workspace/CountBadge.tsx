/*
 * Draws a small count on top of a button and disappears when there is nothing to count, so callers
 * can pass 0 without a check.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { borderRadius } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { merchantDanger } from './merchantColors';

/**
 * Higher counts are cut to this number without a plus sign: 250 shows as 99, just as 99 does.
 */
const MOST_COUNTED = 99;

/** How much waits behind a button. Nothing is shown for 0. */
export function CountBadge({ count, style }: { count: number; style?: StyleProp<ViewStyle> }) {
  if (count === 0) return null;
  return (
    <View style={[styles.badge, style]}>
      <Text style={styles.count}>{Math.min(count, MOST_COUNTED)}</Text>
    </View>
  );
}

/**
 * The minimum width keeps a single digit from making the badge too narrow.
 */
const styles = StyleSheet.create({
  badge: {
    minWidth: 24,
    alignItems: 'center',
    paddingHorizontal: 6,
    borderRadius: borderRadius.full,
    backgroundColor: merchantDanger,
  },
  count: { ...font.bold, color: '#FFFFFF', fontSize: 12, lineHeight: 22 },
});
