import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';

/**
 * Keeps the last answer on view until the one for another page or period has arrived, even if a read fails.
 * `isOutdated` is true meanwhile.
 */
export function useLastAnswer<Data>(read: UseQueryResult<Data>) {
  const [last, setLast] = useState(read.data);
  if (read.data && read.data !== last) setLast(read.data);
  return { ...read, data: read.data ?? last, isOutdated: read.data === undefined };
}
