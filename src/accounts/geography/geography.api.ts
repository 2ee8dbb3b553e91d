import { http } from '@/core/http';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { areaPageSchema } from './areas';
import { type PlaceType, placePageSchema } from './places';

/** At most one of the fields after `page` is given: it says in which part of the directory to look. */
export type PlaceFilters = {
  /** An empty search finds everything. */
  q: string;
  page: number;
  type?: PlaceType;
  id?: string;
  /** The places directly below this one. */
  parentId?: string;
  /** The places anywhere below this one. */
  ancestorId?: string;
  legacyCityId?: string;
  legacyRegionId?: string;
};

export const PLACE_PAGE_SIZE = 25;

/** Open to everybody, also while they register. */
export function fetchPlaces(filters: PlaceFilters, language: Language) {
  return http({
    path: '/api/geo/places',
    query: { ...filters, locale: language, pageSize: PLACE_PAGE_SIZE },
    headers: { 'x-locale': language },
    answer: placePageSchema,
  });
}

export const AREA_PAGE_SIZE = 20;

export type AreaFilters = {
  q?: string;
  page: number;
  pageSize?: number;
  id?: string;
  cityId?: string;
  governorateId?: string;
  /** The areas inside this one. */
  ancestorId?: string;
  /** Without it, both those in use and those in the archive. */
  archived?: boolean;
};

export function fetchTenantAreas(
  session: MobileSession | null,
  { pageSize = AREA_PAGE_SIZE, ...filters }: AreaFilters,
  language: Language,
) {
  return http({
    path: '/api/tenant/geo/areas',
    query: { ...filters, pageSize },
    session,
    headers: { 'x-locale': language },
    answer: areaPageSchema,
  });
}
