/*
 * Shows on a driver's mission what is to be collected in cash, with one amount per currency. The
 * amounts come from the mission model, and the component only chooses between them, a note that
 * nothing is due, and a text for an unknown amount.
 */
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPresentation } from '@/ui/widgets/pagePresentation';
import { missionCardCopy } from './missionCard.copy';
import { cashToCollect, isPaidByWallet } from './missionModel';

type CashDueProps = {
  order: Order;
  caption?: string;
  /** Replaces the text for an amount that is not known. */
  unknown?: string;
};

/** The cash that the driver has to collect at the door, in one line if it fits. */
export function CashDue({ order, caption, unknown }: CashDueProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  // Also used within the text for an unknown amount, so a caption given by the caller appears
  // there too.
  const label = caption ?? copy.cash;
  // Three results have to be told apart: a list with entries shows the caption and amounts, an
  // empty list means that nothing is to be collected, and no list at all means that the amount is
  // not known.
  const amounts = cashToCollect(order);
  // The caller's text wins even for an order paid by wallet. Without it, a wallet order says so,
  // and another order with the caption "Cash" reads "Cash: -", never a zero that the driver could
  // take for a fact.
  const noAmount = unknown ?? (isPaidByWallet(order) ? copy.paidByWallet : `${label}: -`);
  return (
    <View style={[driverPresentation.inset, styles.cash, { backgroundColor: theme.surfaceSecondary }]}>
      {!amounts?.length ? (
        <Text style={[styles.payment, { color: theme.text }]}>{amounts ? copy.nothingToCollect : noAmount}</Text>
      ) : (
        <>
          <Text style={[styles.caption, { color: theme.textSecondary }]}>{label}</Text>
          <View>
            {amounts.map((amount) => (
              <Text fits key={amount.currency} style={[styles.amount, { color: theme.text }]}>
                {formatMoney(amount, language)}
              </Text>
            ))}
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cash: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
    paddingHorizontal: 14,
    paddingVertical: 6,
  },
  caption: { ...font.medium, flexShrink: 1, fontSize: 14, lineHeight: 22 },
  payment: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  amount: { ...font.bold, fontSize: 22, lineHeight: 34 },
});
