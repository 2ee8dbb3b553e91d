/*
 * Answers an operator's requests about what it owes the platform: monthly invoices, their PDF, the
 * payment reference it enters and its subscription. No invoice is stored: invoicesOf builds the
 * list anew from the clock, the platform's terms and the notes in world.invoiceNotes, so a status
 * changes with time and no job has to update it. The routes for a single invoice look it up in
 * that list through findInvoice. The PATCH route writes just a note, which the next call of
 * invoicesOf reads.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { platformTerms } from '../accounts/operator.routes.ts';
import { TENANT } from '../accounts/tenant.ts';
import { deliveryDay } from '../orders/orders.ts';
import { dayText, HOUR, timeText } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { deliveredFor, deliveryFeesOf } from './tenantFinance.routes.ts';

/** The invoices that there are at the start. Each month adds one. */
const FIRST_INVOICES = 4;

/** What the operator has entered on an invoice. */
export type InvoiceNote = { paymentReference: string; tenantNote: string; at: string };

/** Time until the platform confirms a payment, after the operator has entered its reference. */
const TIME_TO_CONFIRM = HOUR;

/**
 * An empty paymentReference passes. Saving one on an unpaid invoice withdraws the reference
 * entered before, and the status falls back to ISSUED or OVERDUE.
 */
const noteBody = z.object({ paymentReference: z.string(), tenantNote: z.string(), expectedUpdatedAt: z.string() });

/** Routes for the platform's invoices to an operator. Each month that has ended has one. */
export const tenantBilling = new Hono<SandboxEnv>()
  .get('/api/tenant/billing/invoices', (c) => c.json(ownInvoices(c)))
  .get('/api/tenant/billing/invoices/:id', (c) => c.json(detailOf(findInvoice(c), c)))
  .patch('/api/tenant/billing/invoices/:id', async (c) => {
    const { expectedUpdatedAt, ...note } = await readBody(c, noteBody);
    // The body has been read by now, so nothing waits between this lookup and the write below. Of
    // two requests with the same version, the second therefore finds the updatedAt that the first
    // has set, and is refused.
    const { id, updatedAt, status } = findInvoice(c);
    if (expectedUpdatedAt !== updatedAt) refuse(409, 'The invoice has changed.');
    if (status === PAID) refuse(409, 'The invoice has been paid.');
    const { invoiceNotes, clock } = c.var.world;
    // The new time becomes updatedAt and also restarts the wait for confirmation: a reference
    // corrected after 40 minutes is confirmed an hour after the correction.
    invoiceNotes.set(id, { ...note, at: clock.version(updatedAt) });
    return c.json({ ok: true });
  })
  .get('/api/tenant/billing/invoices/:id/pdf', (c) => {
    const { invoiceNumber, period, currency, totalAmount, createdAt, dueDate } = findInvoice(c);
    const lines = [
      `Issued ${dayText(Date.parse(createdAt))}, due ${dayText(Date.parse(dueDate))}`,
      `Monthly subscription ${period}   ${totalAmount} ${currency}`,
      `Total   ${totalAmount} ${currency}`,
    ];
    return c.body(onePagePdf(invoiceNumber, lines), 200, { 'content-type': 'application/pdf' });
  })
  .get('/api/tenant/billing/invoice/current', (c) => c.json(ownInvoices(c)[0] ?? null))
  .get('/api/tenant/billing/subscription', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const viewer = viewerOf(c);
    const isArabic = viewer.language === 'ar';
    const { baseAmount, currency } = platformTerms;
    // On 10 March this is 1 April. The running period then ends a millisecond earlier, on 31
    // March, and its invoice is due on 1 May, the same dates that invoicesOf gives once April has
    // begun.
    const nextMonth = monthStart(c.var.world.clock.now(), 1);
    return c.json({
      tenant: { name: nameOf(tenantId, c) },
      subscription: {
        status: 'ACTIVE',
        billingCycle: 'MONTHLY',
        plan: {
          name: isArabic ? 'الخطة الإقليمية' : 'Regional plan',
          code: 'REGIONAL',
          currency,
          monthlyPriceMinor: String(baseAmount * 100),
          yearlyPriceMinor: String(baseAmount * 1000),
        },
      },
      nextInvoicePreview: {
        nextInvoice: {
          invoiceWillBeCreated: true,
          amount: baseAmount,
          currency,
          periodEnd: timeText(nextMonth - 1),
          dueDate: timeText(monthStart(nextMonth, 1)),
        },
      },
      platformInvoicePayment: {
        message: isArabic
          ? 'تُدفع الفواتير بحوالة مصرفية مع ذكر رقم الفاتورة.'
          : 'Invoices are paid by bank transfer that names the invoice.',
      },
    });
  });

/** Start of a month in UTC: 0 is the month of `now`, 1 the next one, -1 the last one. */
function monthStart(now: number, later: number): number {
  const today = new Date(now);
  // Date.UTC carries a month outside 0 to 11 into the neighbouring year, so December plus 1 gives
  // January, and January minus 1 gives December.
  return Date.UTC(today.getUTCFullYear(), today.getUTCMonth() + later);
}

