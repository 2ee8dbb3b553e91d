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
  linkMerchantDeviceSession,
  loadDeviceCredential,
  loadMerchantDeviceEnrollment,
  type MerchantDeviceEnrollment,
  rememberExecuted,
  requireKiosk,
  storeForDevice,
  wasExecuted,
} from './merchantDevice';
import {
  getCommands,
  getConfiguration,
  type MerchantDeviceCommand,
  rotateMerchantDeviceCredential,
  sendHeartbeat,
  updateCommand,
} from './merchantDevice.api';

/** What the app has to do after a synchronisation with the server. */
export type MerchantDeviceSyncResult = {
  enrolled: boolean;
  forceLogout: boolean;
  locked: boolean;
  requiresReactivation: boolean;
  updateRequired: boolean;
  /** Restarts the app. Has to be called last, or a sign-out of the same synchronisation would be lost. */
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

/**
 * At least one step of the synchronisation failed. `result` holds what the other steps have found, and still applies.
 */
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

/** Describes a failure for the log. The error's message is left out, because it may contain personal data. */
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

/**
 * Synchronises the device with the server. Only one synchronisation runs at a time, or each command would be executed
 * twice; callers for the same user share its result.
 */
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
 * Ends the kiosk mode of a company's tablet if the operator has asked for it. Used while the app cannot start because
 * it has to be updated; all other commands wait until it runs again.
 */
export function syncKioskExit(): Promise<void> {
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
  /**
   * The credential that is stored on the device. It differs from `credential` after this synchronisation has replaced
   * it.
   */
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
    if (!wanted.forceLogout) await this.attempt('heartbeat', () => this.heartbeat());

    const commands = await this.attempt('command-poll', () => getCommands(this.credential));
    for (const command of commands ?? []) await this.executeCommand(command);

    // The operator may block a user's own phone only while a merchant is signed in on it.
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
    for (const command of commands) if (command.commandType === 'EXIT_KIOSK') await this.executeCommand(command);
  }

  /** Runs one step and notes its failure, so that the next steps run all the same. */
  private async attempt<Result>(stage: Stage, step: () => Promise<Result>): Promise<Result | undefined> {
    try {
      return await step();
    } catch (error) {
      if (error instanceof CredentialReplaced) throw error;
      this.failures.push(syncFailure(stage, error));
      return undefined;
    }
  }

  /** Adds to what the server wants. A later step cannot take back what an earlier one has asked for. */
  private want({ forceLogout, requiresReactivation, updateRequired }: Wanted): void {
    this.wanted.forceLogout ||= forceLogout === true;
    this.wanted.requiresReactivation ||= requiresReactivation === true;
    this.wanted.updateRequired ||= updateRequired === true;
  }

  private keep(changes: Parameters<typeof storeForDevice>[1]): Promise<void> {
    return storeForDevice(this.storedCredential, changes);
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
      const { policy } = await sendHeartbeat(this.credential, await requireKiosk().getDeviceInfo());
      if (policy) await this.keep({ enrollment: { ...this.enrollment, policy } });
    } catch (error) {
      if (error instanceof ApiError && error.status === 401) {
        // The server no longer knows the device. Only a new activation code helps, so the setup screen has to ask for
        // one.
        await this.keep({ mark: 'reactivation' });
        this.want({ forceLogout: true, requiresReactivation: true });
      }
      throw error;
    }
  }

  private async executeCommand({ id, commandType }: MerchantDeviceCommand): Promise<void> {
    const report = (stage: Stage, status: Parameters<typeof updateCommand>[2]) =>
      this.attempt(stage, async () => {
        await updateCommand(this.credential, id, status);
        return true;
      });

    const isRestart = commandType === 'RESTART_APP';
    if (!(await wasExecuted(id))) {
      if (!(await this.acknowledge(id))) return;
      const isDone = await this.attempt('command-execution', async () => {
        await this.applyCommand(commandType, id);
        return true;
      });
      if (!isDone) {
        await report('command-failure-report', 'FAILED');
        return;
      }
      // If storing fails, the command is executed once more at worst.
      if (!isRestart) await rememberExecuted(id).catch(() => undefined);
      // The request for the new credential has already told the server that this command was executed.
      if (commandType === 'ROTATE_CREDENTIAL') return;
    } else if (isRestart) {
      // The app has restarted for it, and the server knows.
      return;
    }
    const isReported = await report('command-result', 'EXECUTED');
    if (!isRestart || !isReported) return;
    this.wanted.restart = () =>
      // Remembered first: while the server goes on listing the command, the tablet would restart for ever.
      rememberExecuted(id)
        .then(() => requireKiosk().restartApplication())
        .catch(() => updateCommand(this.credential, id, 'FAILED').then(() => undefined));
  }

  /**
   * Tells the server that the command has arrived. Resolves to whether to execute it: yes also without an answer, no
   * after a refusal.
   */
  private async acknowledge(commandId: string): Promise<boolean> {
    try {
      await updateCommand(this.credential, commandId, 'ACKNOWLEDGED');
      return true;
    } catch (error) {
      this.failures.push(syncFailure('command-ack', error));
      return isAnswerMissing(error);
    }
  }

  private async applyCommand(commandType: string, commandId: string): Promise<void> {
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
        const { credential } = await rotateMerchantDeviceCredential(this.credential, commandId);
        await this.keep({ credential });
        this.storedCredential = credential;
        return;
      }
      // `executeCommand` prepares the restart, which happens after all other commands.
      case 'RESTART_APP':
      // These only ask for a synchronisation, which is running already.
      case 'FORCE_SYNC':
      case 'REQUEST_STATUS':
      case 'REQUEST_DIAGNOSTICS':
        return;
      default:
        throw new Error('DEVICE_COMMAND_NOT_SUPPORTED_BY_APP');
    }
  }
}
