import { words } from '../server/words.ts';

/** The one delivery operator of the sandbox. */
export const TENANT = { id: 'tenant-damascus', name: words('دمشق للتوصيل', 'Damascus Delivery') };
