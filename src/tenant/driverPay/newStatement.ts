import { DEFAULT_CURRENCY } from '@/core/market';
import { marketDay } from '@/core/marketDay';
import { type Money, money } from '@/core/money';
import { normalizedNumericInput, readDecimal, readMinorAmount } from '@/ui/input/digits';
import { readDays } from '../kit/days';
import type { DriverPayoutPreview, DriverPayTerms, TenantDriverPayout } from './driverPayouts';

/** Everything as typed. */
export type DriverPayoutWizardForm = {
  driverId: string;
  from: string;
  to: string;
  employmentType: string;
  salaryAmount: string;
  salaryPeriod: string;
  commissionEnabled: boolean;
  commissionType: string;
  commissionValue: string;
  manualAdjustment: string;
  adjustmentReason: string;
  notes: string;
};

/** What was agreed for one statement only. The next driver gets none of it. */
export const noCorrection = { manualAdjustment: '', adjustmentReason: '', notes: '' };

/** This month until today. */
export function emptyStatementForm(now: number): DriverPayoutWizardForm {
  const today = marketDay(now);
  return {
    driverId: '',
    from: `${today.slice(0, 7)}-01`,
    to: today,
    employmentType: 'CONTRACTOR',
    salaryAmount: '0',
    salaryPeriod: 'MONTHLY',
    commissionEnabled: true,
    commissionType: 'PERCENT',
    commissionValue: '0',
    ...noCorrection,
  };
}

/** A phone may lie on the desk for days: a period that nobody has chosen still ends today. */
export function upToToday(form: DriverPayoutWizardForm, since: number, now: number): DriverPayoutWizardForm {
  const usual = emptyStatementForm(since);
  if (form.from !== usual.from || form.to !== usual.to) return form;
  const { from, to } = emptyStatementForm(now);
  return { ...form, from, to };
}

/** The driver with the terms on file. What they leave open stays as it is. */
export function withDriver(form: DriverPayoutWizardForm, driver: DriverPayTerms): DriverPayoutWizardForm {
  return {
    ...form,
    ...(driver.id !== form.driverId && noCorrection),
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

/** For which days and on which terms the driver is paid. Nothing while a day or a number cannot be read. */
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

/** What the operator adds or, with a minus, takes away. Nothing for a text that is no amount. */
export function adjustmentOf({
  manualAdjustment,
}: Pick<DriverPayoutWizardForm, 'manualAdjustment'>): Money | undefined {
  const typed = normalizedNumericInput(manualAdjustment);
  const [, sign, digits = ''] = /^([+\-\u2212]?)\s*(.*)$/.exec(typed) ?? [];
  const minor = readMinorAmount(digits || '0', 2);
  if (minor === undefined) return undefined;
  return money(sign && sign !== '+' ? -BigInt(minor) : BigInt(minor), DEFAULT_CURRENCY);
}

/** The driver reads why he gets another amount. */
export function lacksReason(form: DriverPayoutWizardForm): boolean {
  const adjustment = adjustmentOf(form);
  return adjustment !== undefined && adjustment.minor !== 0n && form.adjustmentReason.trim() === '';
}

/** With what the operator has put right. */
export function correctedDue({ due }: DriverPayoutPreview, adjustment: Money | undefined): Money | undefined {
  return due && adjustment && { ...due, minor: due.minor + adjustment.minor };
}

export type StatementStatus = 'DRAFT' | 'ISSUED';

export function requestOf(
  { driverId, from, to, overrides }: StatementTerms,
  { notes, adjustmentReason }: DriverPayoutWizardForm,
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

/**
 * Statements of the same driver for some of the same days, which may hold his salary already. None for terms without a
 * salary: a delivery is in one statement only.
 */
export function salaryOverlaps(
  payouts: TenantDriverPayout[],
  { driverId, from, to, overrides }: StatementTerms,
): TenantDriverPayout[] {
  if (overrides.salaryAmount === 0) return [];
  return payouts.filter(({ periodStart = '', periodEnd = '', ...payout }) => {
    const [first, last] = [periodStart.slice(0, 10), periodEnd.slice(0, 10)];
    return payout.driverId === driverId && first !== '' && first <= to && last >= from;
  });
}

/** Whether the statement can be the one that was asked for. */
export const isStatementOf =
  ({ driverId, periodStart, periodEnd }: DriverPayoutCreateRequest) =>
  (payout: TenantDriverPayout) =>
    payout.driverId === driverId &&
    payout.periodStart?.slice(0, 10) === periodStart &&
    payout.periodEnd?.slice(0, 10) === periodEnd;
