/*
 * Reads a presence answer of unknown shape field by field, so that a partial one still gives a
 * full record. The online flag is read first, since the availability state is checked against it.
 * The session fills in for a driver or tenant id that the answer leaves out.
 */
import { asRecord, asString, asStrings, optionalString } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';

const AVAILABILITY_STATES = ['AVAILABLE', 'BUSY', 'OUTSIDE_COVERAGE', 'OFFLINE', 'SUSPENDED'] as const;

/** Whether a driver is online and available for offers, as the server sees it. */
export type DriverPresence = ReturnType<typeof mapPresence>;

export function mapPresence(payload: unknown, session: MobileSession) {
  const presence = asRecord(payload);
  const isOnline = isTrue(presence.isOnline);
  const stated = asString(presence.availabilityState).toUpperCase();
  // Whoever is offline may still have a mission, but has to find the way back online.
  const known = AVAILABILITY_STATES.find((state) => state === stated && (isOnline || state !== 'BUSY'));
  // Online with the state "busy" gives BUSY. Offline with the same state finds no match and gives
  // OFFLINE, and a state that is not on the list falls back by the flag alone.
  const availabilityState = known ?? (isOnline ? 'AVAILABLE' : 'OFFLINE');

  return {
    driverId: asString(presence.driverId, session.id),
    tenantId: asString(presence.tenantId, session.tenantId),
    isOnline,
    availabilityState,
    dispatchEligible: presence.dispatchEligible !== false && availabilityState === 'AVAILABLE',
    coverageState: optionalString(presence.coverageState),
    zoneId: optionalString(presence.zoneId),
    zoneLabel: optionalString(presence.zoneLabel),
    lastLat: typeof presence.lastLat === 'number' ? presence.lastLat : undefined,
    lastLng: typeof presence.lastLng === 'number' ? presence.lastLng : undefined,
    lastSeenAt: optionalString(presence.lastSeenAt),
    merchantIds: asStrings(presence.merchantIds),
    serviceContext: asRecord(presence.serviceContext),
  };
}

/**
 * The number 1 and the text "true" in any case count as well. A missing flag or the text "1" means
 * offline.
 */
function isTrue(value: unknown): boolean {
  return value === true || value === 1 || (typeof value === 'string' && value.toLowerCase() === 'true');
}
