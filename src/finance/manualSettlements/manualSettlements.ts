import { z } from 'zod';
import { optionalFlag, optionalText, textId, texts } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { type Money, money, optionalMinorUnits } from '@/core/money';
import { parseManualAmount, plainLine } from '@/payments/manualAmounts';
import { toLatinDigits } from '@/ui/input/digits';

// Statements of what one party owes another for delivered orders and pays outside the app. The payer reports a
// transfer; only the recipient's confirmation reduces the debt.

export const settlementMethods = ['SHAM_CASH', 'BANK_TRANSFER', 'CASH_HANDOVER'] as const;
export type ManualSettlementMethod = (typeof settlementMethods)[number];

/** The recipient's role. */
export type SettlementKind = 'MERCHANT' | 'DRIVER';

type Covered = { entitlementMinor?: bigint | undefined; unreportedMinor?: bigint | undefined };

/** What the payer has sent by hand, without what the recipient has refused. */
const sentOf = ({ entitlementMinor: all, unreportedMinor: open }: Covered, currency: string) =>
  all === undefined || open === undefined ? undefined : money(all - open, currency);

const party = z.object({ type: optionalText }).optional().catch(undefined);

export const manualStatementPageSchema = z.object({
  statements: listAnswer(
    z
      .object({
        id: z.string().min(1),
        status: z.string(),
        currency: z.string(),
        merchantId: optionalText,
        recipient: party,
        position: z
          .object({ entitlementMinor: optionalMinorUnits, unreportedMinor: optionalMinorUnits })
          .optional()
          .catch(undefined),
      })
      .transform(({ position, ...statement }) => ({
        ...statement,
        /** The part of the debt that no report covers yet. Undefined on servers that tell it only for one statement. */
        unreported: money(position?.unreportedMinor, statement.currency),
        sent: sentOf(position ?? {}, statement.currency),
      })),
  ),
  nextCursor: optionalText,
});
export type ManualStatementPage = z.infer<typeof manualStatementPageSchema>;
export type ManualStatementPageAnswer = z.input<typeof manualStatementPageSchema>;

const transferEvent = z.object({
  id: z.string().min(1),
  eventType: z.string(),
  /** Id of the report that this event answers. */
  reportId: optionalText,
  amountMinor: optionalMinorUnits,
  /** Amount of the whole transfer, which may pay several statements. */
  totalTransferMinor: optionalMinorUnits,
  statementIds: texts,
  /** Empty where it is missing: without its answer, a report would seem to wait for one. */
  method: z.string().catch(''),
  receivingAccountId: optionalText,
  reference: textId.catch(''),
  occurredAt: optionalText,
  createdAt: optionalText,
  /** Why the recipient has confirmed, rejected or disputed the transfer. */
  reason: optionalText,
  handoverLocation: optionalText,
  receivingSnapshot: z.object({ receivingAddress: optionalText }).nullish().catch(undefined),
  proofReference: optionalText,
});

const plan = z
  .object({
    id: z.string().min(1),
    scheduledAt: z.string(),
    amountMinor: optionalMinorUnits,
    currency: z.string(),
    method: z.string(),
    frequency: z.string(),
    status: z.string(),
    reason: z.string().catch(''),
  })
  .transform(({ amountMinor, ...rest }) => ({ ...rest, amount: money(amountMinor, rest.currency) }));