export const PAID = 'PAID_CONFIRMED_BY_SUPERADMIN';

/**
 * The operator's invoices, newest first. Each is due when the next one is issued. When the sandbox starts, one is open,
 * one overdue, and the others are paid.
 */
export function invoicesOf({ clock, startedAt, invoiceNotes }: World, tenantId: string) {
  // For another operator the list is empty: a single invoice gives 404, the current one is null
  // and the unpaid total is 0.
  if (tenantId !== TENANT.id) return [];
  const { baseAmount, currency } = platformTerms;
  // Counted from the start of the sandbox and not from now, so that old invoices stay when new
  // ones arrive. A start in May gives 1 February, and May, April, March and February make the
  // first four.
  const first = monthStart(startedAt, 1 - FIRST_INVOICES);
  const months: number[] = [];
  for (let month = monthStart(clock.now(), 0); month >= first; month = monthStart(month, -1)) months.push(month);
  return months.map((issued, index) => {
    // An invoice bills the month before its issue: a millisecond before 1 March lies in February.
    // The id follows from this period, so a note finds its invoice again on each call.
    const period = timeText(issued - 1).slice(0, 7);
    const id = `invoice-${period}`;
    const { at, ...note } = invoiceNotes.get(id) ?? { paymentReference: '', tenantNote: '', at: timeText(issued) };
    const confirmedAt = Date.parse(at) + TIME_TO_CONFIRM;
    const isConfirmed = note.paymentReference !== '' && confirmedAt <= clock.now();
    // With a start in May, the invoices issued in February and March count as paid without a
    // reference, while April's stays overdue until one is entered. The bound does not move with
    // the clock, so age alone never settles a later invoice.
    const isSettled = issued < monthStart(startedAt, -1);
    const open = index === 0 ? 'ISSUED' : 'OVERDUE';
    // The reference is tested first, so an overdue invoice shows as submitted while it waits for
    // confirmation.
    const unpaid = note.paymentReference ? 'PAYMENT_SUBMITTED_BY_TENANT' : isSettled ? PAID : open;
    return {
      id,
      invoiceNumber: `INV-${period}`,
      period,
      currency,
      ...note,
      status: isConfirmed ? PAID : unpaid,
      createdAt: timeText(issued),
      dueDate: timeText(monthStart(issued, 1)),
      updatedAt: isConfirmed ? timeText(confirmedAt) : at,
      totalAmount: baseAmount,
      totalAmountCents: baseAmount * 100,
    };
  });
}

/** Sum of the invoices whose payment the platform has not confirmed. */
export function unpaidInvoiceTotal(world: World, tenantId: string): number {
  // The result is in hundredths. Entering a reference lowers it only after TIME_TO_CONFIRM has
  // passed.
  const open = invoicesOf(world, tenantId).filter(({ status }) => status !== PAID);
  return open.reduce((sum, { totalAmountCents }) => sum + totalAmountCents, 0);
}

type Invoice = ReturnType<typeof invoicesOf>[number];

function ownInvoices(c: Context<SandboxEnv>): Invoice[] {
  return invoicesOf(c.var.world, tenantIdOf(c, 'view:billing'));
}

function findInvoice(c: Context<SandboxEnv>): Invoice {
  return ownInvoices(c).find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such invoice.');
}

function detailOf(invoice: Invoice, c: Context<SandboxEnv>) {
  const viewer = viewerOf(c);
  const tenantId = tenantIdOf(c);
  const { period, currency, totalAmount } = invoice;
  return {
    ...invoice,
    detailModel: {
      period,
      currency,
      totalAmount,
      issueDateISO: invoice.createdAt,
      dueDateISO: invoice.dueDate,
      sender: { name: 'Devid' },
      recipient: { companyName: nameOf(tenantId, c) },
      summary: { subscription: totalAmount, platformCommission: 0, finalTotal: totalAmount },
      merchantRows: storeRows(c.var.world, tenantId, period, viewer),
      lineItems: [
        {
          id: `${invoice.id}-1`,
          amount: totalAmount,
          amountCents: totalAmount * 100,
          description: viewer.language === 'ar' ? 'اشتراك شهري' : 'Monthly subscription',
        },
      ],
    },
  };
}

function storeRows(world: World, tenantId: string, period: string, { language }: Viewer) {
  // The prefix test keeps the deliveries of the billed month. It needs deliveryDay to begin with
  // year and month, as period does.
  const delivered = deliveredFor(world, tenantId).filter((order) => deliveryDay(order).startsWith(period));
  return world.stores.flatMap(({ id, name }) => {
    const orders = delivered.filter(({ storeId }) => storeId === id);
    if (orders.length === 0) return [];
    return {
      id,
      merchantId: id,
      merchantName: name[language],
      deliveredOrdersCount: orders.length,
      tenantDeliveryRevenue: deliveryFeesOf(orders) / 100,
      platformCommission: 0,
    };
  });
}

function nameOf(tenantId: string, c: Context<SandboxEnv>): string | undefined {
  return c.var.world.tenants.find(({ id }) => id === tenantId)?.name[viewerOf(c).language];
}
