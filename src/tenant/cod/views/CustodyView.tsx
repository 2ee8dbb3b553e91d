/*
 * Shows where collected cash is: first a sum for each holder, then a card for each custody order.
 * Both lists come from `overview.custodyOrders` and share the role and currency filters; the
 * search and the overdue switch apply to the orders alone. The filters live with the parent, while
 * the two page numbers are state of this view. A clock supplies `now`, from which ages and overdue
 * orders are worked out on each render.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { openScreen } from '@/ui/openScreen';
import { useDriverNames, useMerchantNames } from '../../partners/partners.queries';
import { COD_CURRENCIES, type CodCurrency, type CustodyOrder } from '../cashNetwork';
import { codLabel } from '../codNetwork.copy';
import type { NetworkFilters, NetworkProps } from '../codNetworkViews';
import { codScreenCopy } from '../codScreen.copy';
import { custodyAgeMinutes, custodyHolders, isOverdue } from '../custody';

/**
 * In milliseconds. Ages are shown in whole minutes, so a faster clock would redraw the lists for
 * nothing.
 */
const A_MINUTE = 60_000;
/**
 * A fixed list, so a role can be chosen even when nobody in it holds cash. The options appear in
 * this order.
 */
const holderTypes = ['DRIVER', 'MERCHANT', 'TENANT', 'CASH_POINT', 'UNKNOWN'];

/**
 * The empty id means no restriction, and it is also the starting value of the currency filter.
 * `BatchesView` uses the same options because both views share that filter.
 */
export const currencyOptions = (language: Language) => [
  { id: '', name: codScreenCopy[language].allCurrencies },
  ...COD_CURRENCIES.map((code) => ({ id: code, name: currencyLabel(code, language) })),
];

