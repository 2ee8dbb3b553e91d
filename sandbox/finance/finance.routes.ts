/*
 * Answers the finance pages of stores, drivers and operators with balances, transactions, payouts,
 * monthly reports and exports. Each request first goes through partyOf, which turns the caller's
 * account into a Party: its orders, its statements and a function for its share of an order. The
 * rest works on that shape, so one order yields a different amount depending on who asks. Lists
 * and exports filter the orders by the query, while balances use the party's full set. Nothing is
 * stored here; the figures are worked out from the world at each request.
 */
import { type Context, Hono } from 'hono';
import type { Language } from '../../src/core/market.ts';
import { cashWith } from '../cod/cash.ts';
import { paidDeliveries } from '../driver/earnings.routes.ts';
import { deliveredAt, deliveryDay, latestDeliveryFirst, type Order, shares } from '../orders/orders.ts';
import { dayText, localTime } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { caller, refuse, type SandboxEnv } from '../server/requests.ts';
import { csvOf, workbookOf } from '../server/spreadsheet.ts';
import { driverOf, merchantStoreOf, tenantIdOf, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { journalEntriesOf } from './journalEntries.ts';
import { operatorAccount } from './manualTenantPayouts.ts';
import { statementsOfStore } from './merchantSettlements.routes.ts';
import { providerPayoutsOf } from './payouts.routes.ts';
import { type Statement, statementsFrom, statementsOf, sumOf, unreported } from './statements.ts';
import { unpaidInvoiceTotal } from './tenantBilling.routes.ts';
import { deliveredFor, extraPayOf } from './tenantFinance.routes.ts';

/**
 * Used when the query names no usable number of rows, for the overview as well as for exports.
 */
const PAGE = 25;

/** Routes for the financial account of a store, a driver or an operator. */
export const finance = new Hono<SandboxEnv>()
  .get('/api/finance/v2/overview', (c) => {
    const party = partyOf(c);
    const found = latestDeliveryFirst(party.orders).filter(matchesQuery(c));
    // A missing, zero or unreadable number falls back to 25, and a larger one than 100 is cut to
    // 100.
    const take = Math.min(100, Number(c.req.query('take')) || PAGE);
    const totalPages = Math.max(1, Math.ceil(found.length / take));
    // Keeps the page within what exists. With 60 orders and 25 a page there are 3 pages, so page 9
    // becomes 3 and shows the last 10. An empty result still counts as page 1 of 1.
    const page = Math.min(totalPages, Math.max(1, Number(c.req.query('page')) || 1));
    const shown = found.slice((page - 1) * take, page * take);
    const { providerAccount, requests } = providerPayoutsOf(c.var.world, party.storeId);
    return c.json({
      financialV2: {
        balances: [{ currencyCode: 'SYP', ...balanceOf(party, c.var.world) }],
        transactions: shown.map((order) => transaction(order, party, viewerOf(c).language)),
        payouts: party.tenantId
          ? manualTenantPayouts(c.var.world, party.tenantId)
          : [...requests, ...party.statements.flatMap((one) => payoutsOf(one, party, c.var.world.clock.now()))],
        providerAccount,
        activityTrend: activityOf(found, party),
        pageInfo: { page, totalPages, hasNext: page < totalPages, hasPrevious: page > 1 },
        generatedAt: c.var.world.clock.text(),
        ...(party.type === 'TENANT' && { settlementOrders: shown.map(settlementOrder) }),
      },
    });
  })

  .get('/api/finance/v2/:file{export\\..+}', (c) => {
    const party = partyOf(c);
    // Unlike the overview, an export has no upper limit on its rows, but at least one is asked
    // for.
    const take = Math.max(1, Number(c.req.query('take')) || PAGE);
    return documentOf(c, party, latestDeliveryFirst(party.orders).filter(matchesQuery(c)).slice(0, take));
  })
  .get('/api/finance/v2/reports/:id/:file{export\\..+}', (c) => {
    const party = partyOf(c);
    // The id is matched against the month of each order, so an id with a wrong form and a month
    // without orders both end in the 404 below.
    const ofMonth = party.orders.filter((order) => c.req.param('id') === `report-${monthOf(order)}`);
    return documentOf(
      c,
      party,
      ofMonth.length > 0 ? latestDeliveryFirst(ofMonth) : refuse(404, 'There is no such report.'),
    );
  })

  .get('/api/finance/v2/reports', (c) => {
    // The current month is left out of the list because its orders can still grow. Year and month
    // as text sort in order of time, so a plain comparison is enough.
    const thisMonth = dayText(c.var.world.clock.now()).slice(0, 7);
    const byMonth = Map.groupBy(partyOf(c).orders, monthOf);
    return c.json({
      reports: [...byMonth]
        .filter(([month]) => month < thisMonth)
        .sort(([one], [other]) => other.localeCompare(one))
        .map(([month, orders]) => ({ id: `report-${month}`, periodKey: month, transactionCount: orders.length })),
    });
  })

  .get('/api/finance/v2/payout-methods', (c) => {
    // Called for its refusal alone: an account without finances gets a 403 instead of the list.
    partyOf(c);
    const types = ['BANK_ACCOUNT', 'PAYOUT_CARD', 'DIGITAL_WALLET', 'PAYPAL_ACCOUNT'] as const;
    // This market pays out in cash and by the platform's own wallet only, so no destination can be connected.
    const none = { status: 'UNAVAILABLE', connectable: false, connectionCount: 0, addAnotherAllowed: false };
    return c.json({
      destinations: types.map((destinationType) => ({
        id: destinationType,
        destinationType,
        ...none,
        requestable: true,
        supportedCurrencies: ['SYP', 'USD'],
      })),
      currencies: ['SYP', 'USD'],
    });
  });

/**
 * The common shape for the three kinds of account. Which optional id is set decides how balanceOf
 * counts.
 */
type Party = {
  type: 'MERCHANT' | 'DRIVER' | 'TENANT';
  orders: Order[];
  /** The amount that the party earns with an order. */
  share: (order: Order) => number;
  /**
   * Empty for an operator, whose totals come from its orders instead.
   */
  statements: Statement[];
  /** Only for an operator. */
  tenantId?: string;
  driverId?: string;
  /** Only for a store, in the workspace of its own operator. */
  storeId?: string;
};

/**
 * The order of the role checks matters little, but the last one catches whatever is not a store, a
 * driver or an operator role. An operator role must also hold the view:billing permission.
 */
function partyOf(c: Context<SandboxEnv>): Party {
  const { world } = c.var;
  const { role } = caller(c).account;
  if (role === 'MERCHANT') {
    const store = merchantStoreOf(c);
    const party = withStatements(role, statementsOfStore(c), (order) => shares(order).store);
    // The store's account at the payout provider is for money from its own operator.
    return { ...party, storeId: store.tenantId === workspaceTenantId(c) ? store.id : undefined };
  }
  if (role === 'DRIVER') {
    const driverId = driverOf(c).id;
    const party = withStatements(role, statementsOf(world, driverId), (order) => shares(order).driver);
    // Replaces the orders taken from the statements with the deliveries that paidDeliveries yields
    // for them, so the driver's lists follow the same selection as the earnings routes.
    return { ...party, orders: party.statements.flatMap(paidDeliveries), driverId };
  }
  if (!role.startsWith('TENANT_')) return refuse(403, 'This account has no finances.');
  const tenantId = tenantIdOf(c, 'view:billing');
  const orders = deliveredFor(world, tenantId);
  return { type: 'TENANT', orders, share: (order) => shares(order).tenant, statements: [], tenantId };
}

function withStatements(type: Party['type'], statements: Statement[], share: Party['share']): Party {
  return { type, orders: statements.flatMap((one) => one.orders), share, statements };
}

function matchesQuery(c: Context<SandboxEnv>): (order: Order) => boolean {
  // The defaults match everything: times are compared as text, an empty string sorts before them
  // and the last character after them. A currency or status other than the defaults matches no
  // order.
  const { currency = 'SYP', status = 'POSTED', from = '', to = '\uffff', search = '' } = c.req.query();
  return (order) => {
    const time = deliveredAt(order) ?? '';
    // Finds a part of the order id in upper or lower case. An empty search is contained in every
    // id.
    const isNamed = order.id.toLowerCase().includes(search.trim().toLowerCase());
    return currency === 'SYP' && status === 'POSTED' && time >= from && time <= to && isNamed;
  };
}

const monthOf = (order: Order) => deliveryDay(order).slice(0, 7);

const heads = { ar: ['التاريخ', 'الطلب', 'المبلغ', 'العملة'], en: ['Date', 'Order', 'Amount', 'Currency'] };

/** Orders as a PDF, Excel or CSV file. The end of the path names the format. */
function documentOf(c: Context<SandboxEnv>, { share }: Party, orders: Order[]): Response {
  // The share is in hundredths and is written in whole units, so 2550 becomes 25.5.
  const rows = orders.map((order) => [localTime(deliveredAt(order)), order.id, share(order) / 100, 'SYP']);
  // The headings follow the viewer's language and go into the Excel and CSV files. The PDF uses
  // the rows without them.
  const table = [heads[viewerOf(c).language], ...rows];
  const answer = (content: string | Uint8Array<ArrayBuffer>, type: string) =>
    c.body(content, 200, { 'content-type': type });
  // Takes what follows the last dot of the path, so the route pattern need not list the formats.
  switch (c.req.path.split('.').at(-1)) {
    case 'pdf':
      return answer(
        onePagePdf(
          'Financial account',
          rows.map((row) => row.join('   ')),
        ),
        'application/pdf',
      );
    case 'xlsx':
      return answer(workbookOf(table), 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet');
    case 'csv':
      return answer(csvOf(table), 'text/csv; charset=utf-8');
    default:
      return refuse(404, 'There is no such document.');
  }
}

function balanceOf({ type, orders, share, statements, tenantId, driverId, storeId }: Party, world: World) {
  // An operator's total is its share of the orders less the extra pay to its drivers. For the
  // others it is the sum due on their statements.
  const total = tenantId
    ? sumOf(orders, share) - extraPayOf(world, tenantId)
    : statements.reduce((sum, { due }) => sum + due, 0);
  const unpaid = (some: Statement[]) => some.reduce((sum, statement) => sum + unreported(statement), 0);
  // Open statements are still collecting orders, so their money is shown as pending. The closed
  // ones make up what is available.
  const running = statements.filter(({ stage }) => stage === 'OPEN');
  const closed = statements.filter((statement) => !running.includes(statement));
  const owed = { stores: owedTo('stores', world, tenantId), drivers: owedTo('drivers', world, tenantId) };
  const collected = driverId ? cashWith(driverId, world) : 0;
  // What the party itself has to pay: unpaid invoices for an operator, collected cash for a
  // driver, 0 for a store.
  const due = tenantId ? unpaidInvoiceTotal(world, tenantId) : collected;
  // What has been paid in another way since it was requested is no longer held.
  const held = storeId ? Math.min(providerPayoutsOf(world, storeId).reserved, unpaid(closed)) : 0;
  const own = tenantId
    ? operatorAccount(world, tenantId, orders)
    : {
        earned: total,
        available: unpaid(closed) - held,
        held,
        inTransfer: statements.reduce((sum, { reported }) => sum + reported, 0),
        paid: statements.reduce((sum, { confirmed }) => sum + confirmed, 0),
      };
  // Money counts as outstanding until the recipient has confirmed it.
  const outstanding = own.earned - own.paid;
  // Money that the party holds for others is on both sides, so that it does not change the net position: an operator's
  // debts to stores and drivers, and the cash that a driver has collected.
  const receivables = outstanding + owed.stores + owed.drivers + collected;
  // Say an operator has 10000 outstanding, owes 4000 to stores and drivers, and has 1500 in unpaid
  // invoices. Receivables are 14000 and payables 5500, a net position of 8500: the 4000 cancels
  // out and the invoices count.
  const payables = owed.stores + owed.drivers + due;
  const amounts = {
    availableMinor: own.available,
    pendingMinor: unpaid(running),
    heldMinor: own.held,
    inTransferMinor: own.inTransfer,
    paidMinor: own.paid,
    refundedMinor: 0,
    outstandingMinor: outstanding,
    // Stores read their sales here, and the others what they have earned.
    grossRevenueMinor: type === 'MERCHANT' ? sumOf(orders, (order) => shares(order).sales) : total,
    totalReceivablesMinor: receivables,
    totalPayablesMinor: payables,
    merchantPayablesMinor: owed.stores,
    driverPayablesMinor: owed.drivers,
    platformFeesMinor: 0,
    refundsAndAdjustmentsMinor: 0,
    netFinancialPositionMinor: receivables - payables,
    amountDueMinor: due,
  };
  // Sends the amounts as text, as the other minor amounts in these answers are.
  return Object.fromEntries(Object.entries(amounts).map(([name, minor]) => [name, String(minor)]));
}

/** What an operator owes its stores or its drivers. */
function owedTo(kind: 'stores' | 'drivers', world: World, tenantId: string | undefined): number {
  // Subtracts confirmed payments alone. A payment that is reported but not yet confirmed is
  // therefore still owed.
  return statementsFrom(world, tenantId, kind).reduce((sum, { due, confirmed }) => sum + due - confirmed, 0);
}

function transaction(order: Order, { type, share }: Party, language: Language) {
  // Uses the share of the party that asks, and the journal entries below are likewise made for its
  // type.
  const amountMinor = String(share(order));
  const createdAt = deliveredAt(order) ?? '';
  return {
    id: `transaction-${order.id}`,
    transactionType: 'ORDER_FINANCIAL_FINALIZED',
    sourceType: 'ORDER',
    sourceId: order.id,
    orderId: order.id,
    createdAt,
    amountMinor,
    currencyCode: 'SYP',
    status: 'POSTED',
    postingStatus: 'POSTED',
    reconciliation: { status: 'MATCHED' },
    journals: [
      {
        id: `journal-${order.id}`,
        businessEvent: 'ORDER_FINANCIAL_FINALIZED',
        status: 'POSTED',
        createdAt,
        entries: journalEntriesOf(order, type, language),
      },
    ],
  };
}

function manualTenantPayouts(world: World, tenantId: string) {
  return world.manualTenantPayouts
    .filter((one) => one.tenantId === tenantId)
    .map(({ id, amountMinor, currencyCode, status, requestedAt }) => ({
      id,
      amountMinor: String(amountMinor),
      currencyCode,
      beneficiaryType: 'TENANT',
      status,
      createdAt: requestedAt,
      requestedAt,
      cancelAvailable: false,
    }));
}

/** What was paid for a statement, or what the operator plans to pay on a coming day. */
function payoutsOf(statement: Statement, { type }: Party, now: number) {
  const { id, end, due, stage, plans } = statement;
  const about = { currencyCode: 'SYP', beneficiaryType: type, createdAt: end, cancelAvailable: false };
  // PAID means that the recipient has yet to confirm, so it is shown as in transfer. Only
  // CONFIRMED is shown as paid.
  if (stage === 'PAID' || stage === 'CONFIRMED') {
    const status = stage === 'PAID' ? 'IN_TRANSFER' : 'PAID';
    return [{ ...about, id: `payout-${id}`, amountMinor: String(due), status }];
  }
  // The operator has taken the statement back.
  if (stage === 'OPEN') return [];
  // Leaves out plans that are no longer scheduled or whose time has passed. If a plan says 9000
  // but 6000 is left to report, 6000 is shown.
  return plans
    .filter(({ status, scheduledAt }) => status === 'SCHEDULED' && Date.parse(scheduledAt) > now)
    .map((plan) => ({
      ...about,
      id: plan.id,
      // The wallet may have sent a part of it meanwhile.
      amountMinor: String(Math.min(plan.amountMinor, unreported(statement))),
      status: 'SCHEDULED',
      scheduledAt: plan.scheduledAt,
    }));
}

function activityOf(orders: Order[], { share }: Party) {
  // Works on the filtered orders of all pages, not just the page shown. Days without a delivery
  // have no entry, and the earliest day comes first.
  const byDay = Map.groupBy(orders, deliveryDay);
  return [...byDay]
    .sort(([one], [other]) => one.localeCompare(other))
    .map(([date, then]) => ({
      date,
      currencyCode: 'SYP',
      amountMinor: String(sumOf(then, share)),
      transactionCount: then.length,
    }));
}

function settlementOrder(order: Order) {
  const { total, sales, tenantFromStore } = shares(order);
  // Joins the operator's part of the store price with the markup on top. With sales of 10000, 1000
  // of it for the operator and a markup of 500, the store's base is 9000 and the markup 1500. An
  // order without a markup adds 0.
  const productMarkup = String(tenantFromStore + (order.markupMinor ?? 0));
  return {
    orderId: order.id,
    finalizedAt: deliveredAt(order),
    currencyCode: 'SYP',
    totalMinor: String(total),
    breakdown: {
      merchantBaseMinor: String(sales - tenantFromStore),
      tenantProductMarkupMinor: productMarkup,
      platformRevenueMinor: '0',
      tenantProductNetMinor: productMarkup,
      deliveryFeeMinor: String(order.deliveryFeeMinor),
    },
  };
}
