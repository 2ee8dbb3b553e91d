import type { ReactNode } from 'react';
import { hasStatus, isConflict } from '@/core/apiError';
import type { Language } from '@/core/market';
import { reasonInWords } from '@/ui/commands/commandFailure';
import type { CentralGateway, GatewayPermission } from '../centralGateway';
import type { CentralGatewayAction } from '../centralGatewayActions';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

/** Props that every section of the console gets. */
export type ConsoleProps = {
  gateway: CentralGateway;
  /** Whether a command can be sent now: the right is there, and no other command runs. */
  can: (permission: GatewayPermission) => boolean;
  /** Whether the latest record that could be read gives the right. */
  may: (permission: GatewayPermission) => boolean;
  isBusy: boolean;
  /**
   * Sends a command and resolves to whether it was carried out. The wallet's record has no versions: right before
   * sending, `isOutdated` compares a fresh record with what the user has seen. When it returns true, nothing is sent.
   */
  operate: (command: CentralGatewayAction, isOutdated?: (now: CentralGateway) => boolean) => Promise<boolean>;
  /** Opens the sheet that asks the user to confirm the command. */
  confirm: (command: CentralGatewayAction) => void;
  /** The outcome of the last command, to be shown in the sheet that sent it. */
  message: ReactNode;
  /**
   * Called when a section opens or closes a sheet of its own. While it is open, it shows `message` in place of the
   * screen.
   */
  onSheet: (isOpen: boolean) => void;
  refresh: () => Promise<{ isError: boolean }>;
};

export const explainRefusal = (language: Language) => (error: unknown) => {
  const copy = gatewayConsoleCopy[language];
  if (isConflict(error)) {
    return (
      reasonInWords(error, language) ??
      copy.theOperationIsBlockedAnAuthorizedProviderConnectionAndVerifiedPrerequisitesAreRequired
    );
  }
  if (hasStatus(error, 403)) return copy.youDoNotHavePermissionForThisFinancialOperation;
  return copy.theRequestCouldNotBeConfirmedRefreshTheRecordsBeforeTryingAgain;
};
