import { useCallback } from 'react';
import { beforeSending } from '@/core/apiError';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { randomUuid } from '@/platform/randomId';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type CentralGateway, gatewayRole } from './centralGateway';
import {
  type CentralGatewayAction,
  type GatewayChange,
  isCarriedOut,
  type NewCredential,
  paysOut,
  setsState,
} from './centralGatewayActions';
import { issueCredential, operateCentralGateway, readCentralGateway, setOwnCollectionModes } from './gateway.api';
import { WALLET_FRESH_MS } from './walletPayments.queries';

const GATEWAY = qk.finance.wallet();

/** The platform's wallet as the signed-in person may see it. */
export function useCentralGateway() {
  const session = useSession();
  const gateway = useSessionQuery({
    key: GATEWAY,
    read: readCentralGateway,
    enabled: gatewayRole(session?.role),
    staleTime: WALLET_FRESH_MS,
    // Nobody can do anything on a record that could not be read.
    refetchInterval: untilFirstAnswer,
  });
  const { refetch, dataUpdatedAt } = gateway;
  // What was cancelled on the payment's own screen is not to wait for payment in the list behind it.
  useReadOnFocus(
    useCallback(
      (options) => {
        if (Date.now() - dataUpdatedAt >= WALLET_FRESH_MS) void refetch(options);
      },
      [refetch, dataUpdatedAt],
    ),
  );
  return gateway;
}

type GatewayOperation = {
  command: CentralGatewayAction;
  /** Whether the wallet, read right before sending, no longer shows what the person has agreed to. */
  isOutdated?: ((now: CentralGateway) => boolean) | undefined;
};

/**
 * What a superadmin does with the platform's wallet. An approval whose answer was lost is sent again under its old key,
 * also from another sheet, so that nobody is paid twice. What only sets a state, such as the emergency stop, is a new
 * command with every press: a colleague may have undone the last one, and the old key would keep the wallet on.
 */
export function useGatewayOperation() {
  return useCommand<GatewayOperation, CentralGateway | undefined>({
    role: 'superadmin',
    lock: () => 'gateway',
    shownBy: GATEWAY,
    plan: (session, { command, isOutdated }, shown) => ({
      record: `gateway ${setsState(command) ? randomUuid() : JSON.stringify(command)}`,
      intent: command,
      isUnique: paysOut(command),
      before: shown,
      send: async (_, keyFor) => {
        if (isOutdated?.(await beforeSending(readCentralGateway(session)))) throw new ChangedMeanwhileError();
        await operateCentralGateway(session, command, `gateway:${keyFor(command)}`);
        return undefined;
      },
      read: () => readCentralGateway(session),
      isDone: (now, before) => now !== undefined && isCarriedOut(now, before, command),
    }),
  });
}

export function useIssueCredential() {
  const { mutateAsync, reset, isPending } = useCommand<NewCredential, Awaited<ReturnType<typeof issueCredential>>>({
    role: 'superadmin',
    lock: () => 'gateway',
    plan: issueCredential,
    changes: () => [GATEWAY],
  });
  // The secret is for whoever has asked for it, and stays in no cache.
  return { isPending, issue: (command: NewCredential) => mutateAsync(command).finally(reset) };
}

type KeylessCommand<Input> = {
  role: 'superadmin' | 'tenant';
  send: (session: MobileSession, input: Input) => Promise<void>;
  isDone: (now: CentralGateway, before: CentralGateway | undefined, input: Input) => boolean;
  /** Names a form that is carried out only once. */
  form?: string;
};

/** For what the wallet takes without a key: its record tells whether that has been carried out. */
function useKeylessCommand<Input>({ role, send, isDone, form }: KeylessCommand<Input>) {
  return useCommand<Input, CentralGateway | undefined>({
    role,
    lock: () => 'gateway',
    shownBy: GATEWAY,
    plan: (session, input, shown) => ({
      record: 'gateway',
      form,
      intent: input,
      before: shown,
      send: async (before) => {
        await send(session, input);
        return before;
      },
      read: () => readCentralGateway(session),
      isDone: (now, before) => now !== undefined && isDone(now, before, input),
    }),
  });
}

export function useChangeGateway(form?: string) {
  return useKeylessCommand<GatewayChange>({
    role: 'superadmin',
    send: operateCentralGateway,
    isDone: isCarriedOut,
    form,
  });
}

const inOrder = (modes: string[]) => [...modes].sort().join();

type Preference = { selectedModes: string[]; policyUpdatedAt: string | null };

export function usePreferCollectionModes() {
  return useKeylessCommand<Preference>({
    role: 'tenant',
    send: (tenant, { selectedModes, policyUpdatedAt }) => setOwnCollectionModes(tenant, selectedModes, policyUpdatedAt),
    isDone: ({ collectionPolicy }, _, { selectedModes }) =>
      collectionPolicy != null && inOrder(collectionPolicy.selectedModes) === inOrder(selectedModes),
  });
}
