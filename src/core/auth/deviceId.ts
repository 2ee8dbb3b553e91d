import { randomUuid } from '@/platform/randomId';
import { storage } from '@/platform/storage';

const DEVICE_ID = '@nolto_sy_device_id';

let pending: Promise<string> | undefined;

/** Tells this phone from the person's others: renewals and push messages are bound to it. */
export function getMobileDeviceId(): Promise<string> {
  // Two who ask at once on a new phone must not create two.
  pending ??= readOrCreate().finally(() => {
    pending = undefined;
  });
  return pending;
}

async function readOrCreate(): Promise<string> {
  const known = await storage.read(DEVICE_ID);
  if (known) return known;
  const created = randomUuid();
  await storage.write(DEVICE_ID, created);
  return created;
}
