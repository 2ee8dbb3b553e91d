import { useMutation } from '@tanstack/react-query';
import { beforeSending } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { qk } from '@/core/queryKeys';
import { sameText } from '@/core/sameText';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import {
  isWithoutSettlements,
  readPrepared,
  settlementKey,
} from '@/finance/manualSettlements/manualSettlements.queries';
import { pdfCall, useSharePdf } from '@/finance/pdfDocument';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  canBeEdited,
  canBePaid,
  driverPayoutSchema,
  driverPayoutsSchema,
  leftToPay,
  payoutPreviewSchema,
  type TenantDriverPayout,
  type TenantDriverPayoutList,
} from './driverPayouts';
import {
  type DriverPayoutCreateRequest,
  isStatementOf,
  overlappingStatements,
  type StatementTerms,
} from './newStatement';

const LIST = ['tenant', 'driver-payouts'];
const ONE = ['tenant', 'driver-payout'];

const readPayouts = (session: MobileSession) =>
  http({ path: '/api/tenant/driver-payouts', ...call(session), answer: driverPayoutsSchema });

export function useTenantDriverPayouts() {
  return useSessionQuery({ role: 'tenant', key: LIST, read: readPayouts });
}

const readPayout = (session: MobileSession, id: string) =>
  http({ path: '/api/tenant/driver-payouts/{id}', values: { id }, ...call(session), answer: driverPayoutSchema });

/** One statement with its lines and notes, which the list may leave out. */
export function useTenantDriverPayout(id: string) {
  return useSessionQuery({
    role: 'tenant',
    key: [...ONE, id],
    read: (tenant) => readPayout(tenant, id),
    needs: id,
  });
}

const none: TenantDriverPayoutList = { drivers: [], payouts: [] };
const findIn = ({ payouts }: TenantDriverPayoutList, id: string) => payouts.find((payout) => payout.id === id);

type PayoutChange<Input> = {
  /** Resolves to the changed statement, or to undefined once it is deleted. */
  send: (
    session: MobileSession,
    before: TenantDriverPayout | undefined,
    input: Input,
  ) => Promise<TenantDriverPayout | undefined>;
  isDone: (now: TenantDriverPayout | undefined, input: Input) => boolean;
};

/** Changes one statement. After a lost answer, the list shows whether the change was made. */
function useChangePayout<Input extends { id: string }>({ send, isDone }: PayoutChange<Input>) {
  return useCommand<Input, TenantDriverPayoutList>({
    role: 'tenant',
    lock: ({ id }) => `driver payout ${id}`,
    shownBy: LIST,
    plan: (session, input, shown = none) => ({
      record: `driver payout ${input.id}`,
      intent: input,
      isUnique: true,
      before: shown,
      send: async (before) => {
        const changed = await send(session, findIn(before, input.id), input);
        const payouts = before.payouts.flatMap((payout) => (payout.id === input.id ? (changed ?? []) : payout));
        return { ...before, payouts };
      },
      read: () => readPayouts(session),
      isDone: (now) => isDone(findIn(now, input.id), input),
    }),
    changes: () => [ONE, qk.finance.settlements(), qk.finance.tenant(), qk.finance.account()],
  });
}

/** Saves notes over those of the single statement, as the list may leave them out. */
export function useSavePayoutNotes() {
  return useCommand<{ id: string; notes: string }, TenantDriverPayout | undefined>({
    role: 'tenant',
    lock: ({ id }) => `driver payout ${id}`,
    shownBy: ({ id }) => [...ONE, id],
    plan: (session, { id, notes }, shown) => ({
      record: `notes of driver payout ${id}`,
      intent: notes,
      before: shown,
      send: (before) =>
        http({
          method: 'PATCH',
          path: '/api/tenant/driver-payouts/{id}',
          values: { id },
          ...call(session),
          body: { expectedUpdatedAt: before?.updatedAt, notes },
          answer: driverPayoutSchema,
        }),
      read: () => readPayout(session, id),
      isDone: (now) => now !== undefined && sameText(now.notes ?? '', notes),
      stillHolds: (now, before) => now !== undefined && canBeEdited(now) && now.notes === before?.notes,
    }),
    changes: () => [LIST],
  });
}

/**
 * A statement, and its transfers by hand. A server without such transfers leaves the whole amount to pay. If they cannot
 * be read, nothing is known to be left: the driver may already have got a part in cash.
 */
const readToPay = (session: MobileSession, id: string) =>
  Promise.all([
    readPayouts(session),
    readPrepared(session, 'DRIVER', id).catch((error: unknown) => {
      if (isWithoutSettlements(error)) return undefined;
      throw error;
    }),
  ]);

type Payment = {
  id: string;
  paymentReference: string;
  /** The amount on view, in minor units. If another amount is due by now, the statement is not marked as paid. */
  amountMinor: string | undefined;
};

