import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { asStrings, parseStored } from '@/core/coercion';
import { storage } from '@/platform/storage';
import { useRead } from '@/ui/reads/useRead';

const STORAGE_KEY = 'nolto:reported-transfers:v1';

/** Number of payments that are remembered. The oldest is forgotten first: by then it has long been paid or given up. */
const MOST = 20;

/** The payments for which this phone has seen a transfer reported. */
const reported = {
  queryKey: ['reported-transfers'],
  queryFn: async () => asStrings(parseStored(await storage.read(STORAGE_KEY))),
  // With full storage, only the cache knows the latest ones.
  staleTime: 'static' as const,
  gcTime: Number.POSITIVE_INFINITY,
};

/**
 * Whether this phone has ever seen a transfer reported for a payment. When the wallet finds none, the payment looks as
 * if nothing had been sent, also after the app was closed: without this record it would ask for the money again.
 */
export function useWasTransferReported(collectionId: string): boolean {
  return useRead(reported).data?.includes(collectionId) ?? false;
}

export function useRememberReportedTransfer(collectionId: string, reportedAt: string | null | undefined): void {
  const cache = useQueryClient();
  useEffect(() => {
    if (reportedAt) void remember(cache, collectionId);
  }, [cache, collectionId, reportedAt]);
}

async function remember(cache: QueryClient, collectionId: string): Promise<void> {
  const known = await cache.fetchQuery(reported).catch((): string[] => []);
  if (known.includes(collectionId)) return;
  const ids = [...known, collectionId].slice(-MOST);
  cache.setQueryData(reported.queryKey, ids);
  // With full storage, the phone still remembers it for as long as the app runs.
  await storage.write(STORAGE_KEY, JSON.stringify(ids)).catch(() => undefined);
}
