import { z } from 'zod';
import { readPart } from '@/core/answers';
import { optionalNumber } from '@/core/coercion';
import { everyText, figure, flag, optionalFlag, optionalText, textOrEmpty as text, textId, texts } from '@/core/fields';
import { listOf, optionalList } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { majorUnits, readRoundedMinor } from '@/core/money';
import type { MobileSession } from '@/core/session/record';
import { inOwnDirection } from '@/ui/locale/locale';

const optionalFigure = z.unknown().optional().transform(optionalNumber);

/** The delivery fee of a store. */
const deliveryRate = z.object({
  /** With "NONE" there is no fee, whatever `value` contains. A fee of which nothing is said is an amount. */
  type: optionalText.transform((type) => type?.toUpperCase() ?? 'FIXED'),
  /** In major units (pounds), or a percentage. */
  value: majorUnits,
  currency: optionalText,
});
/** Nothing is charged with "NONE", so its value may be missing. */
const noRate = deliveryRate.extend({
  type: z.string().toUpperCase().pipe(z.literal('NONE')),
  value: z
    .unknown()
    .optional()
    .transform(() => 0),
});
export const optionalRate = deliveryRate.or(noRate).optional().catch(undefined);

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

/** A city or a zone. */
export const place = z.object({ id: textId, name: optionalText });
const withName = <Place extends z.infer<typeof place>>(one: Place) => ({ ...one, name: one.name ?? one.id });

/** The cities and zones in which the operator delivers. Each store covers some of them. */
const coverage = z.object({
  cities: z.array(place.extend({ zipCodes: everyText }).transform(withName)),
  zones: z.array(place.extend({ cityId: optionalText, postalCodes: everyText }).transform(withName)),
});
export type TenantCoverage = z.infer<typeof coverage>;

/** The places that can be read among others that cannot. It fails if there are none. */
const readableCoverage = z
  .object({
    cities: listOf(place.extend({ zipCodes: texts }).transform(withName)),
    zones: listOf(place.extend({ cityId: optionalText, postalCodes: texts }).transform(withName)),
  })
  .transform(({ cities, zones }) => {
    // The zones of a city can be chosen only with the city, so one that cannot be read is shown by its id.
    const ids = new Set(zones.flatMap(({ cityId }) => cityId ?? []));
    for (const { id } of cities) ids.delete(id);
    return { cities: [...cities, ...Array.from(ids, (id) => ({ id, name: id, zipCodes: [] }))], zones };
  })
  .refine(({ cities, zones }) => cities.length + zones.length > 0);

export const tenantMerchantListSchema = z
  .object({ merchants: optionalList(merchant), coverage: z.unknown().optional() })
  .transform(({ merchants, coverage: places }) => ({
    merchants,
    /**
     * Undefined unless all of it can be read: an existing store loses the places that are not listed here as soon as
     * its form is saved.
     */
    coverage: readPart('coverage', coverage, places),
    /** What a new store can choose from, as it has no places to lose. */
    readableCoverage: readableCoverage.safeParse(places).data,
  }));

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

export const driversSchema = z.object({ drivers: optionalList(driver) });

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
    spendCents: z.unknown().optional(),
    tenantCurrency: optionalText,
  })
  // Some records contain only one of the two counts, which then stands for both.
  .transform(({ ordersCount, deliveredOrders, spendCents, tenantCurrency = DEFAULT_CURRENCY, ...customer }) => ({
    ...customer,
    spend: readRoundedMinor(spendCents, tenantCurrency),
    ordersCount: ordersCount ?? deliveredOrders ?? 0,
    deliveredOrders: deliveredOrders ?? ordersCount ?? 0,
  }));
export type TenantCustomer = z.infer<typeof customerSchema>;

/** The server leaves the list out while nobody has ordered. */
export const customersSchema = z.object({ customers: optionalList(customerSchema) });

/** The roles that the server allows to create stores. */
export function mayCreateMerchants(user: MobileSession | null): boolean {
  return ['TENANT_ADMIN', 'TENANT_MANAGER'].includes(user?.backendRole.toUpperCase() ?? '');
}

type Named = { id: string; name?: string | undefined; phone?: string | undefined; email?: string | undefined };

/**
 * Names by id. One that occurs twice gets the phone number, and where that is the same or missing, the e-mail address or
 * the id, too: no money, and no order, may go to the wrong one.
 */
export function tellApart(all: Named[]): Map<string, string> {
  const sameName = new Map<string | undefined, Named[]>();
  for (const one of all) sameName.set(one.name, [...(sameName.get(one.name) ?? []), one]);
  return new Map(
    all.map((one) => {
      const others = (sameName.get(one.name) ?? []).filter(({ id }) => id !== one.id);
      const parts = [one.name ?? ''];
      let isAlone = !one.name || others.length === 0;
      for (const detail of ['phone', 'email', 'id'] as const) {
        const text = one[detail];
        if (isAlone || !text) continue;
        parts.push(inOwnDirection(text));
        isAlone = others.every((other) => other[detail] !== text);
      }
      return [one.id, parts.join(' · ')];
    }),
  );
}
