/*
 * Answers an operator's questions about its money: its income, what its stores are to receive, and
 * the statements of those stores. Income and settlements start from deliveredFor, so an order
 * counts there once it has been delivered, and shares splits its price between the parties.
 * Amounts are added in hundredths and divided by 100 for the answer. storeRowsOf feeds both the
 * settlement list and its PDF, which keeps the two in agreement. The invoices and reports reuse
 * deliveredFor and deliveryFeesOf.
 */
import { type Context, Hono } from 'hono';
import { markupGovernance } from '../checkout/pricing.ts';
import { deliveredAt, latestDeliveryFirst, type Order, shares } from '../orders/orders.ts';
import { localTime } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { scopeOf, statementDetail } from './merchantSettlements.routes.ts';
import { statementsFrom, sumOf } from './statements.ts';

/**
 * The order of the settlement routes matters. Hono tries them as registered, so with the :id route
 * first, a request for the PDF would be taken for a statement with the id "pdf".
 */
export const tenantFinance = new Hono<SandboxEnv>()
  .get('/api/tenant/income', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const delivered = deliveredFor(c.var.world, tenantId);
    const beside = extraPayOf(c.var.world, tenantId) / 100;
    // Divides once, after adding, so that no fractions build up in the sum: 150 and 275 give 425,
    // sent as 4.25.
    const pounds = (amount: (order: Order) => number) => sumOf(delivered, amount) / 100;
    return c.json({
      summary: {
        currencyCode: 'SYP',
        deliveredOrdersCount: delivered.length,
        totalMerchantOrderBasis: pounds((order) => shares(order).sales),
        platformCommission: pounds((order) => shares(order).tenantFromStore),
        totalToPayStores: pounds((order) => shares(order).store),
        driversCommission: pounds((order) => shares(order).driver),
        driversSalary: beside,
        netIncome: pounds((order) => shares(order).tenant) - beside,
      },
    });
  })

  .get('/api/tenant/finance/economic-rules', (c) => {
    tenantIdOf(c);
    return c.json({ workspace: { markupGovernance } });
  })

  .get('/api/tenant/settlements', (c) => {
    const { range, stores } = storeRowsOf(c);
    const delivered = stores.flatMap(({ orders }) => orders);
    return c.json({
      currencyCode: 'SYP',
      range: { ...range, channelScope: 'ALL' },
      summary: { currencyCode: 'SYP', deliveredOrdersCount: delivered.length, ...amountsOf(delivered) },
      stores: stores.map(({ row }) => row),
      storeOrders: Object.fromEntries(stores.map(({ row, orders }) => [row.storeId, orders.map(orderRow)])),
    });
  })
  .get('/api/tenant/settlements/pdf', (c) => {
    const { range, stores } = storeRowsOf(c);
    // storeRowsOf has entries just for stores with a delivery in the range, so a store without one
    // ends in this 404 too, as does a request without a storeId.
    const { orders } =
      stores.find(({ row }) => row.storeId === c.req.query('storeId')) ?? refuse(404, 'There is no such store.');
    const { totalMerchantOrderBasis, totalToPayStores } = amountsOf(orders);
    const lines = [
      `From ${range.from ? localTime(range.from) : 'the beginning'} to ${range.to ? localTime(range.to) : 'now'}`,
      ...orders.map((order) => `${order.id}   ${localTime(deliveredAt(order))}   ${shares(order).store / 100} SYP`),
      `Sales ${totalMerchantOrderBasis} SYP, to the store ${totalToPayStores} SYP`,
    ];
    return c.body(onePagePdf('Store settlement', lines), 200, { 'content-type': 'application/pdf' });
  })
  .get('/api/tenant/settlements/:id', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const statement =
      statementsFrom(c.var.world, tenantId, 'stores').find(({ id }) => id === c.req.param('id')) ??
      refuse(404, 'There is no such statement.');
    const merchantName = c.var.world.stores.find(({ id }) => id === statement.party)?.name[viewerOf(c).language];
    return c.json({ statement: { ...statementDetail(statement), merchantName } });
  });

