import { useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { qk } from '@/core/queryKeys';
import { getMobileSessionRevision, mobileSessionOwner } from '@/core/session/revision';
import { useI18n } from '@/ui/language/I18nProvider';
import { useRead } from '@/ui/reads/useRead';
import { type AreaFilters, fetchPlaces, fetchTenantAreas, type PlaceFilters } from './geography.api';

/** Places and areas change a few times a month, so they are not read at each visit. The user's own changes are. */
export const PLACES_FRESH_MS = 60_000;

export function referencePlacesQuery(filters: PlaceFilters, language: Language) {
  return {
    queryKey: ['geography', 'reference', language, filters],
    queryFn: () => fetchPlaces(filters, language),
    staleTime: PLACES_FRESH_MS,
    retry: false,
  };
}

/** One page of the national directory. */
export function useReferencePlaces(filters: PlaceFilters, enabled = true) {
  const { language } = useI18n();
  return useRead({ ...referencePlacesQuery(filters, language), enabled });
}

/** One page of the areas of the signed-in delivery company. */
export function useTenantAreas(filters: AreaFilters) {
  const { language } = useI18n();
  const { user } = useAuth();
  const [revision] = useState(getMobileSessionRevision);
  return useRead({
    queryKey: [...qk.tenant.areas(), mobileSessionOwner(user), revision, language, filters],
    queryFn: () => fetchTenantAreas(user, filters, language),
    enabled: user?.role === 'tenant' && !user.applicationOnly,
    staleTime: PLACES_FRESH_MS,
  });
}
