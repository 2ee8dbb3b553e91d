import { z } from 'zod';
import type { DeliverySettlement } from '@/business/orders/orderPayment';
import { currencyCode, minorAmount, optionalText, textOrEmpty as text } from '@/core/fields';
import type { Language } from '@/core/market';
import { money } from '@/core/money';
import { finds } from '@/ui/input/finds';

/** Who receives the delivery fee: the driver through the platform, or the store, which then pays the driver itself. */
export type SettlementMode = DeliverySettlement['mode'];

const settlementMode = z.enum(['DIRECT_TO_DRIVER', 'MERCHANT_MANAGED']);
/** The settlement mode of a store or a delivery. Without one that the app knows, the driver receives the fee. */
export const storeSettlementMode = settlementMode.catch('DIRECT_TO_DRIVER');

const earning = z
  .object({ currencyCode, amountMinor: z.union([z.int().nonnegative(), minorAmount]).transform(BigInt) })
  .transform(({ currencyCode: currency, amountMinor }) => money(amountMinor, currency));

/** A driver's membership with one store, from the invitation on. */
export const storeDriverSchema = z.object({
  id: z.string(),
  name: text,
  email: text,
  phone: text,
  /** "ACTIVE", "ONBOARDING", "INVITED", "REVOKED", "EXPIRED" or "DECLINED". */
  status: z.string(),
  /** Id of the driver's account; undefined until one is linked. */
  driverUserId: optionalText,
  /** Undefined where the mode of the store applies. */
  driverDeliverySettlementMode: settlementMode.optional().catch(undefined),
  preferredLanguage: z.enum(['ar', 'en']).optional().catch(undefined),
  acceptedAt: optionalText,
  /** Undefined when any of the figures is invalid, as the others cannot be trusted then either. */
  statistics: z
    .object({
      completedDeliveries: z.int().nonnegative(),
      // Some servers write null for an empty list. A missing one says nothing.
      directEarnings: z
        .array(earning)
        .nullable()
        .transform((earnings) => earnings ?? []),
      lastDeliveredAt: optionalText,
    })
    .optional()
    .catch(undefined),
});
export type StoreDriver = z.infer<typeof storeDriverSchema>;

/**
 * What the driver has earned from this store through the platform. Undefined when the store pays the driver itself, or
 * when the figures are unknown.
 */
export function directEarningsOf({ statistics }: StoreDriver, mode: SettlementMode) {
  return mode === 'DIRECT_TO_DRIVER' ? statistics?.directEarnings : undefined;
}

/** Statuses in the order of the list. Unknown ones come last. */
const ranks = ['ACTIVE', 'ONBOARDING', 'INVITED', 'REVOKED'];
const rankOf = ({ status }: StoreDriver) => (ranks.includes(status) ? ranks.indexOf(status) : ranks.length);

export type StoreDriverFilter = { search: string; status: string };

/** The drivers that match the filter, sorted by status and name. */
export function orderedStoreDrivers(
  drivers: StoreDriver[],
  filter: StoreDriverFilter,
  language: Language,
): StoreDriver[] {
  return drivers
    .filter(({ status }) => filter.status === 'all' || status === filter.status)
    .filter(({ name, email, phone }) => finds(filter.search, [name, email], phone))
    .sort(
      (one, other) =>
        rankOf(one) - rankOf(other) || one.name.localeCompare(other.name, language) || one.id.localeCompare(other.id),
    );
}
