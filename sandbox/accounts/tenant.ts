import { words } from '../server/words.ts';

/** The delivery operator of the city ... */
export const TENANT = { id: 'tenant-damascus', name: words('دمشق للتوصيل', 'Damascus Delivery') };

/** ... and one who has just begun and has no store yet. */
export const tenants = [TENANT, { id: 'tenant-homs', name: words('حمص إكسبرس', 'Homs Express') }];
