import { randomUuid } from '@/platform/randomId';
import { storage } from '@/platform/storage';

const DEVICE_ID = '@nolto_sy_device_id';

let pending: Promise<string> | undefined;

/** A permanent id of this phone. The server binds refresh tokens and push tokens to it. */
export function getMobileDeviceId(): Promise<string> {
  // Simultaneous calls on a new phone share one promise. Otherwise each would create an id of its own.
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
