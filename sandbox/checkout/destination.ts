import { z } from 'zod';
import type { Address } from './addresses.ts';

const text = z.string().default('');
const coordinates = z.strictObject({ lat: z.number(), lng: z.number() }).optional();

/** The door that an order goes to, as its confirmation names it. */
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

/** The same as a quote names it when it stands in no address book. */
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

/** An entry of the address book may have changed since the customer looked at it. What the request names counts. */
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

/** Two addresses with the same text are the same door. */
export function doorText(address: Address): string {
  const { street, houseNumber, addressLine2, city, region, postalCode, countryCode, latitude, longitude } = address;
  return [street, houseNumber, addressLine2, city, region, postalCode, countryCode, latitude, longitude].join('|');
}
