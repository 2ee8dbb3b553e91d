import { z } from 'zod';
import { optionalNumber } from '@/core/coercion';
import { everyText, figure, flag, optionalFlag, optionalText, texts } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { majorUnits, minorUnits, money } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

const optionalFigure = z.unknown().optional().transform(optionalNumber);

/** The delivery fee of a store. */
const deliveryRate = z.object({
  /** With "NONE" there is no fee, whatever `value` contains. */
  type: z.string().transform((type) => type.toUpperCase()),
  /** In major units (pounds), or a percentage. */
  value: majorUnits,
  currency: optionalText,
});
export const optionalRate = deliveryRate.optional().catch(undefined);

const merchant = z
  .object({
    id: z.string(),
    name: z.string().catch(''),
    status: optionalText,
    isOpen: optionalFlag,
    contactEmail: optionalText,
    phone: optionalText,
    city: optionalText,
    /** The store's revenue share as a text of the server. */
    revenueShareSummary: optionalText,
    storeCategoryId: optionalText,
    storeCategoryLabel: optionalText,
    deliveryRate: optionalRate,
    presence: z.object({ deliveryRate: optionalRate }).optional().catch(undefined),
  })
  .transform(({ presence, ...store }) => ({ ...store, deliveryRate: store.deliveryRate ?? presence?.deliveryRate }));
export type TenantMerchant = z.infer<typeof merchant>;

const place = z.object({ id: z.string(), name: optionalText });
const withName = <Place extends z.infer<typeof place>>(one: Place) => ({ ...one, name: one.name ?? one.id });

/**
 * The cities and zones in which the operator delivers. Each store covers some of them. Read whole or not at all: a store
 * loses the places that are not listed here as soon as its form is saved.
 */
const coverage = z.object({
  cities: z.array(place.extend({ zipCodes: everyText }).transform(withName)),
  zones: z.array(place.extend({ cityId: optionalText, postalCodes: everyText }).transform(withName)),
});

export type TenantCoverage = z.infer<typeof coverage>;

export const tenantMerchantListSchema = z.object({
  merchants: listAnswer(merchant),
  /** Undefined when it is missing or cannot be read. That means unknown coverage, not an empty one. */
  coverage: coverage.optional().catch(undefined),
});

const driver = z.object({
  id: z.string(),
  name: z.string().catch(''),
  email: optionalText,
  phone: optionalText,
  /** "STORE_OWNED" for the drivers of a single store. */
  relationshipType: optionalText,
  isOnline: optionalFlag,
  isActive: optionalFlag,
  availabilityState: optionalText,
  vehicleType: optionalText,
});

export type TenantDriver = z.infer<typeof driver>;

export const driversSchema = z.object({ drivers: listAnswer(driver) });

const text = z.string().catch('');

/** An uploaded document of a driver. `field` says what it shows. */
const driverDocument = z.object({
  field: z.enum(['idDocumentImageRef', 'idCardImageRef', 'drivingLicenseImageRef', 'plateImageRef']),
  /** The signed-in account may not open the document. */
  unavailable: flag,
  id: text,
  fileName: text,
  status: text,
  mimeType: text,
  downloadUrl: text,
});
export type TenantDriverDocument = z.infer<typeof driverDocument>;

export const driverProfileSchema = driver.extend({
  avatarUrl: optionalText,
  addressLine1: optionalText,
  addressLine2: optionalText,
  city: optionalText,
  postalCode: optionalText,
  country: optionalText,
  plateNumber: optionalText,
  documents: z.object({ drivingLicenseNumber: optionalText }).optional().catch(undefined),
  zones: z.object({ cities: texts, zipCodes: texts }).catch({ cities: [], zipCodes: [] }),
  totalDeliveries: optionalFigure,
  rating: optionalFigure,
  createdAt: optionalText,
  documentDetails: listOf(driverDocument),
});
export type DriverProfile = z.infer<typeof driverProfileSchema>;

export const customerSchema = z
  .object({
    id: z.string(),
    name: optionalText,
    email: optionalText,
    phone: optionalText,
    city: optionalText,
    address: optionalText,
    notes: optionalText,
    ordersCount: optionalFigure,
    deliveredOrders: optionalFigure,
    activeOrders: figure,
    spendCents: minorUnits.optional().catch(undefined),
    tenantCurrency: optionalText,
  })
  // Some records contain only one of the two counts, which then stands for both.
  .transform(({ ordersCount, deliveredOrders, spendCents, tenantCurrency = DEFAULT_CURRENCY, ...customer }) => ({
    ...customer,
    spend: money(spendCents, tenantCurrency),
    ordersCount: ordersCount ?? deliveredOrders ?? 0,
    deliveredOrders: deliveredOrders ?? ordersCount ?? 0,
  }));
export type TenantCustomer = z.infer<typeof customerSchema>;

export const customersSchema = z.object({ customers: listAnswer(customerSchema) });

/** The roles that the server allows to create stores. */
export function mayCreateMerchants(user: MobileSession | null): boolean {
  return ['TENANT_ADMIN', 'TENANT_MANAGER'].includes(user?.backendRole.toUpperCase() ?? '');
}
