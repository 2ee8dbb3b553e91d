import { words } from '../server/words.ts';
import { directory } from './directory.ts';

/** The delivery operator of Damascus, for whom most of the sandbox's stores and drivers work. */
export const TENANT = { id: 'tenant-damascus', name: words('دمشق للتوصيل', 'Damascus Delivery') };

/** A second operator, which has no store yet. */
const HOMS = { id: 'tenant-homs', name: words('حمص إكسبرس', 'Homs Express') };

export type Tenant = typeof TENANT;

/** The operators that exist from the start. */
export const tenants: Tenant[] = [TENANT, HOMS];

const inGovernorate = new Map<string | undefined, Tenant[]>([
  ['gov-damascus', [TENANT]],
  ['gov-rif-dimashq', [TENANT, HOMS]],
  ['gov-homs', [HOMS]],
]);

/** The operators that deliver in a city. */
export function tenantsServing(cityId: string): Tenant[] {
  const place = directory.find((entry) => entry.cityId === cityId || entry.id === cityId);
  return inGovernorate.get(place?.ancestorIds[0]) ?? [];
}
