import type { ReactNode } from 'react';
import { hasStatus, isConflict } from '@/core/apiError';
import type { Language } from '@/core/market';
import type { CentralGateway, GatewayPermission } from '../centralGateway';
import type { CentralGatewayAction } from '../centralGatewayActions';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

/** What every part of the console works with. */
export type ConsoleProps = {
  gateway: CentralGateway;
  /** The right is there, the record is current, and nothing else is being done. */
  can: (permission: GatewayPermission) => boolean;
  /** The right is there, as far as is known. What somebody has filled in can be sent again after a lost connection. */
  may: (permission: GatewayPermission) => boolean;
  isBusy: boolean;
  /**
   * Resolves to whether it was done. The wallet knows no versions: for a command that replaces what a colleague may have
   * changed, `isOutdated` says whether that is so. It is read right before.
   */
  operate: (command: CentralGatewayAction, isOutdated?: (now: CentralGateway) => boolean) => Promise<boolean>;
  /** Opens the question whether it is meant. */
  confirm: (command: CentralGatewayAction) => void;
  /** What became of the last command, for the sheet that it was given from. */
  message: ReactNode;
  /** A section has a sheet of its own open, which says the message, or has closed it. */
  onSheet: (isOpen: boolean) => void;
  refresh: () => Promise<{ isError: boolean }>;
};

export const explainRefusal = (language: Language) => (error: unknown) => {
  const copy = gatewayConsoleCopy[language];
  if (isConflict(error))
    return copy.theOperationIsBlockedAnAuthorizedProviderConnectionAndVerifiedPrerequisitesAreRequired;
  if (hasStatus(error, 403)) return copy.youDoNotHavePermissionForThisFinancialOperation;
  return copy.theRequestCouldNotBeConfirmedRefreshTheRecordsBeforeTryingAgain;
};
