import type { GeographyNames } from '../../src/business/orders/addressNames.ts';
import { cityQuarters, DAMASCUS, type Point, type QuarterId, quarters } from '../accounts/places.ts';
import { TENANT } from '../accounts/tenant.ts';
import { DAY, timeText } from '../server/clock.ts';

export type Geography = {
  governorateId: string;
  placeId: string;
  tenantId?: string;
  areaId?: string;
  zoneId?: string;
  streetId?: string;
  names?: GeographyNames;
};

/** An entry of a customer's address book. */
export type Address = {
  id: string;
  customerId: string;
  updatedAt: string;
  label: string;
  isDefault: boolean;
  street: string;
  houseNumber: string;
  addressLine2: string;
  deliveryInstructions: string;
  postalCode: string;
  city: string;
  region: string;
  countryCode: string;
  latitude: number | null;
  longitude: number | null;
  geography: Geography | null;
  verificationStatus: 'VERIFIED' | 'UNVERIFIED';
};

export function createAddresses(now: number): Address[] {
  return [
    address('layla-home', 'customer-layla', 'HOME', 'mezzeh', '14', now),
    address('layla-work', 'customer-layla', 'WORK', 'shaalan', '3', now),
    address('adam-home', 'customer-adam', 'HOME', 'malki', '27', now),
  ];
}

export function address(
  id: string,
  customerId: string,
  label: string,
  quarterId: QuarterId,
  house: string,
  now: number,
): Address {
  const quarter = quarters[quarterId];
  const [street] = quarter.streets;
  return {
    id,
    customerId,
    updatedAt: timeText(now - 20 * DAY),
    label,
    isDefault: label === 'HOME',
    street: street.ar,
    houseNumber: house,
    addressLine2: 'الطابق الثالث',
    deliveryInstructions: '',
    postalCode: '',
    city: DAMASCUS.name.ar,
    region: DAMASCUS.name.ar,
    countryCode: 'SY',
    // Some streets from the middle of the quarter, where its stores stand. In Mezzeh, the highway leads there.
    latitude: quarter.lat + 0.0028,
    longitude: quarter.lng + 0.0051,
    geography: {
      governorateId: DAMASCUS.governorateId,
      placeId: DAMASCUS.placeId,
      tenantId: TENANT.id,
      zoneId: `zone-${quarter.id}`,
      areaId: `area-${quarter.id}`,
      names: { governorate: DAMASCUS.name, place: DAMASCUS.name, area: quarter.name, street },
    },
    verificationStatus: 'VERIFIED',
  };
}

/** The position of an address, or the middle of its area if it has none. */
export function pointOf(entry: Pick<Address, 'latitude' | 'longitude' | 'geography'> | undefined): Point | null {
  if (!entry) return null;
  const { latitude, longitude, geography } = entry;
  if (latitude !== null && longitude !== null) return { lat: latitude, lng: longitude };
  const quarter = cityQuarters.find(({ id }) => `area-${id}` === geography?.areaId);
  return quarter ? { lat: quarter.lat, lng: quarter.lng } : null;
}

/** The middle of each town in which an operator's new quarter counts as near enough to its stores. */
const towns = new Map<string | undefined, Point>([
  [DAMASCUS.placeId, quarters.shaalan],
  ['place-sahnaya', quarters.sahnaya],
]);

/**
 * The point from which the way to stores is measured. For an address in a new quarter it is the middle of the town,
 * which is near enough for a price, and too far away to send a driver there.
 */
export function pointForStores(address: Address | undefined): Point | null {
  const { areaId, placeId } = address?.geography ?? {};
  return pointOf(address) ?? (areaId ? towns.get(placeId) : null) ?? null;
}
