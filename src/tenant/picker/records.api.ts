/*
 * Reads an operator's places from the server, either a page to choose from or a single record by
 * its id. Both ways branch on the kind, since governorates, cities, zones and areas come from
 * different endpoints, and bring the answers to one shape of id and name. Zones exist in an older
 * list and also as areas, so a lookup that fails in the first goes on to the second. Failed
 * requests are not caught here and reach the caller.
 */
import { type Area, areaLabel } from '@/accounts/geography/areas';
import { fetchTenantAreas } from '@/accounts/geography/geography.api';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  namedPageSchema,
  RECORD_PAGE_SIZE,
  type RecordPage,
  type TenantRecordKind,
  type TenantRecordOption,
  zonePageSchema,
} from './records';
import { recordsCopy } from './records.copy';

/** Kinds of places, which the server lists in pages. Stores come all at once. */
export type GeographyKind = Exclude<TenantRecordKind, 'MERCHANT'>;

/**
 * The whole object becomes part of the query key, so each combination of text, page and parent is
 * kept as a read of its own.
 */
export type RecordFilters = {
  q: string;
  page: number;
  /** Only the zones or areas of this city. */
  cityId?: string;
  /** Only the cities of this governorate. */
  governorateId?: string;
};

/**
 * Only the parent that fits the kind is passed on: the governorate for cities, the city for zones
 * and areas.
 */
export async function searchRecords(
  session: MobileSession,
  kind: GeographyKind,
  { q, page, cityId, governorateId }: RecordFilters,
): Promise<RecordPage> {
  const search = { q, page, pageSize: RECORD_PAGE_SIZE };
  if (kind === 'GOVERNORATE') return getNamedPage(session, kind, search);
  if (kind === 'CITY') return getNamedPage(session, kind, { ...search, governorateId });
  if (kind === 'ZONE') return getZones(session, { ...search, cityId });
  const { items, total } = await fetchTenantAreas(session, { ...search, cityId }, session.locale);
  // Filtered after the server has paged, so a page of 20 with 3 archived areas shows 17, while
  // `total` still counts all of them.
  const usable = items.filter(({ isActive, archivedAt }) => isActive && !archivedAt);
  return { total, items: usable.map((area) => ({ id: area.id, name: nameOf(area, session), cityId: area.cityId })) };
}

/** The record with this id, or null when the operator no longer has it. */
export async function findRecord(
  session: MobileSession,
  kind: GeographyKind,
  id: string,
): Promise<TenantRecordOption | null> {
  const query = { id, page: 1, pageSize: 1 };
  if (kind === 'AREA') {
    // Not filtered by `isActive` or `archivedAt`, unlike the search, so a saved area that is no
    // longer offered can keep its name.
    const area = (await fetchTenantAreas(session, query, session.locale)).items.find((one) => one.id === id);
    return area ? { id, name: nameOf(area, session) } : null;
  }
  const { items } = await (kind === 'ZONE' ? getZones(session, query) : getNamedPage(session, kind, query));
  // The id is compared again, so that another record in the answer never lends its name to this
  // one.
  const record = items.find((one) => one.id === id);
  if (record || kind !== 'ZONE') return record ?? null;

  // A zone that is missing from the older list may exist as an area.
  const area = (await fetchTenantAreas(session, query, session.locale)).items.find(
    (one) => one.id === id || one.legacyZoneId === id,
  );
  // The older zone id is preferred, because the forms save zones by it. Asked for "zone-new", an
  // area with that `legacyZoneId` is returned as "zone-new" and not under its own id.
  return area ? { id: area.legacyZoneId ?? id, name: nameOf(area, session) } : null;
}

type Query = Record<string, string | number | undefined>;

function getNamedPage(session: MobileSession, kind: 'GOVERNORATE' | 'CITY', query: Query) {
  const options = { query, ...call(session), answer: namedPageSchema };
  return kind === 'CITY'
    ? http({ path: '/api/tenant/geo/cities', ...options })
    : http({ path: '/api/tenant/geo/governorates', ...options });
}

function getZones(session: MobileSession, query: Query) {
  return http({ path: '/api/tenant/geo', query, ...call(session), answer: zonePageSchema });
}

function nameOf(area: Area, { locale }: MobileSession): string {
  return areaLabel(area, locale, recordsCopy[locale].savedArea);
}
