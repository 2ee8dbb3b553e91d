import { refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { missionCardCopy } from './missionCard.copy';

/**
 * Why a driver may not accept a mission, if the server says more than that it has changed. For the server a driver is
 * busy until his last delivery is confirmed, when the app no longer shows a mission under way.
 */
export function acceptRefusal(refusal: unknown, language: Language): string | undefined {
  const isBusy = JSON.stringify(refusalDetails(refusal)).includes('DRIVER_ASSIGNMENT_CONFLICT');
  return isBusy ? missionCardCopy[language].busy : reasonBesidesChange(refusal, language);
}
