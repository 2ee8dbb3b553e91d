import { type Query, skipToken, useQueryClient } from '@tanstack/react-query';
import { beforeSending, hasStatus, refusalDetails } from '@/core/apiError';
import { eachOnce } from '@/core/listOf';
import { qk } from '@/core/queryKeys';
import type { Command, Proof } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadInPages } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  isOwedToTenant,
  type ManualReceiptDecision,
  type ManualSettlementStatement,
  type ManualStatementPage,
  type ManualTransferReport,
  minorText,
  type PlanChange,
  refusals,
  type SettlementKind,
} from './manualSettlements';
import {
  changePlan,
  decideReceipt,
  listManualStatements,
  prepareSettlement,
  readManualStatement,
  reportTransfer,
} from './manualSettlements.api';

/** The statements that the signed-in user pays, or is paid. */
export function useSettlements(kind: SettlementKind) {
  const session = useSession();
  return useReadInPages({
    queryKey: [...settlementKey(kind, 'list'), session?.id, session?.tenantId, session?.locale],
    queryFn: session ? ({ pageParam }) => listManualStatements(session, kind, pageParam || undefined) : skipToken,
    initialPageParam: '',
    getNextPageParam: ({ nextCursor }) => nextCursor || undefined,
    // A new statement moves the next pages on, which then repeat one. Nobody should think that it is owed twice.
    select: ({ pages }) => eachOnce(pages.flatMap(({ statements }) => statements)),
  });
}

/** Reads the list again, and the single statements where the list does not tell all. */
export function useReadSettlementsAgain(kind: SettlementKind) {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: [...qk.finance.settlements(), kind] });
}

/** Null until the payer has prepared the statement for settlement. */
type Known = ManualSettlementStatement | null;

export async function readPrepared(session: MobileSession, kind: SettlementKind, statementId: string): Promise<Known> {
  try {
    return await readManualStatement(session, kind, statementId);
  } catch (error) {
    if (refusalDetails(error).code === 'SETTLEMENT_NOT_PREPARED') return null;
    throw error;
  }
}

/** Whether a read has failed because payments by hand are not in use. Nothing can have been paid that way then. */
export const isWithoutSettlements = (error: unknown) => hasStatus(error, 404);

export const settlementKey = (kind: SettlementKind, statementId: string) => [
  ...qk.finance.settlements(),
  kind,
  statementId,
];

type SettlementOptions = { enabled?: boolean; staleTime?: number };

export function useSettlement(kind: SettlementKind, statementId: string, options: SettlementOptions = {}) {
  return useSessionQuery({
    key: settlementKey(kind, statementId),
    read: (session) => readPrepared(session, kind, statementId),
    ...options,
  });
}

/** Statuses of a statement for which nothing is sent any more. */
const ENDED = ['PAID', 'CANCELLED'];

/**
 * Whoever closes a statement sees the others again. After a short look, that alone is no reason to read them all. Later, a
 * colleague may have paid one.
 */
const WHILE_ONE_IS_OPEN = 30_000;

/** For whoever closes a statement: reads the lists on view again, as they may tell what is still to transfer. */
export function useReadAfterClosing() {
  const cache = useQueryClient();
  const isOld = (query: Query) => query.isStaleByTime(WHILE_ONE_IS_OPEN);
  const lists = { queryKey: qk.finance.settlements(), type: 'active', predicate: isOld } as const;
  return () => cache.refetchQueries(lists, { cancelRefetch: false });
}

/**
 * What the operator still has to transfer for a listed statement. The single statement is read only where the list does
 * not tell it, or not who pays.
 */
export function useUnreported(kind: SettlementKind, listed: ManualStatementPage['statements'][number] | undefined) {
  const isTold = listed?.recipient?.type !== undefined && listed.unreported !== undefined;
  const isAsked = listed !== undefined && !isTold && !ENDED.includes(listed.status);
  const single = useSettlement(kind, listed?.id ?? '', { enabled: isAsked, staleTime: WHILE_ONE_IS_OPEN });
  const known = isTold ? listed : single.data;
  return known && !isOwedToTenant(known) ? known.unreported : undefined;
}

type SettlementStep = {
  /** Names what the step is about. A report whose answer was lost is remembered apart from the steps about plans. */
  about: string;
  /** Steps with the same intent share the idempotency key, even if their bodies differ. */
  send: (session: MobileSession, key: string) => Promise<void>;
} & Pick<Command<Known>, 'intent' | 'form' | 'isUnique'> &
  Proof<Known>;

/**
 * Sends the steps of the payer or the recipient, one at a time for each statement. `shown` is the statement on view.
 */
