import { DEFAULT_CURRENCY } from '@/core/market';
import { marketDay } from '@/core/marketDay';
import { type Money, money } from '@/core/money';
import { normalizedNumericInput, readDecimal, readMinorAmount } from '@/ui/input/digits';
import { readDays } from '../kit/days';
import type { DriverPayoutPreview, DriverPayTerms, TenantDriverPayout } from './driverPayouts';

/** The fields of the form, as typed. */
export type DriverPayoutWizardForm = {
  driverId: string;
  from: string;
  to: string;
  /** Whether the days stay as they are. Otherwise the period ends today. */
  isPeriodKept: boolean;
  employmentType: string;
  salaryAmount: string;
  salaryPeriod: string;
  commissionEnabled: boolean;
  commissionType: string;
  commissionValue: string;
};

/** What belongs to one statement only: a manual adjustment with its reason, and notes. */
export const noCorrection = { manualAdjustment: '', adjustmentReason: '', notes: '' };
export type StatementCorrection = typeof noCorrection;

/** The usual period of a statement: from the first of this month to today. */
const monthUpTo = (today: string) => ({ from: `${today.slice(0, 7)}-01`, to: today });

export function emptyStatementForm(today: string): DriverPayoutWizardForm {
  return {
    driverId: '',
    ...monthUpTo(today),
    isPeriodKept: false,
    employmentType: 'CONTRACTOR',
    salaryAmount: '0',
    salaryPeriod: 'MONTHLY',
    commissionEnabled: true,
    commissionType: 'PERCENT',
    commissionValue: '0',
  };
}

/**
 * Moves the usual period on to today, as the screen may have been open since an earlier day. A statement that was begun
 * keeps its month, and runs to the last day of it: in the new month, a colleague's statement for the same salary would
 * not be found any more. From then on the period is kept, also for the next driver.
 */
export function upToToday(form: DriverPayoutWizardForm, today: string): DriverPayoutWizardForm {
  if (form.isPeriodKept || form.to === today) return form;
  if (form.driverId === '' || today.startsWith(form.from.slice(0, 7))) return { ...form, ...monthUpTo(today) };
  const last = new Date(form.from);
  last.setUTCMonth(last.getUTCMonth() + 1, 0);
  return { ...form, to: last.toISOString().slice(0, 10), isPeriodKept: true };
}

/** Fills in a driver with the pay terms on file. Terms that are missing there stay as they are in the form. */
export function withDriver(form: DriverPayoutWizardForm, driver: DriverPayTerms): DriverPayoutWizardForm {
  return {
    ...form,
    driverId: driver.id,
    employmentType: driver.employmentType ?? form.employmentType,
    salaryAmount: String(driver.salaryAmount),
    salaryPeriod: driver.salaryPeriod ?? form.salaryPeriod,
    commissionEnabled: driver.commissionEnabled ?? form.commissionEnabled,
    commissionType: driver.commissionType ?? form.commissionType,
    commissionValue: String(driver.commissionValue || driver.payPolicy?.value || 0),
  };
}

const readTerm = (text: string) => {
  const decimal = readDecimal(text.trim() || '0', 2);
  return decimal === undefined ? undefined : Number(decimal);
};

/** The driver, period and pay terms for the server. Undefined while a day or a number cannot be read. */
export function termsOf(form: DriverPayoutWizardForm) {
  const days = readDays(form);
  const [salaryAmount, commissionValue] = [readTerm(form.salaryAmount), readTerm(form.commissionValue)];
  if (!days || salaryAmount === undefined || commissionValue === undefined) return undefined;
  const { driverId, employmentType, salaryPeriod, commissionEnabled, commissionType } = form;
  return {
    driverId,
    ...days,
    overrides: { employmentType, salaryAmount, salaryPeriod, commissionEnabled, commissionType, commissionValue },
  };
}
export type StatementTerms = NonNullable<ReturnType<typeof termsOf>>;

/** The manual adjustment, negative after a minus sign. Undefined when it cannot be read. */
export function adjustmentOf({ manualAdjustment }: Pick<StatementCorrection, 'manualAdjustment'>): Money | undefined {
  const typed = normalizedNumericInput(manualAdjustment);
  const [, sign, digits = ''] = /^([+\-\u2212]?)\s*(.*)$/.exec(typed) ?? [];
  const minor = readMinorAmount(digits || '0', 2);
  if (minor === undefined) return undefined;
  return money(sign && sign !== '+' ? -BigInt(minor) : BigInt(minor), DEFAULT_CURRENCY);
}

/** Whether an adjustment lacks its reason, which the driver gets to read. */
export function lacksReason(correction: StatementCorrection): boolean {
  const adjustment = adjustmentOf(correction);
  return adjustment !== undefined && adjustment.minor !== 0n && correction.adjustmentReason.trim() === '';
}

/** The amount of a preview with the manual adjustment. */
export function correctedDue({ due }: DriverPayoutPreview, adjustment: Money | undefined): Money | undefined {
  return due && adjustment && { ...due, minor: due.minor + adjustment.minor };
}

export type StatementStatus = 'DRAFT' | 'ISSUED';

export function requestOf(
  { driverId, from, to, overrides }: StatementTerms,
  { notes, adjustmentReason }: StatementCorrection,
  adjustment: Money,
  status: StatementStatus,
) {
  const correction = { amountCents: Number(adjustment.minor), reason: adjustmentReason.trim() };
  return {
    driverId,
    periodStart: from,
    periodEnd: to,
    status,
    notes,
    adjustments: adjustment.minor === 0n ? [] : [correction],
    overrides,
  };
}
export type DriverPayoutCreateRequest = ReturnType<typeof requestOf>;

/** Statements of the same driver that overlap the period, and so may already contain the salary. */
export function overlappingStatements(
  payouts: TenantDriverPayout[],
  { driverId, from, to }: StatementTerms,
): TenantDriverPayout[] {
  return payouts.filter(({ periodStart = '', periodEnd = '', ...payout }) => {
    const [first, last] = [periodStart.slice(0, 10), periodEnd.slice(0, 10)];
    return payout.driverId === driverId && first !== '' && first <= to && last >= from;
  });
}

/** Whether a statement is for the driver and the period of the request. */
export const isStatementOf =
  ({ driverId, periodStart, periodEnd }: DriverPayoutCreateRequest) =>
  (payout: TenantDriverPayout) =>
    payout.driverId === driverId && isOn(periodStart, payout.periodStart) && isOn(periodEnd, payout.periodEnd);

/** Servers write a day as such, or as the moment at which it begins or ends in the market. */
const isOn = (day: string, written = '') => [written.slice(0, 10), marketDay(Date.parse(written) || 0)].includes(day);
