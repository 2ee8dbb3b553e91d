/*
 * Reads and changes the store of the signed-in merchant. Both requests check the role first, use
 * the same path and expect the store under `merchant` in the answer. The results are built from
 * that answer, so after a change the caller gets the preparation times that the server returned
 * and not those it sent.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { asString, type JsonRecord, optionalString } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

export type StoreDetails = ReturnType<typeof mapStoreDetails>;

const storeAnswer = z.object({ merchant: anyRecord });

/**
 * A missing `isOpen` stays undefined, so "not told" differs from "closed"; null, however, becomes
 * false.
 */
function mapStoreDetails(store: JsonRecord, storeId: string) {
  return {
    id: asString(store.id, storeId),
    name: asString(store.name, 'Store'),
    zoneId: optionalString(store.zoneId),
    isOpen: store.isOpen === undefined ? undefined : Boolean(store.isOpen),
    ...readPreparationTime(store),
  };
}

/** Promised preparation time of an order, in minutes. */
type PreparationTime = { defaultPrepMinMinutes?: number; defaultPrepMaxMinutes?: number };

/**
 * Numbers only: 0 is kept, while a text such as "20" becomes undefined instead of being converted.
 */
function readPreparationTime({ defaultPrepMinMinutes, defaultPrepMaxMinutes }: Record<string, unknown>) {
  return {
    defaultPrepMinMinutes: typeof defaultPrepMinMinutes === 'number' ? defaultPrepMinMinutes : undefined,
    defaultPrepMaxMinutes: typeof defaultPrepMaxMinutes === 'number' ? defaultPrepMaxMinutes : undefined,
  };
}

export function requireMerchant({ role }: MobileSession, operation: string): void {
  if (role !== 'merchant') throw new Error(`realAdapter.${operation} not implemented for this role`);
}

/** Requests about the signed-in merchant's own store. The server finds the store by the session. */
export const stores = {
  async list(): Promise<never> {
    throw new Error('realAdapter.stores.list not implemented yet');
  },

  // `storeId` is not sent and cannot select another store. It only fills in the id where the
  // answer has none.
  async details(session: MobileSession, storeId = session.storeId || session.id): Promise<StoreDetails> {
    requireMerchant(session, 'stores.details');
    const { merchant } = await http({ path: '/api/merchant/store', ...call(session), answer: storeAnswer });
    return mapStoreDetails(merchant, storeId);
  },

  // Unlike `details`, this leaves a missing name undefined instead of calling it "Store", so a
  // caller can tell that the answer had no name.
  async update(session: MobileSession, changes: PreparationTime) {
    requireMerchant(session, 'stores.update');
    const { merchant } = await http({
      method: 'PATCH',
      path: '/api/merchant/store',
      ...call(session),
      body: changes,
      answer: storeAnswer,
    });
    return {
      id: asString(merchant.id, session.storeId || session.id),
      name: optionalString(merchant.name),
      ...readPreparationTime(merchant),
    };
  },
};