export const manualSettlementStatementSchema = z
  .object({
    currency: z.string(),
    sender: party,
    recipient: party,
    position: z.object({
      entitlementMinor: optionalMinorUnits,
      recipientConfirmedMinor: optionalMinorUnits,
      pendingReportedMinor: optionalMinorUnits,
      outstandingMinor: optionalMinorUnits,
      /** The part of the debt that no report covers yet. */
      unreportedMinor: optionalMinorUnits,
    }),
    postedMinor: optionalMinorUnits,
    /** False for a user who may only look. */
    canReport: optionalFlag.transform((mayReport) => mayReport ?? true),
    accounts: listOf(
      z.object({
        id: z.string().min(1),
        provider: z.enum(['sham_cash_manual', 'bank_transfer_manual']),
        displayName: z.string(),
        maskedDestination: z.string().catch(''),
        bankName: optionalText,
        currency: z.string(),
        /** A bank account may have only an IBAN. */
        receivingAddress: optionalText,
        accountHolderName: optionalText,
        iban: optionalText,
        receivingInstructions: optionalText,
      }),
    ),
    transfers: listAnswer(transferEvent),
    schedules: listOf(plan),
    orders: listOf(z.object({ orderId: z.string(), snapshotId: z.string(), transactionId: z.string() })),
  })
  .transform(({ position, postedMinor, transfers, ...statement }) => {
    const own = (minor: bigint | undefined) => money(minor, statement.currency);
    const events = transfers.map(({ amountMinor, totalTransferMinor, ...event }) => ({
      ...event,
      amount: own(amountMinor),
      total: own(totalTransferMinor ?? (event.statementIds.length === 1 ? amountMinor : undefined)),
    }));
    const { entitlementMinor: all, recipientConfirmedMinor: confirmed, pendingReportedMinor } = position;
    // Some servers go on counting a refused transfer as reported.
    const reported = hasRefusal(events) ? sumOfAwaited(events) : pendingReportedMinor;
    const isTold = all !== undefined && confirmed !== undefined && reported !== undefined;
    const { unreportedMinor = isTold ? all - confirmed - reported : undefined } = position;
    return {
      ...statement,
      entitlement: own(position.entitlementMinor),
      confirmed: own(position.recipientConfirmedMinor),
      pending: own(position.pendingReportedMinor),
      outstanding: own(position.outstandingMinor),
      unreported: own(unreportedMinor),
      sent: sentOf({ ...position, unreportedMinor }, statement.currency),
      posted: own(postedMinor),
      transfers: events,
    };
  });
export type ManualSettlementStatement = z.infer<typeof manualSettlementStatementSchema>;
export type ManualSettlementStatementAnswer = z.input<typeof manualSettlementStatementSchema>;
export type ManualTransferEvent = ManualSettlementStatement['transfers'][number];
export type ManualSettlementSchedule = ManualSettlementStatement['schedules'][number];

/** Whether the store or the driver owes this to the operator, who pays all other statements. */
export const isOwedToTenant = ({ recipient }: Partial<Pick<ManualSettlementStatement, 'recipient'>>) =>
  recipient?.type === 'TENANT';

export const refusals = ['RECIPIENT_REJECTED', 'DISPUTED'];

/** The events that the recipient can answer. */
export const reportTypes = ['PAYER_REPORTED', 'MARKED_PAID_BY_TENANT'];

type Transfer = { id: string; eventType: string; reportId?: string | undefined; amount?: Money | undefined };

/** The payer's reports that wait for the recipient's answer. */
export function awaitedReports<Event extends Transfer>(transfers: Event[]): Event[] {
  const answered = new Set(transfers.map(({ reportId }) => reportId));
  return transfers.filter(({ id, reportId }) => !reportId && !answered.has(id));
}

const sumOfAwaited = (transfers: Transfer[]) =>
  awaitedReports(transfers).reduce((sum, { amount }) => sum + (amount?.minor ?? 0n), 0n);

const hasRefusal = (transfers: Transfer[]) => transfers.some(({ eventType }) => refusals.includes(eventType));

/** Whether more is owed than waits for an answer, after a refusal. */
export const isToBeSentAgain = ({ transfers, outstanding }: ManualSettlementStatement): boolean =>
  hasRefusal(transfers) && sumOfAwaited(transfers) < (outstanding?.minor ?? 0n);

/**
 * The reports that the recipient has refused, with the reason. Such a transfer may only be late or mistyped, and sending
 * it again would pay twice. It counts until its report gets another answer, what has come of it is reported under the
 * same reference, at least the same amount is reported under another one, or all is paid.
 */
