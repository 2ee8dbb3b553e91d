import type { ComponentType } from 'react';
import type { Language } from '@/core/market';

/** A place of the national directory, as far as a form needs it. */
export type ReferencePlace = {
  id: string;
  /** In the language that was asked for. */
  name: string;
  type: string;
  /** The entries of the older lists of cities and regions to which the place corresponds. */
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

/** What a form needs of the national directory. The screen hands it in. */
export type PlaceDirectory = {
  Browser: ComponentType<PlaceBrowserProps>;
  /** One page of places, as the query cache reads it. */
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

/** The entry of an older list to which a place corresponds, if that list is on offer and has it. */
export function mappedReferenceSelection(
  place: ReferencePlace,
  kind: ReferenceType,
  allowedIds: readonly string[],
): string | null {
  const id = kind === 'city' ? place.legacyCityId : place.legacyRegionId;
  return id && allowedIds.includes(id) ? id : null;
}

/** The value that a place gives to a form, or null where it cannot be chosen. A city need not be in the older list. */
export function placeValue(place: ReferencePlace, kind: ReferenceType, allowedIds: readonly string[]): string | null {
  if (kind === 'region') return mappedReferenceSelection(place, kind, allowedIds);
  return CITY_TYPES.includes(place.type) ? place.legacyCityId || place.id : null;
}
