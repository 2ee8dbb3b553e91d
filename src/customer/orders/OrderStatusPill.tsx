/*
 * Shows an order's status as a dot and a label in a rounded outline, worded for the customer in
 * the current language.
 */
import { StyleSheet, View } from 'react-native';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { describeCustomerOrderStatus } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * The caller picks `color`; nothing here checks that it suits `status`. It tints the outline and
 * the dot, while the label keeps the theme's text colour.
 */
export function OrderStatusPill({ status, color }: { status: OrderStatus; color: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={[styles.pill, { borderColor: color }]}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text style={[styles.status, { color: theme.text }]}>{describeCustomerOrderStatus(status, language)}</Text>
    </View>
  );
}

/**
 * `flexShrink` lets a long label wrap inside the pill.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  dot: { width: 7, height: 7, borderRadius: 4 },
  status: { ...font.medium, flexShrink: 1, fontSize: 12, lineHeight: 20 },
});
