import type { PostalPlace } from '@/platform/location';
import { readDigitCode } from '@/ui/input/digits';
import type { AddressGeography } from '../addresses';
import type { AddressForm } from './useAddressForm';

/**
 * Address fields that a place fills, but for those that were typed since `before`. A city chosen from the place directory
 * keeps the names that it has there.
 */
export function fieldsOfPlace(place: PostalPlace, form: AddressForm, before: AddressForm): Partial<AddressForm> {
  const found = {
    street: place.street,
    // The name of a place may also be its street, or a map's code.
    houseNumber: place.streetNumber || readDigitCode(place.name ?? ''),
    zipCode: place.postalCode,
    countryCode: place.isoCountryCode?.toUpperCase(),
    district: place.district,
    ...(!form.geography && { cityName: place.city || place.subregion, regionName: place.region }),
  };
  const names = (Object.keys(found) as (keyof typeof found)[]).filter(
    (name) => found[name] && (form[name] === '' || form[name] === before[name]),
  );
  return Object.fromEntries(names.map((name) => [name, found[name]]));
}

export function isWholeAddress({ street, city, subregion, isoCountryCode }: PostalPlace): boolean {
  return Boolean(street && (city || subregion) && isoCountryCode);
}

export const noPosition: Partial<AddressForm> = { lat: null, lng: null, taken: undefined };

/**
 * The position after another text was typed. A saved one belongs to the old address, and one at a street that the device
 * has named belongs to that street. One where the customer says that she is stays.
 */
export function positionAfterTyping({ taken }: AddressForm, name: string): Partial<AddressForm> {
  const isKept = taken === 'here' || (taken === 'atStreet' && name !== 'street');
  return isKept ? {} : noPosition;
}

/** The position after a place was chosen. The first one only says in which city the address is. */
export function positionAfterChoosing({ geography }: AddressForm, { placeId }: AddressGeography): Partial<AddressForm> {
  return !geography || geography.placeId === placeId ? {} : noPosition;
}