export function deliveredFor({ orders }: World, tenantId: string): Order[] {
  return orders.filter((order) => order.tenantId === tenantId && deliveredAt(order) !== null);
}

/** Delivery fees of these orders, without those that go to a store for its own driver. */
export function deliveryFeesOf(orders: Order[]): number {
  // With a fee of 5000 that goes entirely to the store's own driver, an order adds 0. With none of
  // it for the store, it adds the full 5000.
  return sumOf(orders, (order) => order.deliveryFeeMinor - shares(order).deliveryForStore);
}

/** Salaries and corrections that the operator pays its drivers in addition to their earnings from orders. */
export function extraPayOf({ madeStatements }: World, tenantId: string): number {
  // Extras count from the moment their statement is no longer a draft. A negative amount lowers
  // the sum.
  return madeStatements
    .filter((statement) => statement.tenantId === tenantId && !statement.isDraft)
    .flatMap(({ extras }) => extras)
    .reduce((sum, { amountMinor }) => sum + amountMinor, 0);
}

/** The operator's stores with their orders in a period. Without a range in the query, the period is unlimited. */
function storeRowsOf(c: Context<SandboxEnv>) {
  const { world } = c.var;
  const { language } = viewerOf(c);
  // Without range in the query, scopeOf is not called and both bounds stay undefined, which the
  // PDF prints as "the beginning" and "now".
  const range: { range?: string; from?: string; to?: string } = c.req.query('range') ? scopeOf(c) : {};
  const delivered = deliveredFor(world, tenantIdOf(c, 'view:billing')).filter((order) => {
    const time = deliveredAt(order) ?? '';
    // Times are compared as text, which matches their order in time as long as they share one ISO
    // format in UTC. A missing bound becomes the lowest or highest text and so excludes nothing.
    // Both bounds are inclusive.
    return time >= (range.from ?? '') && time <= (range.to ?? '\uffff');
  });
  const byStore = Map.groupBy(delivered, ({ storeId }) => storeId);
  // Goes through world.stores and not through the groups, so the rows keep the order of the
  // stores. A store without deliveries in the range gets no row.
  const stores = world.stores.flatMap((store) => {
    const orders = byStore.get(store.id);
    if (!orders) return [];
    const { totalMerchantOrderBasis, totalDeliveryFee, totalToPayStores } = amountsOf(orders);
    const row = {
      storeId: store.id,
      storeName: store.name[language],
      deliveredOrdersCount: orders.length,
      merchantOrderBasis: totalMerchantOrderBasis,
      currencyCode: 'SYP',
      paymentChannelScope: 'ALL',
      tenantDeliveryRevenue: totalDeliveryFee,
      totalDeliveryFeeStore: totalDeliveryFee,
      merchantNetAmount: totalToPayStores,
      netToStore: totalToPayStores,
      tenantRule: { label: language === 'ar' ? '10% من المبيعات' : '10% of sales' },
      storeStatus: store.isListed ? 'ACTIVE' : 'INACTIVE',
    };
    return { row, orders: latestDeliveryFirst(orders) };
  });
  return { range, stores };
}

/** Totals in pounds, not hundredths. */
function amountsOf(orders: Order[]) {
  // totalDeliveryFee adds up tenantFromStore, the share that the income route sends as
  // platformCommission. It is not the sum that deliveryFeesOf gives.
  return {
    totalMerchantOrderBasis: sumOf(orders, (order) => shares(order).sales) / 100,
    totalDeliveryFee: sumOf(orders, (order) => shares(order).tenantFromStore) / 100,
    totalToPayStores: sumOf(orders, (order) => shares(order).store) / 100,
  };
}

/**
 * Takes the same shares as amountsOf, so the rows of a store add up to its totals.
 */
function orderRow(order: Order) {
  const { sales, tenantFromStore, store } = shares(order);
  return {
    orderId: order.id,
    orderRef: order.id,
    deliveredAt: deliveredAt(order),
    paymentChannel: order.paymentMethod === 'COD' ? 'CASH' : 'ONLINE',
    itemsTotal: sales / 100,
    deliveryFee: tenantFromStore / 100,
    merchantNetAmount: store / 100,
  };
}