/** Reports that the operator has sent the money. The driver then confirms that it has arrived. */
export function useMarkPayoutPaid() {
  return useChangePayout<Payment>({
    send: async (session, _, { id, paymentReference, amountMinor }) => {
      const [list, byHand] = await beforeSending(readToPay(session, id));
      const now = findIn(list, id);
      const isKnown = !byHand || byHand.sent !== undefined;
      const left = now && (leftToPay(now, byHand?.sent) ?? now.due);
      if (!isKnown || !now || !canBePaid(now) || left?.minor.toString() !== amountMinor) {
        throw new ChangedMeanwhileError([LIST, list], [settlementKey('DRIVER', id), byHand]);
      }
      return http({
        method: 'PATCH',
        path: '/api/tenant/driver-payouts',
        ...call(session),
        body: { operation: 'MARK_PAID', id, paymentReference, paymentMethod: 'BANK_TRANSFER' },
        answer: driverPayoutSchema,
      });
    },
    isDone: (now, { paymentReference }) =>
      now !== undefined && !canBePaid(now) && now.tenantPaymentRef === paymentReference,
  });
}

export function useDeletePayout() {
  return useChangePayout<{ id: string }>({
    send: async (session, before, { id }) => {
      await http({
        method: 'DELETE',
        path: '/api/tenant/driver-payouts/{id}',
        values: { id },
        ...call(session),
        body: { expectedUpdatedAt: before?.updatedAt },
      });
      return undefined;
    },
    isDone: (now) => now === undefined,
  });
}

async function readPreview(session: MobileSession, terms: StatementTerms) {
  const [preview, { payouts }] = await Promise.all([
    http({
      method: 'POST',
      path: '/api/tenant/driver-payouts/generate',
      ...call(session),
      body: terms,
      answer: payoutPreviewSchema,
    }),
    readPayouts(session),
  ]);
  return { ...preview, overlaps: overlappingStatements(payouts, terms) };
}

/** What a statement would hold, and the other statements that may hold the same salary. */
export type PreviewedStatement = Awaited<ReturnType<typeof readPreview>>;

/** Calculates what a driver would be paid, without changing anything. */
export function usePayoutPreview() {
  const { user } = useAuth();
  return useMutation({ mutationFn: (terms: StatementTerms) => readPreview(requireUser(user), terms) });
}

/**
 * A fresh preview of the same terms differs from the one on view, or a colleague has created an overlapping statement.
 */
export class PreviewOutdatedError extends ChangedMeanwhileError {
  readonly preview: PreviewedStatement;

  constructor(preview: PreviewedStatement) {
    super();
    this.preview = preview;
  }
}

type NewStatement = {
  request: DriverPayoutCreateRequest;
  terms: StatementTerms;
  /** The preview on view. */
  preview: PreviewedStatement;
  /** Names the form, of which only one statement is created, however often its buttons are pressed. */
  form: string;
};

/** Creates a statement. After a lost answer, a new entry in the list shows that it was created. */
export function useCreatePayout() {
  return useCommand<NewStatement, TenantDriverPayoutList>({
    role: 'tenant',
    lock: () => 'new driver payout',
    shownBy: LIST,
    plan: (session, { request, terms, preview, form }, shown = none) => {
      const isIt = isStatementOf(request);
      return {
        record: 'new driver payout',
        form: `${form} ${request.driverId}`,
        intent: request,
        before: shown,
        send: async (before, keyFor) => {
          const next = await beforeSending(readPreview(session, terms));
          const hasOther = next.overlaps.some(({ id }) => !preview.overlaps.some((known) => known.id === id));
          const isSame = next.due?.minor === preview.due?.minor && next.totalOrders === preview.totalOrders;
          if (hasOther || !isSame) throw new PreviewOutdatedError(next);
          await http({
            method: 'POST',
            path: '/api/tenant/driver-payouts',
            ...call(session),
            body: { idempotencyKey: keyFor(request), ...request },
          });
          return before;
        },
        read: () => readPayouts(session),
        adds: ({ payouts }) => payouts.filter(isIt).map(({ id }) => id),
      };
    },
    changes: () => [qk.finance.tenant(), qk.finance.account()],
  });
}

const fileStem: Record<Language, string> = { ar: 'مستحقات-سائق', en: 'driver-payout' };

/** Shares the PDF of a statement with another app. */
export function useSharePayoutPdf() {
  const { user } = useAuth();
  const sharePdf = useSharePdf();
  return useMutation({
    mutationFn: async ({ id, statementNumber }: Pick<TenantDriverPayout, 'id' | 'statementNumber'>) => {
      const session = requireUser(user);
      const content = await http({
        path: '/api/tenant/driver-payouts/{id}/pdf',
        values: { id },
        ...pdfCall(session),
      });
      return sharePdf(content, `${fileStem[session.locale]}-${statementNumber || id}`);
    },
  });
}
