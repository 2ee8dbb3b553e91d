import { skipToken } from '@tanstack/react-query';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { useRead } from '@/ui/reads/useRead';
import {
  listMerchantRegistrationTaxonomy,
  listRegistrationCities,
  listRegistrationCountries,
  listRegistrationRegions,
  listRegistrationZones,
  listServingTenants,
} from './lists.api';

/**
 * Reads a list of the sign-up forms. Waits while the entry above it is not chosen: no cities without a country. With
 * `emptyAnewMs`, an empty list is read again at that interval.
 */
function useList<Entry>(
  name: string,
  within: readonly string[],
  read: (language: Language) => Promise<Entry[]>,
  emptyAnewMs?: number,
) {
  const { language } = useI18n();
  const isKnown = within[0] !== '';
  return useRead({
    queryKey: ['registration', name, ...within, language],
    queryFn: isKnown ? () => read(language) : skipToken,
    refetchInterval: ({ state }) => state.data?.length === 0 && emptyAnewMs,
  });
}

export const useCountries = () => useList('countries', [], listRegistrationCountries);

export const useRegions = (countryId: string) =>
  useList('regions', [countryId], (language) => listRegistrationRegions(countryId, language));

export const useCities = (countryId: string, regionId = '') =>
  useList('cities', [countryId, regionId], (language) => listRegistrationCities(countryId, regionId, language));

export const useZones = (cityId: string) =>
  useList('zones', [cityId], (language) => listRegistrationZones(cityId, language));

export const useStoreCategories = () => useList('store-categories', [], listMerchantRegistrationTaxonomy);

/** A store may apply a little before the first operator of its city is let in. */
export const useServingTenants = (cityId: string) =>
  useList('tenants', [cityId], (language) => listServingTenants(cityId, language), 30_000);
