import { storage } from '@/platform/storage';

const STORED = '@nolto_sy_server_clock';

// Phones' clocks are often minutes wrong, and a deadline is the server's: every answer tells what time it is there.
let offset = 0;
let uncertainty = Number.POSITIVE_INFINITY;

// The server's time comes in whole seconds, so a reading is half a second off on average.
const HALF_SECOND = 500;
const CLOCK_WAS_SET = 2000;

/** Takes the `Date` of an answer and the device's times at which the request left and the answer came. */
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

/** The server's time now, in milliseconds since 1970. */
export function serverNow(): number {
  return Date.now() + offset;
}

/** Stores how far the phone's clock is off, for tasks that the phone starts without the app. */
export async function keepServerTime(): Promise<void> {
  await storage.write(STORED, String(offset)).catch(() => undefined);
}

/** For such a task: it has to judge the time of a position before any answer of the server. */
export async function recallServerTime(): Promise<void> {
  if (Number.isFinite(uncertainty)) return;
  const stored = Number(await storage.read(STORED).catch(() => null));
  if (Number.isFinite(stored) && !Number.isFinite(uncertainty)) offset = stored;
}
