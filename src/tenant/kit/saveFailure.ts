import { hasApiErrorCode } from '@/core/apiError';

/** A connection that broke says so itself. For every refusal the screen has a sentence of its own. */
export function saveFailure(error: unknown, sentence: string): string {
  const isUnanswered = error instanceof Error && hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER');
  return isUnanswered ? error.message : sentence;
}
