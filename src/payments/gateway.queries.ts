import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useRef, useState } from 'react';
import { isAnswerMissing } from '@/core/apiError';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { lookLater } from '@/core/settle';
import { randomUuid } from '@/platform/randomId';
import { StillBusyError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type CentralGateway, gatewayRole } from './centralGateway';
import { operateCentralGateway, readCentralGateway, setOwnCollectionModes } from './gateway.api';
import { type GatewayChange, hasChanged } from './gatewayCommands';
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

/**
 * One command of a superadmin at a time. The same one pressed again after a failure goes out under the same key, so that
 * it is carried out once. Answers may hold a secret: they go to whoever asked, and into no cache.
 */
export function useGatewayOperation() {
  const session = useSession('superadmin');
  const cache = useQueryClient();
  const held = useRef({ command: '', key: '' });
  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);

  async function operate<Command, Answer>(
    send: (session: MobileSession, command: Command, idempotencyKey: string) => Promise<Answer>,
    command: Command,
  ): Promise<Answer> {
    const user = requireUser(session);
    if (isRunning.current) throw new StillBusyError();
    isRunning.current = true;
    setBusy(true);
    const text = JSON.stringify(command);
    if (held.current.command !== text) held.current = { command: text, key: `gateway:${randomUuid()}` };
    const readAgain = () => cache.invalidateQueries({ queryKey: GATEWAY });
    try {
      const answer = await send(user, command, held.current.key);
      held.current = { command: '', key: '' };
      return answer;
    } catch (error) {
      if (isAnswerMissing(error)) lookLater(readAgain);
      throw error;
    } finally {
      isRunning.current = false;
      setBusy(false);
      void readAgain();
    }
  }

  return { operate, isBusy };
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
    isDone: hasChanged,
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
