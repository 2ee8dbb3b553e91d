import { useState } from 'react';
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { COD_CURRENCIES, type CustodyOrder } from '../cashNetwork';
import { codLabel } from '../codNetwork.copy';
import { codScreenCopy } from '../codScreen.copy';
import { custodyAgeMinutes, custodyHolders, isOverdue } from '../custody';
import { type NetworkProps, useDriverNames, useMerchantNames } from '../network';
import { pageOf } from './pageOf';

const holderTypes = ['DRIVER', 'MERCHANT', 'TENANT', 'CASH_POINT', 'UNKNOWN'];

export const currencyOptions = (language: Language) => [
  { id: '', name: codScreenCopy[language].allCurrencies },
  ...COD_CURRENCIES.map((code) => ({ id: code, name: code })),
];

/** Who has the cash of which orders. */
export function CustodyView({ overview }: NetworkProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const nameOf = useHolderNames(overview.cashPoints);
  const driverNameOf = useDriverNames();
  const [filter, setFilter] = useState({ currency: '', type: '', search: '', alertsOnly: false });
  const [pages, setPages] = useState({ holders: 1, orders: 1 });
  const narrow = (changed: Partial<typeof filter>) => {
    setFilter((now) => ({ ...now, ...changed }));
    setPages({ holders: 1, orders: 1 });
  };

  const now = Date.now();
  const holders = custodyHolders(overview.custodyOrders).filter(
    ({ type, held }) =>
      (!filter.type || filter.type === type) && (!filter.currency || filter.currency === held.currency),
  );
  const wanted = filter.search.trim().toLowerCase();
  const names = ({ orderId, driverId = '', holderType, holderId, merchantId }: CustodyOrder) =>
    [orderId, driverId, driverNameOf(driverId), holderId, nameOf(holderType, holderId), merchantId].join('\n');
  const orders = overview.custodyOrders.filter(
    (order) =>
      (!filter.type || filter.type === order.holderType) &&
      (!filter.currency || filter.currency === order.currencyCode) &&
      (!filter.alertsOnly || isOverdue(order, overview, now)) &&
      names(order).toLowerCase().includes(wanted),
  );

  return (
    <>
      <CodCard title={copy.holders}>
        <CodChoice
          label={copy.holderRole}
          value={filter.type}
          options={[
            { id: '', name: copy.allRoles },
            ...holderTypes.map((type) => ({ id: type, name: codLabel(type, language) })),
          ]}
          onChange={(type) => narrow({ type })}
        />
        <CodChoice
          label={copy.currency}
          value={filter.currency}
          options={currencyOptions(language)}
          onChange={(currency) => narrow({ currency })}
        />
        {holders.length === 0 && <CodText muted>{copy.noHolders}</CodText>}
        {pageOf(holders, pages.holders).map(({ type, id, held, orders: count }) => (
          <CodCard compact key={`${type} ${id} ${held.currency}`}>
            <CodText>{`${codLabel(type, language)} · ${nameOf(type, id)}`}</CodText>
            <CodMoney compact amount={held} />
            <CodText muted>{`${count} ${copy.orders}`}</CodText>
          </CodCard>
        ))}
        <CodPager
          page={pages.holders}
          total={holders.length}
          onPage={(page) => setPages({ ...pages, holders: page })}
        />
      </CodCard>
      <CodCard title={copy.breakdown}>
        <CodField
          label={copy.searchCustody}
          maxLength={160}
          value={filter.search}
          onChange={(search) => narrow({ search })}
        />
        <CodButton
          label={filter.alertsOnly ? copy.showAllAges : copy.showAlerts}
          secondary={!filter.alertsOnly}
          onPress={() => narrow({ alertsOnly: !filter.alertsOnly })}
        />
        {orders.length === 0 && <CodText muted>{copy.noEvidence}</CodText>}
        {pageOf(orders, pages.orders).map((order) => {
          const { orderId, driverId, holderType } = order;
          const age = custodyAgeMinutes(order, now);
          const driver = driverId ? driverNameOf(driverId) : '—';
          return (
            <CodCard compact key={`${orderId} ${order.currencyCode}`}>
              <CodText selectable>{orderId}</CodText>
              <CodText muted>
                {`${copy.assignedDriver}: ${driver} · ${copy.holder}: ${codLabel(holderType, language)}`}
              </CodText>
              <View style={codStyles.row}>
                <CodMoney compact label={copy.collected} amount={order.collected} />
                <CodMoney compact label={copy.remitted} amount={order.remitted} />
                <CodMoney compact label={copy.remaining} amount={order.held} />
              </View>
              {age !== undefined && <CodText muted>{`${copy.custodyAge}: ${age} ${copy.minutes}`}</CodText>}
              <CodButton
                secondary
                label={copy.openOrder}
                spokenLabel={`${copy.openOrder} ${orderId}`}
                onPress={() => openScreen({ pathname: '/(tenant)/orders/[id]', params: { id: orderId } })}
              />
            </CodCard>
          );
        })}
        <CodPager page={pages.orders} total={orders.length} onPage={(page) => setPages({ ...pages, orders: page })} />
      </CodCard>
    </>
  );
}

function useHolderNames(cashPoints: { id: string; name: string }[]) {
  const { language } = useCodUI();
  const driverNameOf = useDriverNames();
  const merchantNameOf = useMerchantNames();
  return (type: string, id: string | undefined): string => {
    const copy = codScreenCopy[language];
    if (!id) return type === 'TENANT' ? copy.tenantCollection : copy.noHolder;
    if (type === 'DRIVER') return driverNameOf(id);
    if (type === 'MERCHANT') return merchantNameOf(id);
    if (type === 'TENANT') return copy.tenantCollection;
    return cashPoints.find((point) => point.id === id)?.name ?? id;
  };
}
