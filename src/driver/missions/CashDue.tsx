import { StyleSheet } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { driverText } from '../kit/driverText';
import { missionCardCopy } from './missionCard.copy';
import { cashToCollect, isPaidByWallet } from './missionModel';

/** The cash that the driver has to collect at the door, in each currency. */
export function CashDue({ order, caption }: { order: Order; caption?: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  const cash = cashToCollect(order);
  const strong = { color: theme.text };

  if (!cash && isPaidByWallet(order)) return <Text style={[driverText.strong, strong]}>{copy.paidByWallet}</Text>;
  if (cash?.length === 0) return <Text style={[styles.amount, strong]}>{copy.nothingToCollect}</Text>;
  return (
    <>
      <Text style={[driverText.body, { color: theme.textSecondary }]}>{caption ?? copy.cash}</Text>
      {(cash ?? [undefined]).map((amount) => (
        <Text fits key={amount?.currency ?? ''} style={[styles.amount, strong]}>
          {formatMoney(amount, language)}
        </Text>
      ))}
    </>
  );
}

const styles = StyleSheet.create({ amount: { ...font.bold, fontSize: 28, lineHeight: 44 } });
