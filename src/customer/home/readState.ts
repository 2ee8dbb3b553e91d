import type { UseQueryResult } from '@tanstack/react-query';

type Read = Pick<UseQueryResult, 'data' | 'errorUpdateCount'>;

/**
 * Nothing is known, and a first try has failed. It stays so while the read is tried again, or a card would change its
 * face with every poll of a server that is down.
 */
export function hasFailed({ data, errorUpdateCount }: Read): boolean {
  return data === undefined && errorUpdateCount > 0;
}
