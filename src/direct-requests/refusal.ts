import { isConflict } from '@/core/apiError';
import type { Language } from '@/core/market';
import type { Explain } from '@/ui/commands/commandFailure';
import { directRequestsCopy } from './directRequests.copy';

/** Somebody else has moved the request on, or it could not be done. */
export function refusalOfRequest(language: Language): Explain {
  const copy = directRequestsCopy[language];
  return (refusal) => (isConflict(refusal) ? copy.changedMeanwhile : copy.requestFailed);
}
