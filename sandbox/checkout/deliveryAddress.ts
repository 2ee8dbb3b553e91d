import { z } from 'zod';
import type { Address } from './addresses.ts';

const text = z.string().default('');
const coordinates = z.strictObject({ lat: z.number(), lng: z.number() }).optional();

/** The delivery address in a confirmation. */
export const deliveryAddress = z.strictObject({
  coordinates,
  street: z.string().trim().min(1),
  houseNumber: text,
  addressLine2: text,
  cityName: z.string().trim().min(1),
  regionName: text,
  postalCode: text,
  countryCode: text,
  notes: text,
});

/** The delivery address in a quote request, where it is no entry of the address book. */
export const location = z
  .looseObject({
    coordinates,
    addressObject: z.looseObject({
      street: text,
      houseNumber: text,
      extraDetails: text,
      cityName: text,
      regionName: text,
      zipCode: text,
      countryCode: text,
      notes: text,
    }),
  })
  .transform(({ coordinates: point, addressObject: { extraDetails, zipCode, ...address } }) => ({
    ...address,
    coordinates: point,
    addressLine2: extraDetails,
    postalCode: zipCode,
  }));

/**
 * The delivery address of an order. The request counts, because the entry may have changed since the customer looked at
 * it.
 */
export function addressNamed(named: z.infer<typeof deliveryAddress>, customerId: string, entry?: Address): Address {
  return {
    id: entry?.id ?? '',
    customerId,
    updatedAt: entry?.updatedAt ?? '',
    label: entry?.label ?? 'HOME',
    isDefault: entry?.isDefault ?? false,
    street: named.street,
    houseNumber: named.houseNumber,
    addressLine2: named.addressLine2,
    deliveryInstructions: named.notes,
    postalCode: named.postalCode,
    city: named.cityName,
    region: named.regionName,
    countryCode: named.countryCode,
    latitude: named.coordinates?.lat ?? null,
    longitude: named.coordinates?.lng ?? null,
    geography: entry?.geography ?? null,
    verificationStatus: entry?.verificationStatus ?? 'UNVERIFIED',
  };
}

/** Text that is the same for two equal addresses. */
export function addressText(address: Address): string {
  const { street, houseNumber, addressLine2, city, region, postalCode, countryCode, latitude, longitude } = address;
  return [street, houseNumber, addressLine2, city, region, postalCode, countryCode, latitude, longitude].join('|');
}
