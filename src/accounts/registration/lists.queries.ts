import { skipToken, useQuery } from '@tanstack/react-query';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import {
  listCities,
  listCountries,
  listRegions,
  listServingTenants,
  listStoreCategories,
  listZones,
} from './lists.api';

/** Reads a list of the sign-up forms. Waits while the entry above it is not chosen: no cities without a country. */
function useList<Entry>(name: string, within: readonly string[], read: (language: Language) => Promise<Entry[]>) {
  const { language } = useI18n();
  const isKnown = within[0] !== '';
  return useQuery({
    queryKey: ['registration', name, ...within, language],
    queryFn: isKnown ? () => read(language) : skipToken,
  });
}

export const useCountries = () => useList('countries', [], listCountries);

export const useRegions = (countryId: string) =>
  useList('regions', [countryId], (language) => listRegions(countryId, language));

export const useCities = (countryId: string, regionId = '') =>
  useList('cities', [countryId, regionId], (language) => listCities(countryId, regionId, language));

export const useZones = (cityId: string) => useList('zones', [cityId], (language) => listZones(cityId, language));

export const useStoreCategories = () => useList('store-categories', [], listStoreCategories);

export const useServingTenants = (cityId: string) =>
  useList('tenants', [cityId], (language) => listServingTenants(cityId, language));
