import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { inOwnDirection, localeList, localeValue } from '@/ui/locale/locale';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { changedLines, type StoreOrder } from './storeOrder';

/** Says what the customer has changed in an order since the store last saw it. */
export function ChangedContents({ order }: { order: StoreOrder }) {
  const { language, palette } = useV2Look();
  const { contentsBefore, notes, status } = order;
  if (!contentsBefore || !isWaitingFor(status, 'store')) return null;
  const copy = merchantOrdersCopy(language);
  const lines = changedLines(order).map(({ item, now, before }) => {
    const name = localeList([item.name, ...item.choices].map(inOwnDirection), language);
    return `${now} × ${name} (${copy.insteadOf} ${before})`;
  });
  if (notes !== contentsBefore.notes) lines.push(`${copy.notes}: ${localeValue(notes || copy.noNotes, language)}`);
  const text = [styles.text, { color: palette.text }];

  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { borderColor: palette.amber }]}>
      <Ionicons name="create-outline" size={20} color={palette.amber} />
      <View style={styles.lines}>
        <Text style={[text, font.bold]}>{copy.contentsChanged}</Text>
        {lines.map((line) => (
          <Text key={line} style={text}>
            {line}
          </Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  lines: { flex: 1 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
