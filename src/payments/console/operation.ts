import type { ReactNode } from 'react';
import { hasStatus, isConflict } from '@/core/apiError';
import type { Language } from '@/core/market';
import type { CentralGateway, GatewayPermission } from '../centralGateway';
import type { GatewayCommand } from '../gatewayCommands';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

/** What every part of the console works with. */
export type ConsoleProps = {
  gateway: CentralGateway;
  /** The right is there, the record is current, and nothing else is being done. */
  can: (permission: GatewayPermission) => boolean;
  isBusy: boolean;
  /** Resolves to whether it was done. */
  operate: (command: GatewayCommand) => Promise<boolean>;
  /** Opens the question whether it is meant. */
  confirm: (command: GatewayCommand) => void;
  /** What became of the last command, for the sheet that it was given from. */
  message: ReactNode;
  clearMessage: () => void;
  refresh: () => Promise<{ isError: boolean }>;
};

export const explainRefusal = (language: Language) => (error: unknown) => {
  const copy = gatewayConsoleCopy[language];
  if (isConflict(error))
    return copy.theOperationIsBlockedAnAuthorizedProviderConnectionAndVerifiedPrerequisitesAreRequired;
  if (hasStatus(error, 403)) return copy.youDoNotHavePermissionForThisFinancialOperation;
  return copy.theRequestCouldNotBeConfirmedRefreshTheRecordsBeforeTryingAgain;
};