export function refusedTransfers({ transfers, outstanding }: ManualSettlementStatement): ManualTransferEvent[] {
  if (outstanding?.minor === 0n) return [];
  const timeOf = ({ createdAt = '' }: ManualTransferEvent) => Date.parse(createdAt);
  // Of two events at the same time, the history names the later one first.
  const inOrder = [...transfers].reverse().sort((one, other) => timeOf(one) - timeOf(other) || 0);
  const refused = new Map<string, ManualTransferEvent>();
  for (const event of inOrder) {
    const { reportId, eventType, reason } = event;
    // An answer need not repeat the amount and the reference.
    const report = transfers.find(({ id }) => id === reportId) ?? event;
    if (reportId) refused.delete(reportId);
    if (reportId && refusals.includes(eventType)) {
      refused.set(reportId, { ...report, reason });
      continue;
    }
    const others = [...refused].filter(([id]) => id !== event.id);
    // What has come of a transfer keeps its reference, and may be less than was reported at first.
    const again = others.filter(([, { reference }]) => reference && reference === report.reference);
    for (const [id] of again) refused.delete(id);
    if (reportId || again.length > 0) continue;
    let covered = event.amount?.minor ?? 0n;
    for (const [id, { amount }] of others) {
      if (!amount || amount.minor > covered) continue;
      covered -= amount.minor;
      refused.delete(id);
    }
  }
  return [...refused.values()];
}

export type TransferForm = {
  amount: string;
  method: ManualSettlementMethod;
  accountId: string;
  reference: string;
  /** Reference of a proof that has been uploaded. */
  proofReference?: string | undefined;
  /** Time of a cash handover, with its time zone: "2026-10-25T14:30:00+03:00". Not used for other methods. */
  occurredAt: string;
  handoverLocation: string;
};

/** What keeps a report from being sent: a field that is empty or cannot be read, or signs that the server refuses. */
export type TransferFault = 'amount' | 'accountId' | 'occurredAt' | 'reference' | 'signs';

const LONGEST_REFERENCE = 200;
const LONGEST_PLACE = 300;

/** The request body of a report, or the first thing that is wrong with it. */
export function manualTransferPayload(statementId: string, currency: string, form: TransferForm) {
  const isCash = form.method === 'CASH_HANDOVER';
  const amount = parseManualAmount(form.amount, currency);
  // The recipient searches for the reference as banks and wallets write it, with Latin digits.
  const paymentReference = plainLine(toLatinDigits(form.reference), LONGEST_REFERENCE);
  const place = isCash ? plainLine(form.handoverLocation, LONGEST_PLACE) : '';
  const typedTime = isCash ? toLatinDigits(form.occurredAt).trim() : '';
  const occurredAt = typedTime ? instantOf(typedTime) : undefined;

  const fault = (what: TransferFault) => ({ fault: what });
  if (!amount) return fault('amount');
  if (!isCash && !form.accountId) return fault('accountId');
  if (typedTime && !occurredAt) return fault('occurredAt');
  if (paymentReference === undefined || place === undefined) return fault('signs');
  if (!paymentReference) return fault('reference');
  return {
    body: {
      allocations: [{ statementId, amountMinor: String(amount.minor) }],
      currency,
      method: form.method,
      receivingAccountId: isCash ? null : form.accountId,
      paymentReference,
      proofReference: form.proofReference || undefined,
      occurredAt,
      handoverLocation: place || undefined,
    },
  };
}

export type ManualTransferReport = Extract<ReturnType<typeof manualTransferPayload>, { body: unknown }>['body'];

/**
 * The time in UTC. Undefined for a time without a zone, which would be ambiguous, and for a date that does not exist.
 */
function instantOf(text: string): string | undefined {
  return zonedTime.safeParse(text).success ? new Date(text).toISOString() : undefined;
}

/** The seconds can be left out. */
const zonedTime = z.union([z.iso.datetime({ offset: true }), z.iso.datetime({ offset: true, precision: -1 })]);

/** The recipient's answer to a report. It always concerns the whole transfer. */
export type ManualReceiptDecision = {
  reportId: string;
  action: 'CONFIRM' | 'REJECT' | 'DISPUTE';
  reason: string;
  actualCurrency: string;
  actualTotalMinor: string;
  receivingAccountId: string | null;
};

export const minorText = ({ minor }: Money) => String(minor);

export const planFrequencies = ['ON_DEMAND', 'DAILY', 'WEEKLY'] as const;
export type PlanFrequency = (typeof planFrequencies)[number];

/** Creates or cancels a plan, which only reminds the payer: it moves and reserves no money. */
export type PlanChange =
  | {
      action: 'CREATE';
      sourceKind: SettlementKind;
      statementId: string;
      currency: string;
      method: ManualSettlementMethod;
      frequency: PlanFrequency;
      amountMinor: string;
      reason: string;
      scheduledAt: string;
    }
  | { action: 'CANCEL'; scheduleId: string; reason: string };