/** Who holds the cash, in total and for each order. */
export function CustodyView({ overview, filters, filter }: NetworkProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const nameOf = useHolderNames(overview.cashPoints);
  const driverNameOf = useDriverNames();
  const [pages, setPages] = useState({ holders: 1, orders: 1 });
  // Both lists return to their first page on any change, even one that affects just the orders.
  const narrow = (changed: Partial<NetworkFilters>) => {
    filter(changed);
    setPages({ holders: 1, orders: 1 });
  };

  const now = useClock(serverNow, A_MINUTE);
  const { currency, holderType, alertsOnly } = filters;
  // The sums are made from all orders before filtering, so a holder's amount does not shrink when
  // the orders below are searched or limited to overdue ones. Somebody with cash in two currencies
  // has two entries.
  const holders = custodyHolders(overview.custodyOrders).filter(
    ({ type, held }) => (!holderType || holderType === type) && (!currency || currency === held.currency),
  );
  // The texts in which the search looks: ids as well as names, so an order is found by either. A
  // missing driver becomes an empty text, as the name lookup takes a string.
  const names = ({ orderId, driverId = '', holderType: type, holderId, merchantId }: CustodyOrder) => [
    orderId,
    driverId,
    driverNameOf(driverId),
    holderId,
    nameOf(type, holderId),
    merchantId,
  ];
  // A filter that is empty or off lets every order through. With the role DRIVER and no currency,
  // for example, the orders held by drivers remain in all currencies. `isOverdue` is asked only
  // while the alerts are switched on.
  const orders = overview.custodyOrders.filter(
    (order) =>
      (!holderType || holderType === order.holderType) &&
      (!currency || currency === order.currencyCode) &&
      (!alertsOnly || isOverdue(order, overview, now)) &&
      finds(filters.order, names(order)),
  );

  // Paged separately, so turning the page of one list leaves the other where it is.
  const shownHolders = pageOf(holders, pages.holders);
  const shownOrders = pageOf(orders, pages.orders);

  // The currency choice also resets `batchPage`: the batches are filtered by the same currency,
  // and their current page may no longer exist. The pages of this view are reset by `narrow`
  // itself.
  return (
    <>
      <CodCard title={copy.holders}>
        <CodChoice
          label={copy.holderRole}
          value={holderType}
          options={[
            { id: '', name: copy.allRoles },
            ...holderTypes.map((type) => ({ id: type, name: codLabel(type, language) })),
          ]}
          onChange={(type) => narrow({ holderType: type })}
        />
        <CodChoice
          label={copy.currency}
          value={currency}
          options={currencyOptions(language)}
          onChange={(code) => narrow({ currency: code as '' | CodCurrency, batchPage: 1 })}
        />
        {overview.isCustodyIncomplete && <CodText error>{copy.custodyIncomplete}</CodText>}
        {holders.length === 0 && <CodText muted>{copy.noHolders}</CodText>}
        <PagedList>
          {shownHolders.rows.map(({ type, id, held, orders: count }) => (
            <CodCard compact key={`${type} ${id} ${held.currency}`}>
              <CodText>{`${codLabel(type, language)} · ${nameOf(type, id)}`}</CodText>
              <CodMoney exact compact amount={held} />
              <CodText muted>{`${count} ${copy.orders}`}</CodText>
            </CodCard>
          ))}
          <CodPager
            page={shownHolders.page}
            total={holders.length}
            onPage={(page) => setPages({ ...pages, holders: page })}
          />
        </PagedList>
      </CodCard>
      <CodCard title={copy.breakdown}>
        <CodField
          label={copy.searchCustody}
          maxLength={160}
          value={filters.order}
          onChange={(order) => narrow({ order })}
        />
        <CodButton
          label={alertsOnly ? copy.showAllAges : copy.showAlerts}
          secondary={!alertsOnly}
          onPress={() => narrow({ alertsOnly: !alertsOnly })}
        />
        {orders.length === 0 && <CodText muted>{copy.noEvidence}</CodText>}
        <PagedList>
          {shownOrders.rows.map((order) => {
            const { orderId, driverId, currencyCode, holderId } = order;
            // May be undefined. The age is also hidden once nothing is held any more: an order
            // with 5000 collected and 5000 remitted shows its amounts without an age.
            const age = custodyAgeMinutes(order, now);
            const driver = driverId ? driverNameOf(driverId) : '—';
            return (
              // The cash of one order may be with several holders.
              <CodCard compact key={`${orderId} ${currencyCode} ${order.holderType} ${holderId}`}>
                <CodText selectable>{orderId}</CodText>
                <CodText muted>
                  {`${copy.assignedDriver}: ${driver} · ${copy.holder}: ${codLabel(order.holderType, language)}`}
                </CodText>
                <View style={codStyles.row}>
                  <CodMoney exact compact label={copy.collected} amount={order.collected} />
                  <CodMoney exact compact label={copy.remitted} amount={order.remitted} />
                  <CodMoney exact compact label={copy.remaining} amount={order.held} />
                </View>
                {age !== undefined && order.held.minor > 0n && (
                  <CodText muted>{`${copy.custodyAge}: ${age} ${copy.minutes}`}</CodText>
                )}
                <CodButton
                  secondary
                  label={copy.openOrder}
                  spokenLabel={`${copy.openOrder} ${orderId}`}
                  onPress={() => openScreen({ pathname: '/(tenant)/orders/[id]', params: { id: orderId } })}
                />
              </CodCard>
            );
          })}
          <CodPager
            page={shownOrders.page}
            total={orders.length}
            onPage={(page) => setPages({ ...pages, orders: page })}
          />
        </PagedList>
      </CodCard>
    </>
  );
}

/**
 * Returns a function that finds the name of a holder from his type and id. Drivers and merchants
 * are looked up through their own hooks, cash points in the list passed in.
 */
function useHolderNames(cashPoints: { id: string; name: string }[]) {
  const { language } = useCodUI();
  const driverNameOf = useDriverNames();
  const merchantNameOf = useMerchantNames();
  return (type: string, id: string | undefined): string => {
    const copy = codScreenCopy[language];
    // Cash of the tenant needs no id to be named. For other types, a missing id means that no
    // holder is known.
    if (!id) return type === 'TENANT' ? copy.tenantCollection : copy.noHolder;
    if (type === 'DRIVER') return driverNameOf(id);
    if (type === 'MERCHANT') return merchantNameOf(id);
    if (type === 'TENANT') return copy.tenantCollection;
    // Reached by cash points and by types without a case above, such as UNKNOWN. If no point has
    // the id, the id itself is shown, so the row can still be told apart.
    return cashPoints.find((point) => point.id === id)?.name ?? id;
  };
}
