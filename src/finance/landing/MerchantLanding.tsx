/*
 * Draws a store's money page from two reads: the account, which holds balances for all time, and a
 * summary of the last 30 days. `useLanding` joins them and settles the currency; figures of the
 * account go first, and the summary fills in for earnings or recent entries that the account
 * cannot give. `LandingPage` frames the result and handles loading and failure, while a local
 * switch opens the details at the bottom.
 */
import { useState } from 'react';
import { sumOf } from '@/core/money';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { financialCenterCopy, periodCopy } from '../accounts/financialCenter.copy';
import { financeRecordStatus } from '../financeLabels';
import { financePresentationCopy } from '../financePresentation.copy';
import { displayFinancialReference } from '../financialReference';
import { latestDeliveries } from '../statements/latestDeliveries';
import type { MerchantSettlementOrder } from '../statements/merchantSettlements';
import { useMerchantFinance } from '../statements/roleFinance.queries';
import { AccountDetails } from './AccountDetails';
import { inCurrency, LandingPage, useLanding } from './LandingPage';
import { LandingRows, ListRow, PrimaryDestination } from './LandingParts';
import { landingCopy } from './landing.copy';
import { recentTransactions } from './recentTransactions';

/** The store's financial account: earnings by state, and the latest orders. */
export function MerchantLanding() {
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  // The range has to match the `30D` period name below, which labels these figures.
  const finance = useMerchantFinance({ range: '30d' });
  const landing = useLanding(finance, finance.data?.currency);
  const [showsDetails, setShowsDetails] = useState(false);
  const { balance, account, currency } = landing;
  // Before the summary is read, the first two stay undefined and `settlements` becomes an empty
  // list, so the lines below need no check for a missing summary.
  const { merchantNetTotal, deliveredOrders, settlements = [] } = finance.data ?? {};
  const latest = latestDeliveries(settlements, 3);
  const [latestOrder] = latest;
  // These take the place of the orders in the list below as soon as there is one; the two kinds
  // are not mixed.
  const transactions = recentTransactions(account, currency, 'merchant', language);
  const lastDays = periodCopy[language]['30D'];
  // Money that is held for a requested payout has a tile only while there is some.
  const held = balance?.held?.minor ? [balance.held] : [];
  // Held money is part of the earnings: 100 available, 200 in transfer, 300 paid, 400 pending and
  // 500 held give 1,500. A missing part leaves no total, and the earnings fall back to the last 30
  // days instead of showing a sum that is too low.
  const inAccount = balance && sumOf([balance.available, balance.inTransfer, balance.paid, balance.pending, ...held]);
  // The account covers all time, the store's summary only the last 30 days. The label names the period.
  const earned = inAccount
    ? { period: copy.sinceBeginning, amount: inAccount }
    : { period: lastDays, amount: inCurrency(merchantNetTotal, currency) };
  // Zero deliveries are a real count and shown as such; only null or undefined gives a dash.
  const delivered = deliveredOrders == null ? '-' : formatCount(deliveredOrders, language);

  // The subtitle gives the 30-day total in its own currency, while the large amount shows that
  // total only if it is in the page's currency. The destination section waits for the account,
  // because the payout destinations are read from it.
  return (
    <LandingPage role="merchant" landing={landing} part={copy.recentEarnings}>
      <V2Hero
        icon="storefront-outline"
        eyebrow={`${copy.earnings} · ${earned.period}`}
        amount={formatMoney(earned.amount, language)}
        subtitle={`${lastDays}: ${delivered} ${copy.deliveredOrders} · ${formatMoney(merchantNetTotal, language)}`}
      />
      <MetricTiles>
        <MetricTile
          color={palette.blue}
          label={financePresentationCopy[language].ready}
          value={formatMoney(balance?.available, language)}
          hint={copy.eligible}
        />
        <MetricTile
          color={palette.green}
          label={copy.inTransfer}
          value={formatMoney(balance?.inTransfer, language)}
          hint={copy.inTransfer}
        />
        <MetricTile
          color={palette.text}
          label={copy.paid}
          value={formatMoney(balance?.paid, language)}
          hint={copy.toBank}
        />
        <MetricTile
          color={palette.amber}
          label={copy.pending}
          value={formatMoney(balance?.pending, language)}
          hint={copy.inProgress}
        />
        {held.map((amount) => (
          <MetricTile
            key={amount.currency}
            color={palette.amber}
            label={financialCenterCopy[language].held}
            value={formatMoney(amount, language)}
          />
        ))}
      </MetricTiles>
      <LandingRows
        title={copy.recentEarnings}
        landing={landing}
        onViewAll={() => setShowsDetails(!showsDetails)}
        rows={
          transactions.length > 0
            ? transactions
            : latest.map((order) => ({
                ...orderRow(order),
                icon: 'bag-handle-outline',
                about: formatDate(order.deliveredAt || order.createdAt, 'dayAndTime', language) || '-',
                amount: formatMoney(order.merchantNet, language),
                status: financeRecordStatus(order.orderStatus, language),
              }))
        }
      />
      {latestOrder && (
        <V2Section title={copy.latestOrder}>
          <ListRow
            last
            row={{
              ...orderRow(latestOrder),
              icon: 'restaurant-outline',
              about: copy.currentEntitlement,
              amount: formatMoney(latestOrder.merchantNet, language),
              status: '',
            }}
          />
        </V2Section>
      )}
      {account && <PrimaryDestination role="merchant" landing={landing} />}
      {showsDetails && <AccountDetails links={links} />}
    </LandingPage>
  );
}

/**
 * Shared by the order list and the section for the latest order, which add the remaining fields.
 * An empty order number falls back to the id for the title, while the row's key is the id in both
 * cases.
 */
function orderRow({ orderId, orderNumber }: MerchantSettlementOrder) {
  return { id: orderId, title: displayFinancialReference(orderNumber || orderId) };
}

/**
 * `as const` keeps labels and icons as literal types; widened to plain strings they would not fit
 * a key of the copy or an icon name.
 */
const links = [
  { label: 'operations', icon: 'wallet-outline', route: '/(merchant)/billing' },
  { label: 'reports', icon: 'stats-chart-outline', route: '/(merchant)/reports' },
  { label: 'documents', icon: 'receipt-outline', route: '/(merchant)/orders' },
] as const;
