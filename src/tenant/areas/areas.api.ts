/*
 * Holds the requests for coverage, history and areas. Each takes the session of the caller, and
 * all but the archiving name a schema for the answer.
 */
import { type Area, type AreaCreation, type AreaPatch, areaSchema } from '@/accounts/geography/areas';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { coverageSchema } from './coverage';
import { historySchema } from './geographyChange';

export function getCoverage(session: MobileSession) {
  return http({ path: '/api/tenant/geo', ...call(session), answer: coverageSchema });
}

export function getHistory(session: MobileSession, page: number) {
  return http({ path: '/api/tenant/geo/history', query: { page }, ...call(session), answer: historySchema });
}

export function createArea(session: MobileSession, body: AreaCreation): Promise<Area> {
  return http({ method: 'POST', path: '/api/tenant/geo/areas', ...call(session), body, answer: areaSchema });
}

/**
 * The id is passed apart from the path template, whose placeholder has the same name. `as const`
 * keeps the path a literal type.
 */
export function changeArea(session: MobileSession, areaId: string, body: AreaPatch): Promise<Area> {
  const path = { path: '/api/tenant/geo/areas/{areaId}', values: { areaId } } as const;
  return http({ method: 'PATCH', ...path, ...call(session), body, answer: areaSchema });
}

/**
 * Resolves to nothing, so the caller learns of success only by the absence of an error.
 */
export async function archiveArea(session: MobileSession, areaId: string): Promise<void> {
  await http({ method: 'DELETE', path: '/api/tenant/geo/areas/{areaId}', values: { areaId }, ...call(session) });
}
