import { z } from 'zod';
import { optionalString } from '@/core/coercion';

// A partner must stay on the list when the server leaves out a detail of it.
const text = z.unknown().optional().transform(optionalString);
const flag = z.boolean().catch(false);

/** What the store's customers pay for a delivery. */
const deliveryRate = z.object({
  /** "NONE" is no fee, whatever the value says. */
  type: z.string().transform((type) => type.toUpperCase()),
  /** In pounds, or of the goods when the type is a percentage. */
  value: z.number(),
  currency: text,
});
const optionalRate = deliveryRate.optional().catch(undefined);

const merchant = z
  .object({
    id: z.string(),
    name: z.string().catch(''),
    status: text,
    isOpen: flag,
    contactEmail: text,
    phone: text,
    city: text,
    deliveryRate: optionalRate,
    presence: z.object({ deliveryRate: optionalRate }).optional().catch(undefined),
  })
  .transform(({ presence, ...store }) => ({ ...store, deliveryRate: store.deliveryRate ?? presence?.deliveryRate }));
export type TenantMerchant = z.infer<typeof merchant>;

export const merchantsSchema = z.object({ merchants: z.array(merchant) });

const driver = z.object({
  id: z.string(),
  name: z.string().catch(''),
  email: text,
  phone: text,
  /** "STORE_OWNED" for the drivers of a single store. */
  relationshipType: text,
  isOnline: flag,
  isActive: flag,
  availabilityState: text,
  vehicleType: text,
});
export type TenantDriver = z.infer<typeof driver>;

export const driversSchema = z.object({ drivers: z.array(driver) });
