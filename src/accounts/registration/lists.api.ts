import { z } from 'zod';
import { hasStatus } from '@/core/apiError';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { Language } from '@/core/market';
import { readCategories, readEntries } from './lists';

// Whoever reads these has no session yet.

const answer = listAnswer(anyRecord);

const registration = 1;

export async function listRegistrationCountries(language: Language) {
  return readEntries(await http({ path: '/api/superadmin/geo/countries', query: { registration }, answer }), language);
}

export async function listRegistrationRegions(countryId: string, language: Language) {
  const query = { registration, countryId };
  return readEntries(await http({ path: '/api/superadmin/geo/regions', query, answer }), language);
}

export async function listRegistrationCities(countryId: string, regionId: string, language: Language) {
  const query = { registration, countryId, regionId };
  return readEntries(await http({ path: '/api/superadmin/geo/cities', query, answer }), language);
}

export async function listRegistrationZones(cityId: string, language: Language) {
  const path = '/api/superadmin/geo/cities/{cityId}/zones';
  const zones = http({ path, values: { cityId }, query: { registration }, answer }).catch((error) => {
    // A village of the national directory need not be among the cities that have some.
    if (hasStatus(error, 404)) return [];
    throw error;
  });
  return readEntries(await zones, language);
}

export async function listMerchantRegistrationTaxonomy(language: Language) {
  const query = { type: 'merchant-taxonomy' };
  return readCategories(await http({ path: '/api/registration/options', query, answer }), language);
}

/** The operators who deliver in a city. */
export function listServingTenants(cityId: string, language: Language) {
  return http({
    // The server expects a zone, also an empty one, and `query` leaves out what is empty.
    path: '/api/registration/options?type=merchant-tenants&cityId={cityId}&zoneId=',
    values: { cityId },
    headers: { 'x-locale': language },
    answer: z.array(z.object({ id: z.string(), name: z.string() })).transform(eachOnce),
  });
}
