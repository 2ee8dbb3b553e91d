import { ApiError, isAnswerMissing } from '@/core/apiError';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { oneAtATime } from '@/platform/oneAtATime';
import {
  applyKioskPolicy,
  CredentialReplaced,
  currentLockRevision,
  exitKiosk,
  isCompanyOwned,
  isMerchantDeviceLocked,
  isMerchantDeviceReactivationRequired,
  keepForDevice,
  kioskOfDevice,
  linkMerchantDeviceSession,
  loadDeviceCredential,
  loadMerchantDeviceEnrollment,
  type MerchantDeviceEnrollment,
  rememberCarriedOut,
  wasCarriedOut,
} from './merchantDevice';
import {
  getCommands,
  getConfiguration,
  type MerchantDeviceCommand,
  reportCommand,
  rotateCredential,
  sendHeartbeat,
} from './merchantDevice.api';

/** What the operator of a store wants of the device on which somebody works for it. */
export type MerchantDeviceSyncResult = {
  enrolled: boolean;
  forceLogout: boolean;
  locked: boolean;
  requiresReactivation: boolean;
  updateRequired: boolean;
  /** Starts the app anew. To be called last, so that a sign-out of the same round is not lost. */
  restart?: () => Promise<void>;
};

type Stage =
  | 'link-session'
  | 'configuration'
  | 'heartbeat'
  | 'command-poll'
  | 'command-ack'
  | 'command-execution'
  | 'command-result'
  | 'command-failure-report';

export type MerchantDeviceSyncFailure = { stage: Stage | 'runtime'; code: string; status?: number };

/** Some of it went wrong. What the rest has found counts all the same. */
export class MerchantDeviceSyncError extends Error {
  override name = 'MerchantDeviceSyncError';
  readonly result: MerchantDeviceSyncResult;
  readonly failures: MerchantDeviceSyncFailure[];

  constructor(result: MerchantDeviceSyncResult, failures: MerchantDeviceSyncFailure[]) {
    super('Merchant device synchronization could not be completed.');
    this.result = result;
    this.failures = failures;
  }
}

/** Keeps the code, never the message, which may name what it was about. */
export function syncFailure(stage: MerchantDeviceSyncFailure['stage'], error: unknown): MerchantDeviceSyncFailure {
  if (!(error instanceof ApiError)) return { stage, code: 'LOCAL_FAILURE' };
  return { stage, code: error.code, ...(error.status && { status: error.status }) };
}

const nothingWanted: MerchantDeviceSyncResult = {
  enrolled: false,
  forceLogout: false,
  locked: false,
  requiresReactivation: false,
  updateRequired: false,
};

const inTurn = oneAtATime();
let running: { owner: string | null; result: Promise<MerchantDeviceSyncResult> } | undefined;

/** One at a time: two would carry out each command twice. Whoever asks for the same person gets the same answer. */
export function syncMerchantDevice(session: MobileSession | null): Promise<MerchantDeviceSyncResult> {
  const owner = mobileSessionOwner(session);
  if (running?.owner === owner) return running.result;
  const own = { owner, result: inTurn(() => synchronise(session)) };
  running = own;
  const end = () => {
    if (running === own) running = undefined;
  };
  own.result.then(end, end);
  return own.result;
}

async function synchronise(session: MobileSession | null): Promise<MerchantDeviceSyncResult> {
  const credential = await loadDeviceCredential();
  const enrollment = await loadMerchantDeviceEnrollment();
  if (!credential || !enrollment) return nothingWanted;
  try {
    return await new Synchronisation(credential, enrollment).run(session);
  } catch (error) {
    if (error instanceof CredentialReplaced) return synchronise(session);
    throw error;
  }
}

/**
 * For a company's tablet on which the app itself is held up: takes the lock off it if the operator has asked for that. All
 * other commands wait until the app runs again.
 */
export function obeyKioskExit(): Promise<void> {
  return inTurn(async () => {
    const credential = await loadDeviceCredential();
    const enrollment = await loadMerchantDeviceEnrollment();
    if (credential && enrollment && isCompanyOwned(enrollment)) {
      await new Synchronisation(credential, enrollment).obeyKioskExit();
    }
  });
}

type Wanted = Partial<Pick<MerchantDeviceSyncResult, 'forceLogout' | 'requiresReactivation' | 'updateRequired'>>;

class Synchronisation {
  private readonly failures: MerchantDeviceSyncFailure[] = [];
  private readonly wanted: Required<Wanted> & Pick<MerchantDeviceSyncResult, 'restart'> = {
    forceLogout: false,
    requiresReactivation: false,
    updateRequired: false,
  };
  private readonly credential: string;
  private readonly enrollment: MerchantDeviceEnrollment;
  /** Another one than that of the calls, once this synchronisation has brought a new one. */
  private storedCredential: string;

  constructor(credential: string, enrollment: MerchantDeviceEnrollment) {
    this.credential = credential;
    this.storedCredential = credential;
    this.enrollment = enrollment;
  }

  async run(session: MobileSession | null): Promise<MerchantDeviceSyncResult> {
    const { wanted, failures } = this;
    if (session) await this.attempt('link-session', () => linkMerchantDeviceSession(session));
    const configuration = await this.attempt('configuration', () => this.refreshConfiguration());
    if (configuration) this.want(configuration);
    else this.want({ requiresReactivation: await isMerchantDeviceReactivationRequired() });
    if (!wanted.forceLogout) await this.attempt('heartbeat', () => this.heartbeat());

    const commands = await this.attempt('command-poll', () => getCommands(this.credential));
    for (const command of commands ?? []) await this.carryOut(command);

    // A person's own phone is theirs as long as nobody works for the store on it.
    const isHeeded = isCompanyOwned(this.enrollment) || session?.role === 'merchant';
    const result = {
      ...nothingWanted,
      ...(isHeeded && wanted),
      enrolled: true,
      locked: await isMerchantDeviceLocked(),
    };
    if (failures.length > 0) throw new MerchantDeviceSyncError(result, failures);
    return result;
  }

