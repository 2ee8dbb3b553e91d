/*
 * Tells the driver who pays for a delivery, going by the order's `deliverySettlement`. When the
 * store settles directly, the card explains this and shows no amount. Otherwise it shows the
 * driver's earning for the order. The store's name heads the card in both cases.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * The text for a store that pays directly says that the fee is not among the platform earnings, so
 * that the driver does not look for it there.
 */
const settlementCopy = copyByLanguage({
  byStore: { ar: 'عن طريق المتجر', en: 'Managed by merchant' },
  byStoreBody: {
    ar: 'يسوّي المتجر أجرك معك مباشرة. رسوم هذا التوصيل ليست ضمن أرباحك على المنصة.',
    en: 'The store settles your compensation directly. This delivery fee is not part of your platform earnings.',
  },
  earnings: { ar: 'أجر توصيل هذا المتجر', en: 'Delivery earnings for this store' },
});

/** How the driver is paid for an order of a store that has its own drivers. Empty for other orders. */
export function DriverSettlementCard({ order }: { order: Order }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = settlementCopy[language];
  const settlement = order.deliverySettlement;
  // Stands after the hooks, because React needs the same hooks to run on each render, including
  // those where an order has no settlement.
  if (!settlement) return null;
  // A mode other than MERCHANT_MANAGED, such as DIRECT_TO_DRIVER, takes the branch with the
  // amount.
  const isByStore = settlement.mode === 'MERCHANT_MANAGED';
  // Shared by the line under the name and the explanation.
  const quiet = [styles.body, { color: theme.textSecondary }];

  return (
    <Card>
      <View style={styles.head}>
        <Ionicons name="storefront-outline" size={26} color={baseColors.info} />
        <View style={styles.texts}>
          <Text style={[styles.name, { color: theme.text }]}>{settlement.merchantName}</Text>
          <Text style={quiet}>{isByStore ? copy.byStore : copy.earnings}</Text>
        </View>
      </View>
      {isByStore ? (
        <Text style={quiet}>{copy.byStoreBody}</Text>
      ) : (
        <Text fits style={[styles.amount, { color: theme.tint }]}>
          {formatMoney(settlement.driverEarning, language)}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  name: { ...font.bold, fontSize: 18, lineHeight: 28 },
  body: { ...font.medium, fontSize: 16, lineHeight: 26 },
  amount: { ...font.bold, fontSize: 28, lineHeight: 42 },
});
