import { storage } from '@/platform/storage';

const STORED = '@nolto_sy_server_clock';

// The clocks of phones are often minutes wrong, while deadlines follow the server's. So each answer's `Date` header is
// used to estimate the difference.
let offset = 0;
let uncertainty = Number.POSITIVE_INFINITY;

// The header has whole seconds, so on average the server's time is half a second later.
const HALF_SECOND = 500;
const CLOCK_WAS_SET = 2000;

/**
 * Takes the `Date` header of an answer, and the phone's times at which the request was sent and the answer received.
 */
export function noteServerTime(date: string | null, sentAt: number, receivedAt: number): void {
  const serverTime = Date.parse(date ?? '');
  if (Number.isNaN(serverTime)) return;
  const reading = serverTime + HALF_SECOND - (sentAt + receivedAt) / 2;
  const readingUncertainty = HALF_SECOND + (receivedAt - sentAt) / 2;
  const contradicts = Math.abs(reading - offset) > readingUncertainty + uncertainty + CLOCK_WAS_SET;
  if (readingUncertainty > uncertainty && !contradicts) return;
  offset = reading;
  uncertainty = readingUncertainty;
}

/** The server's current time in milliseconds since 1970. */
export function serverNow(): number {
  return Date.now() + offset;
}

/** Stores the difference between the clocks for background tasks, which Android starts without the app. */
export async function keepServerTime(): Promise<void> {
  await storage.write(STORED, String(offset)).catch(() => undefined);
}

/**
 * Restores the difference in a background task, which has to judge the age of a position before the first answer comes.
 */
export async function recallServerTime(): Promise<void> {
  if (Number.isFinite(uncertainty)) return;
  const stored = Number(await storage.read(STORED).catch(() => null));
  if (Number.isFinite(stored) && !Number.isFinite(uncertainty)) offset = stored;
}
