import { z } from 'zod';
import { asRecord, parseStored } from '@/core/coercion';
import { storage } from '@/platform/storage';

const RECORD = '@nolto_sy_driver_background_tracking';
const STATUS = '@nolto_sy_driver_background_tracking_status';
/** Key under which earlier versions kept a position. It is only deleted. */
const PENDING_POINT = '@nolto_sy_driver_background_tracking_pending_point';

const recordSchema = z.preprocess(
  // An earlier version kept a single order.
  (stored) => ({ orderIds: [asRecord(stored).orderId], ...asRecord(stored) }),
  z.object({
    /** Several when the customer has ordered at several stores: each order has its own map. */
    orderIds: z.array(z.string().min(1)).min(1),
    userId: z.string().min(1),
    locale: z.enum(['ar', 'en']).catch('ar'),
    startedAt: z.string().min(1),
  }),
);

/** The mission for which the driver's position is shared. */
export type DriverTrackingRecord = z.infer<typeof recordSchema>;

const states = [
  'idle',
  'requesting-permission',
  'requesting-background-permission',
  'active',
  'retrying',
  'error',
  'notification-denied',
  'gps-disabled',
  'denied',
  'background-denied',
] as const;
export type DriverTrackingState = (typeof states)[number];

const errorCodes = [
  'SIGNED_DRIVER_SESSION_REQUIRED',
  'NOTIFICATION_PERMISSION_DENIED',
  'LOCATION_SERVICES_DISABLED',
  'FOREGROUND_PERMISSION_DENIED',
  'BACKGROUND_PERMISSION_DENIED',
  'LOCATION_START_FAILED',
  'INVALID_DEVICE_LOCATION',
  'CONNECTION_LOST',
  'BACKGROUND_TASK_ERROR',
] as const;
export type DriverTrackingErrorCode = (typeof errorCodes)[number];

const statusSchema = z.object({
  state: z.enum(states),
  errorCode: z.enum(errorCodes).nullable().catch(null),
  /** Time of the last position that the server has accepted. */
  lastPublishedAt: z.string().nullable().catch(null),
  updatedAt: z.string().catch(''),
});

/** State of location sharing after its last step. */
type DriverTrackingStatus = z.infer<typeof statusSchema>;

export const readTrackingRecord = () => readStored(RECORD, recordSchema);
export const readTrackingStatus = () => readStored(STATUS, statusSchema);

async function readStored<Value>(key: string, schema: z.ZodType<Value>): Promise<Value | null> {
  const { data } = schema.safeParse(parseStored(await storage.read(key)));
  return data ?? null;
}

export const writeTrackingRecord = (record: DriverTrackingRecord) => storage.write(RECORD, JSON.stringify(record));

/** Keeps `lastPublishedAt`, unless the change names it. */
export async function writeTrackingStatus(
  change: Pick<DriverTrackingStatus, 'state' | 'errorCode'> & Partial<DriverTrackingStatus>,
): Promise<void> {
  const { lastPublishedAt = null } = (await readTrackingStatus()) ?? {};
  await storage.write(STATUS, JSON.stringify({ lastPublishedAt, ...change, updatedAt: new Date().toISOString() }));
}

export async function forgetTracking(): Promise<void> {
  await Promise.all([RECORD, STATUS, PENDING_POINT].map(storage.remove));
}

export function sameDriverLocationRecord(one: DriverTrackingRecord | null, other: DriverTrackingRecord | null) {
  return one !== null && one.userId === other?.userId && one.startedAt === other.startedAt;
}

/** Whether the position was read after sharing began. Earlier positions are private. */
export function pointBelongsToDriverRecord(
  { recordedAt }: { recordedAt: string },
  { startedAt }: DriverTrackingRecord,
): boolean {
  return Date.parse(recordedAt) >= Date.parse(startedAt);
}
