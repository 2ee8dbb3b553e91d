import { deviceLocation, type PostalPlace } from '@/platform/location';
import type { Position } from '@/platform/positionFix';
import { readDigitCode } from '@/ui/input/digits';
import type { CustomerLocationAddress } from '../addresses';

const TIMEOUT_MS = 15_000;

/**
 * Position of the device. Asks for permission and location services where needed. The message of an error names what is
 * missing, such as `LOCATION_PERMISSION_DENIED`.
 */
export async function readCustomerCurrentLocation(): Promise<Position> {
  const given = await deviceLocation.permission();
  const { granted } = given.granted || !given.canAskAgain ? given : await deviceLocation.requestPermission();
  if (!granted) throw new Error('LOCATION_PERMISSION_DENIED');

  if (!(await deviceLocation.isSwitchedOn())) {
    await deviceLocation.requestSwitchOn().catch(() => undefined);
    if (!(await deviceLocation.isSwitchedOn())) throw new Error('LOCATION_SERVICES_DISABLED');
  }
  const { lat, lng } = await soonEnough(deviceLocation.position());
  return { lat, lng };
}

/** The address at a position, if the device knows one. */
export async function readPostalPlace(position: Position): Promise<PostalPlace | undefined> {
  const places = await soonEnough(deviceLocation.postalPlaces(position)).catch(() => []);
  return places[0];
}

function soonEnough<Result>(reading: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('LOCATION_TIMEOUT')), TIMEOUT_MS);
  });
  return Promise.race([reading, tooLate]).finally(() => clearTimeout(timer));
}

/** Address fields that a place fills. A city chosen from the place directory keeps the names that it has there. */
export function fieldsOfPlace(place: PostalPlace, form: CustomerLocationAddress): Partial<CustomerLocationAddress> {
  const found = {
    street: place.street,
    // The name of a place may also be its street, or a map's code.
    houseNumber: place.streetNumber || readDigitCode(place.name ?? ''),
    zipCode: place.postalCode,
    countryCode: place.isoCountryCode?.toUpperCase(),
    district: place.district,
    ...(!form.geography && { cityName: place.city || place.subregion, regionName: place.region }),
  };
  return Object.fromEntries(Object.entries(found).filter(([, value]) => value));
}

export function isWholeAddress({ street, city, subregion, isoCountryCode }: PostalPlace): boolean {
  return Boolean(street && (city || subregion) && isoCountryCode);
}
