import { randomUuid } from '@/platform/randomId';
import { storage } from '@/platform/storage';

const DEVICE_ID = '@nolto_sy_device_id';

let pending: Promise<string> | undefined;

/** A lasting id of this phone. The server binds refresh tokens and push tokens to it. */
export function getMobileDeviceId(): Promise<string> {
  // Two callers at once on a new phone share one request, or each would create an id.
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
