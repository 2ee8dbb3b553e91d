import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { randomUuid } from '@/platform/randomId';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { sessionKey, useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type CentralGateway, gatewayRole } from './centralGateway';
import {
  type CentralGatewayAction,
  type GatewayChange,
  isCarriedOut,
  type NewCredential,
  paysOut,
  recordToApprove,
  setsState,
} from './centralGatewayActions';
import { inOrder } from './collectionModes';
import { issueCredential, operateCentralGateway, readCentralGateway, setOwnCollectionModes } from './gateway.api';

const GATEWAY = qk.finance.wallet();

/** The platform's wallet, as the signed-in user may see it. Only the console follows it with a `refetchInterval`. */
export function useCentralGateway(refetchInterval?: number) {
  const session = useSession();
  return useSessionQuery({
    key: GATEWAY,
    read: readCentralGateway,
    enabled: gatewayRole(session?.role),
    refetchInterval,
  });
}

type GatewayOperation = {
  command: CentralGatewayAction;
  /** Whether a record read right before sending differs from what the user has agreed to. */
  isOutdated?: ((now: CentralGateway) => boolean) | undefined;
};

/**
 * Sends the commands of a superadmin. An approval whose answer was lost is sent again under its old idempotency key,
 * also from another sheet, so that nobody is paid twice. A command that only sets a state, such as the emergency stop,
 * gets a new key with every press: a colleague may have undone the last one, and the server would ignore the old key.
 */
export function useGatewayOperation() {
  return useCommand<GatewayOperation, CentralGateway | undefined>({
    role: 'superadmin',
    lock: () => 'gateway',
    shownBy: GATEWAY,
    endsWithRead: true,
    plan: (session, { command, isOutdated }, shown) => ({
      record: `gateway ${setsState(command) ? randomUuid() : JSON.stringify(command)}`,
      intent: command,
      isUnique: paysOut(command),
      before: shown,
      send: async (_, keyFor) => {
        const now = isOutdated && (await beforeSending(readCentralGateway(session)));
        if (now && isOutdated(now)) throw new ChangedMeanwhileError([GATEWAY, now]);
        // The server would only repeat its answer to the approval that has failed since.
        const isFailed = now && recordToApprove(command, now)?.status === 'FAILED';
        const key = keyFor(isFailed ? { ...command, isFailed } : command);
        await operateCentralGateway(session, command, `gateway:${key}`);
        return undefined;
      },
      read: () => readCentralGateway(session),
      isDone: (now, before) => now !== undefined && isCarriedOut(now, before, command),
    }),
    // The read after the command may be lost. The user's own limits would then look like a colleague's.
    show: (cache, _state, { command }) => {
      if (command.action !== 'CONFIGURE_SECURITY_POLICY') return;
      const { securityPolicy } = command;
      cache.setQueriesData<CentralGateway>({ queryKey: sessionKey(GATEWAY) }, (known) =>
        known?.wallet ? { ...known, wallet: { ...known.wallet, securityPolicy } } : known,
      );
    },
  });
}

export function useIssueCredential() {
  const { mutateAsync, reset, isPending } = useCommand<NewCredential, Awaited<ReturnType<typeof issueCredential>>>({
    role: 'superadmin',
    lock: () => 'gateway',
    plan: issueCredential,
    changes: () => [GATEWAY],
  });
  // Removes the secret from the cache as soon as the caller has it.
  return { isPending, issue: (command: NewCredential) => mutateAsync(command).finally(reset) };
}

type KeylessCommand<Input> = {
  role: 'superadmin' | 'tenant';
  send: (session: MobileSession, input: Input) => Promise<void>;
  isDone: (now: CentralGateway, before: CentralGateway | undefined, input: Input) => boolean;
  /** Names the form, of which only one command is carried out. */
  form?: string;
};

/** For commands that the server takes without an idempotency key. The record shows whether they were carried out. */
function useKeylessCommand<Input>({ role, send, isDone, form }: KeylessCommand<Input>) {
  return useCommand<Input, CentralGateway | undefined>({
    role,
    lock: () => 'gateway',
    shownBy: GATEWAY,
    endsWithRead: true,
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

type Preference = { selectedModes: string[]; policyUpdatedAt: string | null };

export function usePreferCollectionModes() {
  return useKeylessCommand<Preference>({
    role: 'tenant',
    send: (tenant, { selectedModes, policyUpdatedAt }) => setOwnCollectionModes(tenant, selectedModes, policyUpdatedAt),
    isDone: ({ collectionPolicy }, _, { selectedModes }) =>
      collectionPolicy != null && inOrder(collectionPolicy.selectedModes) === inOrder(selectedModes),
  });
}
