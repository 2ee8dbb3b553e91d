import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { storage } from '@/platform/storage';

/** Holds the id of the payment for which a transfer was reported last. */
const STORAGE_KEY = 'nolto:reported-transfer:v1';

const queryKey = ['reported-transfer'];

/**
 * Whether this phone has ever seen a transfer reported for a payment. When the wallet finds none, the payment looks as if
 * nothing had been sent, also after the app was closed: without this record it would ask for the money a second time.
 */
export function useWasTransferReported(collectionId: string): boolean {
  const { data } = useQuery({ queryKey, queryFn: () => storage.read(STORAGE_KEY) });
  return data === collectionId;
}

export function useRememberReportedTransfer(collectionId: string, reportedAt: string | null | undefined): void {
  const cache = useQueryClient();
  useEffect(() => {
    if (!reportedAt) return;
    // A phone that cannot write still knows it for as long as the app runs.
    void storage.write(STORAGE_KEY, collectionId).catch(() => undefined);
    void cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, collectionId);
  }, [cache, collectionId, reportedAt]);
}
