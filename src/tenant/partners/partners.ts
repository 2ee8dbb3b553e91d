import { z } from 'zod';
import { flag, optionalText } from '@/core/fields';
import type { MobileSession } from '@/core/session/record';

/** What the store's customers pay for a delivery. */
const deliveryRate = z.object({
  /** "NONE" is no fee, whatever the value says. */
  type: z.string().transform((type) => type.toUpperCase()),
  /** In pounds, or of the goods when the type is a percentage. */
  value: z.number(),
  currency: optionalText,
});
const optionalRate = deliveryRate.optional().catch(undefined);

const merchant = z
  .object({
    id: z.string(),
    name: z.string().catch(''),
    status: optionalText,
    isOpen: flag,
    contactEmail: optionalText,
    phone: optionalText,
    city: optionalText,
    deliveryRate: optionalRate,
    presence: z.object({ deliveryRate: optionalRate }).optional().catch(undefined),
  })
  .transform(({ presence, ...store }) => ({ ...store, deliveryRate: store.deliveryRate ?? presence?.deliveryRate }));
export type TenantMerchant = z.infer<typeof merchant>;

export const merchantsSchema = z.object({ merchants: z.array(merchant) });

const driver = z.object({
  id: z.string(),
  name: z.string().catch(''),
  email: optionalText,
  phone: optionalText,
  /** "STORE_OWNED" for the drivers of a single store. */
  relationshipType: optionalText,
  isOnline: flag,
  isActive: flag,
  availabilityState: optionalText,
  vehicleType: optionalText,
});
export type TenantDriver = z.infer<typeof driver>;

export const driversSchema = z.object({ drivers: z.array(driver) });

const customer = z.object({
  id: z.string(),
  name: optionalText,
  email: optionalText,
  phone: optionalText,
  city: optionalText,
  ordersCount: z.number().catch(0),
  deliveredOrders: z.number().catch(0),
  activeOrders: z.number().catch(0),
  spendCents: z.number().catch(0),
  tenantCurrency: optionalText,
});

export const customersSchema = z.object({ customers: z.array(customer) });

/** The server refuses everybody else. */
export function mayCreateMerchants(user: MobileSession | null): boolean {
  return ['TENANT_ADMIN', 'TENANT_MANAGER'].includes(user?.backendRole.toUpperCase() ?? '');
}
