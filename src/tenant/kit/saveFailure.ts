import { hasApiErrorCode } from '@/core/apiError';

/**
 * The message for a failed save: the error's own text for a lost connection or a missing right, otherwise the screen's
 * sentence.
 */
export function saveFailure(error: unknown, sentence: string): string {
  const speaksForItself = error instanceof Error && hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER', 'FORBIDDEN');
  return speaksForItself ? error.message : sentence;
}
