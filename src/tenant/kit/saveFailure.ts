import { hasApiErrorCode } from '@/core/apiError';

/** A broken connection and a missing right are told as they are. For every other refusal the screen has a sentence. */
export function saveFailure(error: unknown, sentence: string): string {
  const speaksForItself = error instanceof Error && hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER', 'FORBIDDEN');
  return speaksForItself ? error.message : sentence;
}
