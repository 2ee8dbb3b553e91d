import { z } from 'zod';
import { isRecord, type JsonRecord, parseStored } from '@/core/coercion';
import { textId, texts } from '@/core/fields';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';

// A basket of several stores becomes several orders. The server says which of them belong together only when they are
// placed, so the device remembers it.

const MAX_RECEIPTS = 500;

const orderGroup = z.object({ id: textId, orderIds: texts });

const storageKey = ({ tenantId, id }: MobileSession) => `@nolto_sy_order_groups:${tenantId ?? ''}:${id}`;

/** Group ids by order id. Undefined if the stored record is damaged. */
async function readReceipts(session: MobileSession): Promise<JsonRecord | undefined> {
  const receipts = parseStored((await storage.read(storageKey(session))) ?? '{}');
  return isRecord(receipts) ? receipts : undefined;
}

export async function rememberOrderGroupReceipt(session: MobileSession, group: unknown): Promise<void> {
  const { data } = orderGroup.safeParse(group);
  if (!data) return;
  const receipts = (await readReceipts(session)) ?? {};
  for (const orderId of data.orderIds) receipts[orderId] = data.id;
  await storage.write(
    storageKey(session),
    JSON.stringify(Object.fromEntries(Object.entries(receipts).slice(-MAX_RECEIPTS))),
  );
}

export async function readOrderGroupReceipt(session: MobileSession, orderId: string): Promise<string | null> {
  const receipts = await readReceipts(session);
  if (!receipts) {
    // A damaged record is reported once and removed. Otherwise it would fail the read for every later order.
    await storage.remove(storageKey(session));
    throw new Error('The record of the order groups is damaged.');
  }
  const groupId = receipts[orderId];
  return typeof groupId === 'string' ? groupId : null;
}
