import type { PostalPlace } from '@/platform/location';
import type { Position } from '@/platform/positionFix';
import type { AddressGeography } from '../addresses';
import { fieldsOfPlace } from './currentLocation';
import type { AddressForm } from './useAddressForm';

/** What belongs to a street, and not to the one that is typed in its place. */
const AT_STREET = ['houseNumber', 'zipCode', 'district'] as const;

/**
 * The form with the position of the device, and with what it names there. What the customer has typed stays, and what was
 * found at an earlier place goes.
 */
export function withFound(
  form: AddressForm,
  saved: AddressForm,
  place: PostalPlace | undefined,
  { lat, lng }: Position,
): AddressForm {
  const typed = { ...form, ...withoutFound(form, saved) };
  const named = Object.entries(place ? fieldsOfPlace(place, typed) : {});
  const found = Object.fromEntries(named.filter(([name]) => !typed[name as keyof AddressForm]));
  const filled: AddressForm = { ...typed, ...found };
  const { street, cityName, regionName, countryCode } = filled;
  return { ...filled, lat, lng, takenWith: { street, cityName, regionName, countryCode }, found };
}

const noPosition = { lat: null, lng: null };

/** The form once the address turns out to be elsewhere: all that the device has found where the customer is goes. */
export function withoutFound(form: AddressForm, saved: AddressForm): Partial<AddressForm> {
  const texts = foundTexts(form, saved, Object.keys(form.found ?? {}) as (keyof AddressForm)[]);
  // Undefined, so that a saved address gets its own position back.
  return { ...texts, lat: undefined, lng: undefined, takenWith: undefined, found: undefined };
}

/** What stood in the fields of these names before the device filled them. */
function foundTexts({ found = {}, ...form }: AddressForm, saved: AddressForm, names: readonly (keyof AddressForm)[]) {
  const untouched = names.filter((name) => name in found && form[name as keyof typeof form] === found[name]);
  return Object.fromEntries(untouched.map((name) => [name, saved[name]]));
}

/**
 * The form after a text was typed. A saved position belongs to the old address. One taken in this form stays while people
 * add to the texts with which it was taken, such as a landmark to the street. If they replace one, the address may be
 * elsewhere: the customer may have been at work.
 */
export function withTyped(form: AddressForm, saved: AddressForm, name: string, text: string): Partial<AddressForm> {
  const isSamePlace = form.takenWith && text.includes(form.takenWith[name] ?? '');
  const isStreetLeft = isSamePlace === false && name === 'street';
  return {
    ...(!isSamePlace && noPosition),
    ...(isStreetLeft && { ...foundTexts(form, saved, AT_STREET), found: {} }),
    [name]: text,
  };
}

/** The position after a place was chosen. The device may have named the same city before, in either language. */
export function positionAfterChoosing(
  { takenWith, geography }: AddressForm,
  { placeId, names }: AddressGeography,
): Partial<AddressForm> {
  const isSameCity = takenWith && ['', names?.place?.ar, names?.place?.en].includes(takenWith.cityName);
  return placeId === geography?.placeId || isSameCity ? {} : noPosition;
}
