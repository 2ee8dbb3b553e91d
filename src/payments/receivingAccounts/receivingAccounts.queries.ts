import { skipToken } from '@tanstack/react-query';
import { beforeSending } from '@/core/apiError';
import { eachOnce } from '@/core/listOf';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { type Command, runCommand } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadInPages } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import { sessionKey, useSessionQuery } from '@/ui/reads/useSessionQuery';
import { readReason } from '../manualAmounts';
import {
  type ManualAccountReviewAction,
  type ManualReceivingAccount,
  type ManualReceivingAccountDetail,
  type ManualReceivingAccountForm,
  methodOf,
  receivingAccountPayload,
} from './receivingAccounts';
import {
  addManualAccount,
  editManualAccount,
  listManualAccounts,
  readManualAccount,
  readManualCapabilities,
  reviewManualAccount,
} from './receivingAccounts.api';

const ACCOUNTS = ['receiving-accounts'];

export function useAccountCapabilities() {
  return useSessionQuery({ key: [...ACCOUNTS, 'capabilities'], read: readManualCapabilities });
}

/** With `review`, an operator also gets the accounts of its stores and drivers. */
export function useReceivingAccounts(review: boolean) {
  const session = useSession();
  return useReadInPages({
    queryKey: [...ACCOUNTS, 'list', review, session?.id, session?.tenantId, session?.locale],
    queryFn: session ? ({ pageParam }) => listManualAccounts(session, review, pageParam) : skipToken,
    initialPageParam: '',
    getNextPageParam: ({ nextCursor }) => nextCursor || undefined,
    select: ({ pages }) => ({
      // A new account moves the next pages on, which then repeat one.
      accounts: eachOnce(pages.flatMap(({ accounts }) => accounts)),
      canManage: pages.at(-1)?.canManage === true,
    }),
  });
}

const accountKey = (accountId: string) => [...ACCOUNTS, 'account', accountId];

/** Reads nothing while the id is empty. */
export function useReceivingAccount(accountId: string) {
  return useSessionQuery({
    key: accountKey(accountId),
    needs: accountId,
    read: (session) => readManualAccount(session, accountId),
  });
}

type Save = {
  /** Names the form, of which only one command is carried out. */
  formId: string;
  form: ManualReceivingAccountForm;
  /** The account to change. Undefined for a new one. */
  account?: ManualReceivingAccount;
};

/** The list on view: after a lost answer, an account that is not in it must be the new one. */
export type ShownAccounts = { review: boolean; accounts: ManualReceivingAccount[] };

export function useSaveReceivingAccount({ review, accounts }: ShownAccounts) {
  return useAccountCommand<Save>(async (session, { formId, form, account }) => {
    if (account) {
      const intent = { ...receivingAccountPayload(form), reason: readReason(form.reason) ?? '' };
      return changeOf(session, { formId, account, intent }, (body, idempotencyKey) =>
        editManualAccount(session, account.id, { ...body, idempotencyKey: `manual:${idempotencyKey}` }),
      );
    }
    const { method, currency } = form;
    const body = { ...receivingAccountPayload(form), method, currency };
    return runCommand<ManualReceivingAccount[]>({
      record: 'new receiving account',
      form: formId,
      intent: body,
      before: accounts,
      read: async () => (await listManualAccounts(session, review)).accounts,
      send: async (known, keyFor) => {
        await addManualAccount(session, { ...body, idempotencyKey: `manual:${keyFor(body)}` });
        return known;
      },
      isDone: (now, known) =>
        now.some(
          (one) =>
            !known.some(({ id }) => id === one.id) &&
            sameText(one.displayName, body.displayName) &&
            one.currency === currency &&
            methodOf(one) === method,
        ),
    });
  });
}

type Review = { formId: string; account: ManualReceivingAccount; action: ManualAccountReviewAction; reason: string };

export function useReviewReceivingAccount() {
  return useAccountCommand<Review>((session, { formId, account, action, reason }) => {
    const intent = { action, reason: readReason(reason) ?? '' };
    return changeOf(session, { formId, account, intent }, (body, idempotencyKey) =>
      reviewManualAccount(session, account.id, { ...body, idempotencyKey: `review:${idempotencyKey}` }),
    );
  });
}

type Change<Wish> = { formId: string; account: ManualReceivingAccount; intent: Wish };

/**
 * Changes an account. After a lost answer, its history shows whether the change has arrived, by the reason that was
 * given.
 */
async function changeOf<Wish extends { reason: string }>(
  session: MobileSession,
  { formId, account: { id, updatedAt }, intent }: Change<Wish>,
  send: (body: Wish & { expectedUpdatedAt: string }, idempotencyKey: string) => Promise<void>,
): Promise<unknown> {
  const read = async () => {
    const now = await readManualAccount(session, id);
    // After a refusal, the changed account is on view at once, also on a slow line.
    queryClient.setQueriesData({ queryKey: sessionKey(accountKey(id)) }, now);
    return now;
  };
  const body = { ...intent, expectedUpdatedAt: updatedAt };
  const command: Command<ManualReceivingAccountDetail> = {
    record: `receiving account ${id}`,
    form: formId,
    intent,
    before: await beforeSending(read()),
    read,
    send: async (before, keyFor) => {
      await send(body, keyFor(body));
      return before;
    },
    isDone: (now, before) =>
      now.history.some(
        (entry) => sameText(entry.reason, intent.reason) && !before.history.some((known) => known.id === entry.id),
      ),
  };
  return runCommand(command);
}

function useAccountCommand<Input>(plan: (session: MobileSession, input: Input) => Promise<unknown>) {
  return useCommand<Input, unknown>({
    plan,
    lock: () => 'receiving-accounts',
    // An operator's payouts depend on its accounts.
    changes: () => [ACCOUNTS, qk.finance.manualTenantPayouts()],
    endsWithRead: true,
  });
}
