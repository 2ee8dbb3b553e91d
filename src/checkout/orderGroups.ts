import { z } from 'zod';
import { asRecord } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';

// A basket of several stores becomes several orders. Which of them belong together is only said when they are placed.

const MOST = 500;

const orderGroup = z.object({ id: z.string(), orderIds: z.array(z.unknown()) });

const storageKey = ({ tenantId, id }: MobileSession) => `@nolto_sy_order_groups:${tenantId ?? ''}:${id}`;

async function readReceipts(session: MobileSession): Promise<Record<string, unknown>> {
  return asRecord(JSON.parse((await storage.read(storageKey(session))) ?? '{}'));
}

export async function rememberOrderGroupReceipt(session: MobileSession, group: unknown): Promise<void> {
  const { data } = orderGroup.safeParse(group);
  if (!data) return;
  const receipts = await readReceipts(session);
  for (const orderId of data.orderIds) if (typeof orderId === 'string') receipts[orderId] = data.id;
  await storage.write(storageKey(session), JSON.stringify(Object.fromEntries(Object.entries(receipts).slice(-MOST))));
}

export async function readOrderGroupReceipt(session: MobileSession, orderId: string): Promise<string | null> {
  const groupId = (await readReceipts(session))[orderId];
  return typeof groupId === 'string' ? groupId : null;
}