  async obeyKioskExit(): Promise<void> {
    const commands = await getCommands(this.credential);
    for (const command of commands) if (command.commandType === 'EXIT_KIOSK') await this.carryOut(command);
  }

  /** No step stops the others. */
  private async attempt<Result>(stage: Stage, step: () => Promise<Result>): Promise<Result | undefined> {
    try {
      return await step();
    } catch (error) {
      if (error instanceof CredentialReplaced) throw error;
      this.failures.push(syncFailure(stage, error));
      return undefined;
    }
  }

  /** What one step has asked for, no later one takes back. */
  private want({ forceLogout, requiresReactivation, updateRequired }: Wanted): void {
    this.wanted.forceLogout ||= forceLogout === true;
    this.wanted.requiresReactivation ||= requiresReactivation === true;
    this.wanted.updateRequired ||= updateRequired === true;
  }

  private keep(changes: Parameters<typeof keepForDevice>[1]): Promise<void> {
    return keepForDevice(this.storedCredential, changes);
  }

  private async refreshConfiguration(): Promise<Wanted> {
    const revision = currentLockRevision();
    const configuration = await getConfiguration(this.credential);
    const { accessAllowed, policy, updateRequired, reactivationRequired, device } = configuration;
    if (accessAllowed) {
      await applyKioskPolicy(policy, this.enrollment, revision);
      return { updateRequired };
    }
    const isGone = device?.status === 'LOST' || device?.status === 'STOLEN';
    if (isGone && device.ownershipType === 'COMPANY_OWNED') await this.keep({ mark: 'locked' });
    if (reactivationRequired) await this.keep({ mark: 'reactivation' });
    return { forceLogout: true, requiresReactivation: reactivationRequired };
  }

  private async heartbeat(): Promise<void> {
    try {
      const { policy } = await sendHeartbeat(this.credential, await kioskOfDevice().getDeviceInfo());
      if (policy) await this.keep({ enrollment: { ...this.enrollment, policy } });
    } catch (error) {
      if (error instanceof ApiError && error.status === 401) {
        // The server no longer knows the device, so only a new code helps, and the setup has to ask for it.
        await this.keep({ mark: 'reactivation' });
        this.want({ forceLogout: true, requiresReactivation: true });
      }
      throw error;
    }
  }

  private async carryOut({ id, commandType }: MerchantDeviceCommand): Promise<void> {
    const report = (stage: Stage, status: Parameters<typeof reportCommand>[2]) =>
      this.attempt(stage, async () => {
        await reportCommand(this.credential, id, status);
        return true;
      });

    if (!(await wasCarriedOut(id))) {
      if (!(await this.acknowledge(id))) return;
      const isDone = await this.attempt('command-execution', async () => {
        await this.effectOf(commandType, id);
        return true;
      });
      if (!isDone) {
        await report('command-failure-report', 'FAILED');
        return;
      }
      // The restart is still to come. Should it not be remembered, the command is carried out once more at worst.
      if (commandType !== 'RESTART_APP') await rememberCarriedOut(id).catch(() => undefined);
      // The call that brings a new credential has named the command.
      if (commandType === 'ROTATE_CREDENTIAL') return;
    }
    const isReported = await report('command-result', 'EXECUTED');
    if (commandType !== 'RESTART_APP' || !isReported) return;
    this.wanted.restart = () =>
      kioskOfDevice()
        .restartApplication()
        .catch(() => reportCommand(this.credential, id, 'FAILED').then(() => undefined));
  }

  /** Whether the command is to be carried out. Only a refusal speaks against it: an answer that got lost may never come. */
  private async acknowledge(commandId: string): Promise<boolean> {
    try {
      await reportCommand(this.credential, commandId, 'ACKNOWLEDGED');
      return true;
    } catch (error) {
      this.failures.push(syncFailure('command-ack', error));
      return isAnswerMissing(error);
    }
  }

  private async effectOf(commandType: string, commandId: string): Promise<void> {
    switch (commandType) {
      case 'ENTER_KIOSK':
      case 'UPDATE_APP_POLICY':
      case 'REFRESH_CONFIGURATION': {
        const { forceLogout, requiresReactivation } = await this.refreshConfiguration();
        return this.want({ forceLogout, requiresReactivation });
      }
      case 'EXIT_KIOSK':
        return exitKiosk();
      case 'FORCE_LOGOUT':
      case 'CLEAR_APP_SESSION':
        return this.want({ forceLogout: true });
      case 'LOCK_MERCHANT_ACCESS':
        this.want({ forceLogout: true });
        return isCompanyOwned(this.enrollment) ? this.keep({ mark: 'locked' }) : undefined;
      case 'RESET_ACTIVATION':
        this.want({ forceLogout: true, requiresReactivation: true });
        return this.keep({ mark: 'reactivation' });
      case 'ROTATE_CREDENTIAL': {
        const { credential } = await rotateCredential(this.credential, commandId);
        await this.keep({ credential });
        this.storedCredential = credential;
        return;
      }
      // Takes effect when all the others have.
      case 'RESTART_APP':
      // This synchronisation is the answer to these.
      case 'FORCE_SYNC':
      case 'REQUEST_STATUS':
      case 'REQUEST_DIAGNOSTICS':
        return;
      default:
        throw new Error('DEVICE_COMMAND_NOT_SUPPORTED_BY_APP');
    }
  }
}
