/*
 * Lists completed orders a few at a time, each with its date and what the customer paid, and
 * unfolds the saved amounts of one order on a press. Orders pass through a filter first, then
 * through `pageOf`, and only the rows of the current page are drawn. Two pieces of state steer
 * this: the page that was asked for and the id of the open order. No amount is calculated here;
 * each one is formatted as it arrived, so the rows are not checked against the total.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { z } from 'zod';
import { PagedList, Pager, pageOf } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { v2ButtonLook } from '@/ui/kits/v2/V2Button';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { displayFinancialReference } from '../financialReference';
import type { financialOverviewSchema } from './financialOverview';

const copy = copyByLanguage({
  title: { ar: 'تفاصيل أرباح الطلبات', en: 'Order profit details' },
  intro: {
    ar: 'القيم المحفوظة لكل طلب. رسوم التوصيل منفصلة عن هامش المنتجات.',
    en: 'Values saved for each order. Delivery fees are separate from product markup.',
  },
  show: { ar: 'عرض التفاصيل المالية', en: 'Show financial details' },
  hide: { ar: 'إخفاء التفاصيل', en: 'Hide details' },
  merchantBase: { ar: 'سعر المتجر الأساسي', en: 'Merchant base price' },
  tenantProductMarkup: { ar: 'إجمالي هامش المنتجات', en: 'Gross product markup' },
  platformRevenue: { ar: 'رسوم المنصة الفعلية', en: 'Effective platform fee' },
  tenantProductNet: { ar: 'صافي هامش المنتجات', en: 'Net product markup' },
  deliveryFee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  total: { ar: 'إجمالي العميل', en: 'Customer total' },
});

/**
 * Each name is a key of both `breakdown` and `copy`, and the order here is the order of the rows
 * on the screen. `as const` keeps the exact names, so that `text[part]` passes the type check. The
 * total is not among them, because it belongs to the order itself and is drawn last.
 */
const parts = ['merchantBase', 'tenantProductMarkup', 'platformRevenue', 'tenantProductNet', 'deliveryFee'] as const;

type OrderProfitBreakdown = z.output<typeof financialOverviewSchema>['financialV2']['settlementOrders'][number];

/** Small, because the page has more sections below this list. */
const PAGE_SIZE = 5;

/** The operator's profit from each order, with the amounts that were saved when the order was completed. */
export function TenantOrderProfit({ orders }: { orders: OrderProfitBreakdown[] }) {
  const { language, palette } = useV2Look();
  const text = copy[language];
  // Holds one id, so opening an order closes the one before. The id outlasts a change of page: an
  // order left open on page 1 is open again on the way back.
  const [openedId, setOpenedId] = useState<string>();
  const [wanted, setPage] = useState(1);
  // An order without a saved product markup is left out completely, even if its total is known.
  // The page count and the pager work with this shorter list, not with `orders`. If no order is
  // left, the whole section disappears.
  const known = orders.filter(({ breakdown }) => breakdown?.tenantProductMarkup);
  if (known.length === 0) return null;
  // Rows and pager both use the `page` from here instead of `wanted`, so they agree with each
  // other. The pager appears from the sixth known order on; five fit on one page.
  const { page, rows } = pageOf(known, wanted, PAGE_SIZE);

  return (
    <V2Section title={text.title} subtitle={text.intro} style={styles.orders}>
      <PagedList>
        {rows.map(({ orderId, finalizedAt, total, breakdown }) => {
          const isOpen = orderId === openedId;
          const reference = inOwnDirection(displayFinancialReference(orderId, 'ORD'));
          // `||` instead of `??`, so that an empty text for the date also becomes a dash.
          const about = `${reference} · ${formatDate(finalizedAt, 'dateAndTime', language) || '-'}`;
          // Without its name, it would be read as the profit.
          const paid = `${text.total}: ${formatMoney(total, language)}`;
          return (
            <View key={orderId} style={[styles.order, { borderColor: palette.border }]}>
              <ActionPressable
                label={`${about}, ${paid}`}
                aria-expanded={isOpen}
                onPress={() => setOpenedId(isOpen ? undefined : orderId)}
              >
                <Text style={[styles.note, { color: palette.muted }]}>{about}</Text>
                <Text fits style={[styles.total, { color: palette.blueText }]}>
                  {paid}
                </Text>
                <Text style={[styles.note, { color: palette.text }]}>{isOpen ? text.hide : text.show}</Text>
              </ActionPressable>
              {isOpen && (
                <>
                  {parts.map((part) => {
                    // The filter above does not narrow the type, so `breakdown` still counts as
                    // optional here. A part without an amount gives no row instead of a zero.
                    const amount = breakdown?.[part];
                    return amount && <DataRow key={part} label={text[part]} value={formatMoney(amount, language)} />;
                  })}
                  {total && <DataRow last label={text.total} value={formatMoney(total, language)} />}
                </>
              )}
            </View>
          );
        })}
        {known.length > PAGE_SIZE && (
          <Pager page={page} total={known.length} pageSize={PAGE_SIZE} onPage={setPage} look={v2ButtonLook(palette)} />
        )}
      </PagedList>
    </V2Section>
  );
}

const styles = StyleSheet.create({
  orders: { gap: 10 },
  order: { padding: 14, borderWidth: 1, borderRadius: 18 },
  total: { ...font.bold, fontSize: 18, lineHeight: 28 },
  note: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
