import { z } from 'zod';
import { figure, optionalText, texts } from '@/core/fields';
import { listOf } from '@/core/listOf';
import type { Language } from '@/core/market';
import { localeList } from '@/ui/locale/locale';

const place = z.object({
  id: z.string(),
  name: z.string(),
  countryName: optionalText,
  regionName: optionalText,
  status: optionalText,
  postalCodes: texts,
});

const city = place.extend({ zoneCount: figure, postalCodesCount: figure, zoneLabels: texts });
export type CoveredCity = z.infer<typeof city>;

const zone = place.extend({ cityName: optionalText });
export type CoveredZone = z.infer<typeof zone>;

/** The cities and zones that the platform has assigned to the operator. */
export const coverageSchema = z.object({
  metrics: z
    .object({ citiesCount: figure, zonesCount: figure, coveragePostalCodesCount: figure })
    .catch({ citiesCount: 0, zonesCount: 0, coveragePostalCodesCount: 0 }),
  cities: listOf(city),
  zones: listOf(zone),
});
export type TenantGeoCoverage = z.infer<typeof coverageSchema>;

/** Region of a place. The server sends "No region" for a place without one. */
export function regionOf({ regionName }: Pick<CoveredCity, 'regionName'>): string | undefined {
  return regionName === 'No region' ? undefined : regionName;
}

export function joinOrFallback(list: string[], fallback: string, language: Language): string {
  return localeList(list, language) || fallback;
}

/** The cities in which areas can be added. */
export function activeCities<City extends Pick<CoveredCity, 'status'>>(cities: City[]): City[] {
  return cities.filter(({ status = 'ACTIVE' }) => status === 'ACTIVE');
}