export function useSettlementStep(kind: SettlementKind, statementId: string, shown: Known) {
  return useCommand<SettlementStep, Known>({
    lock: () => `settlement ${statementId}`,
    plan: (session, { about, send, ...step }) => ({
      ...step,
      record: `settlement ${statementId} ${about}`,
      before: shown,
      send: async (before, keyFor) => {
        if (step.isUnique) {
          // A colleague may have reported the same transfer. It has to be in view before it is reported once more. So
          // has a transfer whose answer was lost, as the user may mean to correct it. `before` was then read again.
          const isNew = before?.transfers.length !== shown?.transfers.length;
          const now = isNew ? before : await beforeSending(readPrepared(session, kind, statementId));
          const known = step.adds?.(shown) ?? [];
          if (isNew || step.adds?.(now).some((id) => !known.includes(id))) {
            throw new ChangedMeanwhileError([settlementKey(kind, statementId), now]);
          }
        }
        await send(session, keyFor(step.intent));
        return before;
      },
      read: () => readPrepared(session, kind, statementId),
    }),
    changes: () => [
      settlementKey(kind, 'list'),
      settlementKey(kind, statementId),
      qk.finance.account(),
      qk.finance.merchant(),
      qk.finance.driver(),
      qk.finance.tenant(),
    ],
    endsWithRead: settlementKey(kind, statementId),
  });
}

export const preparationStep = (kind: SettlementKind, statementId: string): SettlementStep => ({
  about: 'preparation',
  intent: { statementId },
  send: (session) => prepareSettlement(session, kind, statementId),
  isDone: (now) => now !== null,
});

const idsOf = <Entry extends { id: string }>(entries: Entry[] = [], isIt: (entry: Entry) => boolean) =>
  entries.filter(isIt).map(({ id }) => id);

/** Ids of the payer's reports in the history that match this transfer. */
export const findReports = (statement: Known, body: ManualTransferReport) =>
  idsOf(
    statement?.transfers,
    ({ reportId, reference, method, total }) =>
      !reportId &&
      reference === body.paymentReference &&
      method === body.method &&
      total !== undefined &&
      minorText(total) === body.allocations[0]?.amountMinor,
  );

export function reportStep(
  kind: SettlementKind,
  body: ManualTransferReport,
  form: string,
  shown: ManualSettlementStatement,
): SettlementStep {
  const { allocations, currency, method, receivingAccountId, paymentReference } = body;
  const earlier = findReports(shown, body);
  const refused = shown.transfers.filter(
    ({ reportId = '', eventType }) => earlier.includes(reportId) && refusals.includes(eventType),
  ).length;
  return {
    about: 'transfer',
    form,
    isUnique: true,
    // After a lost answer, the payer may report the same transfer without its proof or place. It must not count as a
    // second one, unless the recipient has refused the first.
    intent: { allocations, currency, method, receivingAccountId, paymentReference, refused: refused || undefined },
    send: (session, key) => reportTransfer(session, kind, { ...body, idempotencyKey: `report:${key}` }),
    adds: (now) => findReports(now, body),
  };
}

const answers = { CONFIRM: 'RECIPIENT_CONFIRMED', REJECT: 'RECIPIENT_REJECTED', DISPUTE: 'DISPUTED' };

export const receiptStep = (kind: SettlementKind, body: ManualReceiptDecision): SettlementStep => ({
  about: `receipt ${body.reportId}`,
  intent: body,
  send: (session, key) => decideReceipt(session, kind, { ...body, idempotencyKey: `receipt:${key}` }),
  isDone: (now) =>
    now?.transfers.some(
      ({ reportId, eventType }) => reportId === body.reportId && eventType === answers[body.action],
    ) ?? false,
});

export const planStep = (body: PlanChange, form?: string): SettlementStep => ({
  about: body.action === 'CREATE' ? 'new plan' : `plan ${body.scheduleId}`,
  intent: body,
  form,
  send: (session, key) => changePlan(session, { ...body, idempotencyKey: `schedule:${key}` }),
  ...(body.action === 'CANCEL'
    ? {
        // The server may list a closed plan or leave it out.
        isDone: (now) =>
          now !== null && !now.schedules.some(({ id, status }) => id === body.scheduleId && status === 'SCHEDULED'),
      }
    : {
        adds: (now) =>
          idsOf(
            now?.schedules,
            ({ scheduledAt, reason }) =>
              Date.parse(scheduledAt) === Date.parse(body.scheduledAt) && sameText(reason, body.reason),
          ),
      }),
});
