import { z } from 'zod';
import { normalizeCurrency } from '@/core/coercion';
import { figure, optionalFlag, optionalText } from '@/core/fields';
import { eachOnce, listAnswer, listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { type Money, money, readRoundedMinor, sumsByCurrency } from '@/core/money';
import { displayFinancialReference } from '@/finance/financialReference';
import { finds } from '@/ui/input/finds';
import { tellApart } from '../partners/partners';

const amount = z.unknown().optional();

const line = z.object({
  storeNameSnapshot: optionalText,
  ordersCount: figure,
  driverEarningsTotalCents: amount,
});

const linesIn = (lines: z.output<typeof line>[], currency: string) =>
  lines.map(({ driverEarningsTotalCents, ...rest }) => ({
    ...rest,
    earned: readRoundedMinor(driverEarningsTotalCents ?? 0, currency),
  }));

/** A statement of what the operator owes one driver for a period. The list leaves out its lines. */
export const driverPayoutSchema = z
  .object({
    id: z.string().min(1),
    statementNumber: optionalText,
    driverId: optionalText,
    driverName: optionalText,
    driverEmail: optionalText,
    driverPhone: optionalText,
    periodStart: optionalText,
    periodEnd: optionalText,
    status: optionalText,
    totalOrders: figure,
    totalDueCents: amount,
    currency: z.unknown().optional().transform(normalizeCurrency),
    tenantPaymentRef: optionalText,
    notes: optionalText,
    updatedAt: optionalText,
    lines: listOf(line),
  })
  .transform(({ totalDueCents, lines, ...payout }) => ({
    ...payout,
    due: readRoundedMinor(totalDueCents, payout.currency),
    lines: linesIn(lines, payout.currency),
  }));
export type TenantDriverPayout = z.output<typeof driverPayoutSchema>;
export type DriverPayoutLine = TenantDriverPayout['lines'][number];

/** A driver's pay terms on file, with which a new statement begins. */
const payTerms = z.object({
  id: z.string().min(1),
  name: optionalText,
  employmentType: optionalText,
  salaryAmount: figure,
  salaryPeriod: optionalText,
  commissionEnabled: optionalFlag,
  commissionType: optionalText,
  commissionValue: figure,
  payPolicy: z.object({ value: figure }).optional().catch(undefined),
});
export type DriverPayTerms = z.output<typeof payTerms>;

export const driverPayoutsSchema = z.object({
  drivers: listOf(payTerms),
  payouts: listAnswer(driverPayoutSchema).transform(eachOnce),
});
export type TenantDriverPayoutList = z.output<typeof driverPayoutsSchema>;

/**
 * The answer names no currency, so its amounts are in that of the market. A missing amount is 0, but an amount due that
 * cannot be read is an error, because the operator would issue a statement over an unknown sum.
 */
export const payoutPreviewSchema = z
  .object({ totalOrders: figure, totalDueCents: amount, lines: listOf(line) })
  .transform(({ totalOrders, totalDueCents, lines }) => {
    const currency = normalizeCurrency(undefined);
    return { totalOrders, due: readRoundedMinor(totalDueCents ?? 0, currency), lines: linesIn(lines, currency) };
  })
  .refine(({ due }) => due !== undefined);
export type DriverPayoutPreview = z.output<typeof payoutPreviewSchema>;

type StatusBucket = 'paid' | 'pending' | 'waitingApproval' | 'unresolved';

const buckets = new Map<string, StatusBucket>([
  ['PAID_CONFIRMED', 'paid'],
  ['WAITING_APPROVAL', 'pending'],
  ['AWAITING_DRIVER_APPROVAL', 'waitingApproval'],
]);

export const statusBucket = ({ status = '' }: TenantDriverPayout) => buckets.get(status.toUpperCase()) ?? 'unresolved';

/** Label of the amount: "paid" once the driver has confirmed the payment. */
export const dueLabel = ({ status }: Pick<TenantDriverPayout, 'status'>) =>
  status === 'PAID_CONFIRMED' ? 'paid' : 'amountDue';

/** The same for a summary, which does not know what has been sent by hand. */
export const totalLabel = ({ status }: Pick<TenantDriverPayout, 'status'>) =>
  dueLabel({ status }) === 'paid' ? 'paid' : 'statementTotal';

export const isDraft = ({ status }: TenantDriverPayout) => status === 'DRAFT';

export const canBePaid = ({ status }: TenantDriverPayout) => status === 'ISSUED';

/**
 * What is left to pay after a part was sent by hand. Undefined if nothing was sent, or nothing can be paid. The payments
 * by hand do not tell it by themselves, as they may leave out a salary or a correction. Nothing is left where more was
 * sent than is due: with a minus, that would be sent once more.
 */
export function leftToPay(payout: TenantDriverPayout, sent: Money | undefined): Money | undefined {
  const { due } = payout;
  if (!canBePaid(payout) || !due || !sent?.minor) return undefined;
  return { ...due, minor: due.minor > sent.minor ? due.minor - sent.minor : 0n };
}

export const canBeEdited = ({ status }: TenantDriverPayout) => status !== 'PAID_CONFIRMED';
export const canBeDeleted = ({ status = '' }: TenantDriverPayout) =>
  !['WAITING_APPROVAL', 'PAID_CONFIRMED'].includes(status);

export function countPayouts(payouts: TenantDriverPayout[]) {
  const of = (...statuses: string[]) => payouts.filter(({ status = '' }) => statuses.includes(status));
  const issued = of('ISSUED');
  const nothing = [money(0n, DEFAULT_CURRENCY)];
  return {
    due: issued.length === 0 ? nothing : sumsByCurrency(issued.flatMap(({ due }): Money[] => (due ? [due] : []))),
    drafts: of('DRAFT').length,
    waiting: of('WAITING_APPROVAL', 'AWAITING_DRIVER_APPROVAL').length,
    settled: of('PAID_CONFIRMED').length,
  };
}

export const payoutReference = ({ statementNumber, id }: TenantDriverPayout) =>
  displayFinancialReference(statementNumber || id, 'DRV-STMT');

export const payoutDriver = ({ driverName, driverId }: TenantDriverPayout) => driverName ?? driverId ?? '-';

/** The list with drivers of the same name told apart, so that no money goes to the wrong one. */
export function tellDriversApart({ drivers, payouts }: TenantDriverPayoutList): TenantDriverPayoutList {
  const contacts = payouts.flatMap(({ driverId: id, driverName: name, driverPhone: phone, driverEmail: email }) =>
    id ? { id, name, phone, email } : [],
  );
  const listed = drivers.map(({ id, name }) => ({ ...contacts.find((one) => one.id === id), id, name }));
  const former = contacts.filter(({ id }) => !listed.some((one) => one.id === id));
  const names = tellApart([...listed, ...eachOnce(former)]);
  return {
    drivers: drivers.map((driver) => ({ ...driver, name: names.get(driver.id) || undefined })),
    payouts: payouts.map((payout) => ({
      ...payout,
      driverName: names.get(payout.driverId ?? '') || payout.driverName,
    })),
  };
}

/** Finds statements by the driver's name, email or phone, the statement's number, or the code of its status. */
export function searchPayouts(payouts: TenantDriverPayout[], search: string): TenantDriverPayout[] {
  return payouts.filter((payout) =>
    finds(
      search,
      [payout.statementNumber, payoutReference(payout), payout.status, payout.driverName, payout.driverEmail],
      payout.driverPhone,
    ),
  );
}
