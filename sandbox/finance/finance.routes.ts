import { type Context, Hono } from 'hono';
import { deliveredAt, newestFirst, type Order, shares } from '../orders/orders.ts';
import { caller, refuse, type SandboxEnv } from '../server/requests.ts';
import { driverOf, merchantStoreOf, tenantIdOf } from '../server/viewer.ts';
import { statementsOf, sumOf } from './statements.ts';
import { deliveredFor } from './tenantFinance.routes.ts';

const PAGE = 25;

/** The account that a store, a driver or the tenant has with the platform: what their orders have brought them. */
export const finance = new Hono<SandboxEnv>().get('/api/finance/v2/overview', (c) => {
  const { orders, share, paid } = partyOf(c);
  const total = sumOf(orders, share);
  const out = sumOf(paid, share);
  const take = Math.min(100, Number(c.req.query('take')) || PAGE);
  const totalPages = Math.max(1, Math.ceil(orders.length / take));
  const page = Math.min(totalPages, Math.max(1, Number(c.req.query('page')) || 1));
  return c.json({
    financialV2: {
      balances: [
        {
          currencyCode: 'SYP',
          availableMinor: String(total - out),
          pendingMinor: '0',
          heldMinor: '0',
          inTransferMinor: '0',
          paidMinor: String(out),
          refundedMinor: '0',
          outstandingMinor: String(total - out),
          grossRevenueMinor: String(total),
          netFinancialPositionMinor: String(total - out),
        },
      ],
      transactions: newestFirst(orders)
        .slice((page - 1) * take, page * take)
        .map((order) => ({
          id: `transaction-${order.id}`,
          transactionType: 'ORDER_FINANCIAL_FINALIZED',
          sourceType: 'ORDER',
          sourceId: order.id,
          orderId: order.id,
          createdAt: deliveredAt(order),
          amountMinor: String(share(order)),
          currencyCode: 'SYP',
          status: 'POSTED',
          postingStatus: 'POSTED',
          reconciliation: { status: 'MATCHED' },
        })),
      pageInfo: { page, totalPages, hasNext: page < totalPages, hasPrevious: page > 1 },
      generatedAt: c.var.world.clock.text(),
    },
  });
});

type Party = { orders: Order[]; share: (order: Order) => number; paid: Order[] };

function partyOf(c: Context<SandboxEnv>): Party {
  const { world } = c.var;
  const { role } = caller(c).account;
  if (role === 'MERCHANT') return byStatements(merchantStoreOf(c).id, (order) => shares(order).store);
  if (role === 'DRIVER') return byStatements(driverOf(c).id, (order) => shares(order).driver);
  if (!role.startsWith('TENANT_')) return refuse(403, 'This account has no finances.');
  return { orders: deliveredFor(world, tenantIdOf(c)), share: (order) => shares(order).tenant, paid: [] };

  function byStatements(party: string, share: Party['share']): Party {
    const statements = statementsOf(world, party);
    const settled = statements.filter(({ stage }) => stage === 'PAID' || stage === 'CONFIRMED');
    return { orders: statements.flatMap((one) => one.orders), share, paid: settled.flatMap((one) => one.orders) };
  }
}
