import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Order, OrderItem } from '@/business/orders/order';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { inOwnDirection, localeList, localeValue } from '@/ui/locale/locale';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { dishesOnCard, LINE_HEIGHT } from './storeOrder';

/** A cook reads the dishes from a metre away. The cards of the inbox have no room for it. */
export const kitchenText = { fontSize: 20, lineHeight: 32 };

type OrderContentsProps = {
  order: Order;
  /** Leaves out what would move the buttons below out of view. The note always stays whole. */
  isShort?: boolean;
  /** In large letters, with a line for each dish. */
  isLarge?: boolean;
};

/** What the store has to prepare: the customer's note, then each dish on a line. */
export function OrderContents({ order, isShort = false, isLarge = false }: OrderContentsProps) {
  const { language, palette } = useV2Look();
  const { isTablet, height } = useMerchantResponsive();
  const { top, bottom } = useSafeAreaInsets();
  const copy = merchantOrdersCopy(language);
  const { items, notes } = order;
  const dishes = isShort ? dishesOnCard(order, isTablet, height - top - bottom) : items;
  const left = items.length - dishes.length;
  const width = isTablet && !isLarge ? styles.half : styles.whole;
  const line = [styles.line, isLarge && kitchenText, width, { color: palette.text }];

  return (
    <View>
      {notes && <OrderNote notes={notes} isLarge={isLarge} />}
      <Text style={[styles.line, { color: palette.muted }]}>{`${copy.items}: ${items.length}`}</Text>
      <View style={[styles.dishes, isLarge && styles.apart]}>
        {dishes.map((item) => (
          <Text key={item.id} numberOfLines={isShort ? (isTablet ? 2 : 1) : undefined} style={line}>
            {dishText(item, language)}
          </Text>
        ))}
        {left > 0 && <Text style={[line, font.bold]}>{`${copy.more}: ${left}`}</Text>}
      </View>
    </View>
  );
}

function dishText({ name, choices, quantity, freeQuantity }: OrderItem, language: Language): string {
  const free = freeQuantity ? `${detailExtrasCopy(language).free}: ${freeQuantity}` : undefined;
  return `${quantity} × ${localeList([...[name, ...choices].map(inOwnDirection), free], language)}`;
}

export function OrderNote({ notes, isLarge }: { notes: string; isLarge: boolean }) {
  const { language, palette } = useV2Look();
  return (
    <View style={styles.note}>
      <Ionicons name="alert-circle-outline" size={isLarge ? 28 : 18} color={palette.amber} />
      <Text style={[styles.line, isLarge && kitchenText, styles.rest, font.bold, { color: palette.text }]}>
        {inOwnDirection(localeValue(notes, language))}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: 'row', gap: spacing.sm },
  rest: { flex: 1 },
  line: { ...font.regular, fontSize: 13, lineHeight: LINE_HEIGHT },
  dishes: { flexDirection: 'row', flexWrap: 'wrap' },
  // A long dish takes several lines, and the next one has to be told from them.
  apart: { rowGap: spacing.sm },
  whole: { width: '100%' },
  // A dish without a neighbour has the whole line.
  half: { flexBasis: '50%', flexGrow: 1, paddingEnd: spacing.lg },
});
