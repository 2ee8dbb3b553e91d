import type { ComponentType } from 'react';
import type { Language } from '@/core/market';

/** A place of the national directory, with the fields that a form needs. */
export type ReferencePlace = {
  id: string;
  /** Name in the requested language. */
  name: string;
  type: string;
  /** Ids of the same place in the older lists of cities and regions. */
  legacyCityId?: string | null;
  legacyRegionId?: string | null;
};

export type PlaceFilters = {
  q: string;
  page: number;
  id?: string;
  legacyCityId?: string;
  legacyRegionId?: string;
};

export type PlaceBrowserProps = {
  visible: boolean;
  onClose: () => void;
  onSelect: (place: ReferencePlace) => void;
  canSelect: (place: ReferencePlace) => boolean;
  /** Shown while the highlighted place cannot be chosen. */
  selectionHint: string;
};

/**
 * The national directory of places, as a form needs it. The screen passes it in, since this folder cannot import it.
 */
export type PlaceDirectory = {
  Browser: ComponentType<PlaceBrowserProps>;
  /** Query options for one page of places. */
  pageQuery: (
    filters: PlaceFilters,
    language: Language,
  ) => {
    queryKey: readonly unknown[];
    queryFn: () => Promise<{ items: ReferencePlace[] }>;
    staleTime: number;
    retry: boolean;
  };
};

export type ReferenceType = 'city' | 'region';

const CITY_TYPES = ['LOCALITY', 'CITY', 'TOWN', 'VILLAGE', 'HAMLET', 'FARM'];

/** Id of a place in an older list, or null if the place is not in that list or the form does not offer it. */
export function mappedReferenceSelection(
  place: ReferencePlace,
  kind: ReferenceType,
  allowedIds: readonly string[],
): string | null {
  const id = kind === 'city' ? place.legacyCityId : place.legacyRegionId;
  return id && allowedIds.includes(id) ? id : null;
}

/**
 * Form value for a place, or null if the place cannot be chosen. A city that the older list lacks has its own id as
 * value.
 */
export function placeValue(place: ReferencePlace, kind: ReferenceType, allowedIds: readonly string[]): string | null {
  if (kind === 'region') return mappedReferenceSelection(place, kind, allowedIds);
  return CITY_TYPES.includes(place.type) ? place.legacyCityId || place.id : null;
}
