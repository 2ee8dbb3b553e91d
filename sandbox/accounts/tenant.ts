import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { placeOf } from './directory.ts';

export type Tenant = {
  id: string;
  name: Words;
  /** The city for which a new operator has applied. */
  cityId?: string | undefined;
};

/** The delivery operator of Damascus, for whom most of the sandbox's stores and drivers work. */
export const TENANT: Tenant = { id: 'tenant-damascus', name: words('دمشق للتوصيل', 'Damascus Delivery') };

/** A second operator, which has no store yet. */
const HOMS: Tenant = { id: 'tenant-homs', name: words('حمص إكسبرس', 'Homs Express') };

/** The operators that exist from the start. */
export const tenants: Tenant[] = [TENANT, HOMS];

const inGovernorate = new Map<string | undefined, Tenant[]>([
  ['gov-damascus', [TENANT]],
  ['gov-rif-dimashq', [TENANT, HOMS]],
  ['gov-homs', [HOMS]],
]);

/** The operators that deliver in a city. The newest is first, as it has the fewest drivers. */
export function tenantsServing(id: string, { tenants: all }: Pick<World, 'tenants'>): Tenant[] {
  const place = placeOf(id);
  const own = all.filter(({ cityId }) => cityId !== undefined && cityId === place?.cityId);
  return [...own.reverse(), ...(inGovernorate.get(place?.ancestorIds[0]) ?? [])];
}
