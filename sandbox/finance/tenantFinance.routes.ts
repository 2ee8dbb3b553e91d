import { type Context, Hono } from 'hono';
import { markupGovernance } from '../checkout/pricing.ts';
import { payoutRecord } from '../driver/earnings.routes.ts';
import { deliveredAt, type Order, shares } from '../orders/orders.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { statementDetail } from './merchantSettlements.routes.ts';
import { statementsOf, sumOf } from './statements.ts';

export const tenantFinance = new Hono<SandboxEnv>()
  .get('/api/tenant/income', (c) => {
    const delivered = deliveredFor(c.var.world, tenantIdOf(c, 'view:billing'));
    const pounds = (amount: (order: Order) => number) => sumOf(delivered, amount) / 100;
    return c.json({
      summary: {
        currencyCode: 'SYP',
        deliveredOrdersCount: delivered.length,
        totalMerchantOrderBasis: pounds((order) => shares(order).sales),
        platformCommission: pounds((order) => shares(order).tenantFromStore),
        totalToPayStores: pounds((order) => shares(order).store),
        driversCommission: pounds((order) => shares(order).driver),
        driversSalary: 0,
        netIncome: pounds((order) => shares(order).tenant),
      },
    });
  })

  .get('/api/tenant/finance/economic-rules', (c) => {
    tenantIdOf(c);
    return c.json({ workspace: { markupGovernance } });
  })

  .get('/api/tenant/settlements', (c) => {
    const { world } = c.var;
    const { language } = viewerOf(c);
    const delivered = deliveredFor(world, tenantIdOf(c, 'view:billing'));
    const rows = world.stores.map((store) => ({
      store,
      orders: delivered.filter(({ storeId }) => storeId === store.id),
    }));
    return c.json({
      stores: rows
        .filter(({ orders }) => orders.length > 0)
        .map(({ store, orders }) => ({
          storeId: store.id,
          storeName: store.name[language],
          deliveredOrdersCount: orders.length,
          merchantOrderBasis: sumOf(orders, (order) => shares(order).sales) / 100,
          tenantDeliveryRevenue: sumOf(orders, (order) => shares(order).tenantFromStore) / 100,
          merchantNetAmount: sumOf(orders, (order) => shares(order).store) / 100,
          currencyCode: 'SYP',
          paymentChannelScope: 'ALL',
          tenantRule: { label: language === 'ar' ? '10% من المبيعات' : '10% of sales' },
          storeStatus: store.isOpen ? 'OPEN' : 'CLOSED',
        })),
    });
  })
  .get('/api/tenant/settlements/:id', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const { world } = c.var;
    const stores = world.stores.filter((store) => store.tenantId === tenantId);
    const statements = stores.flatMap(({ id }) => statementsOf(world, id));
    const statement =
      statements.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such statement.');
    return c.json({ statement: statementDetail(statement) });
  })

  .get('/api/tenant/driver-payouts', (c) => c.json({ payouts: payoutsOf(c) }))
  .get('/api/tenant/driver-payouts/:id', (c) => {
    const payout = payoutsOf(c).find(({ id }) => id === c.req.param('id'));
    return c.json(payout ?? refuse(404, 'There is no such statement.'));
  });

export function deliveredFor({ orders }: World, tenantId: string): Order[] {
  return orders.filter((order) => order.tenantId === tenantId && deliveredAt(order) !== null);
}

export function payoutsOf(c: Context<SandboxEnv>) {
  const tenantId = tenantIdOf(c, 'view:billing');
  const { world } = c.var;
  const drivers = world.drivers.filter((driver) => driver.tenantId === tenantId);
  return drivers.flatMap((driver) =>
    statementsOf(world, driver.id).map((statement) => ({
      ...payoutRecord(statement, world, viewerOf(c)),
      driverId: driver.id,
      driverName: driver.name,
    })),
  );
}
