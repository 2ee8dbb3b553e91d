import type { PostalPlace } from '@/platform/location';
import type { Position } from '@/platform/positionFix';
import type { AddressGeography } from '../addresses';
import { fieldsOfPlace } from './currentLocation';
import type { AddressForm } from './useAddressForm';

/** Texts that say where an address lies. The house number is not among them: people type it at their own door. */
const PLACE_FIELDS = ['street', 'cityName', 'regionName', 'countryCode'] as const;

/**
 * The form with the position of the device, and with what it names there. What the customer has typed stays, and what was
 * found at an earlier place goes.
 */
export function withFound(
  form: AddressForm,
  saved: AddressForm,
  place: PostalPlace | undefined,
  { lat, lng }: Position,
) {
  const typed = { ...form, ...withoutFound(form, saved) };
  const named = Object.entries(place ? fieldsOfPlace(place, typed) : {});
  const found = Object.fromEntries(named.filter(([name]) => !typed[name as keyof AddressForm]));
  const filled: AddressForm = { ...typed, ...found };
  return { ...filled, lat, lng, takenWith: PLACE_FIELDS.filter((name) => filled[name].trim() !== ''), found };
}

const noPosition: Partial<AddressForm> = { lat: null, lng: null, takenWith: undefined };

/** The form once the address turns out to be elsewhere: all that the device has found where the customer is goes. */
export function withoutFound(form: AddressForm, saved: AddressForm): Partial<AddressForm> {
  const { found = {} } = form;
  const names = (Object.keys(found) as (keyof AddressForm)[]).filter((name) => form[name] === found[name]);
  const texts = Object.fromEntries(names.map((name) => [name, saved[name]]));
  // Undefined, so that a saved address gets its own position back.
  return { ...texts, lat: undefined, lng: undefined, takenWith: undefined, found: undefined };
}

/**
 * The position after another text was typed. A saved one belongs to the old address. One taken in this form stays, unless
 * a text is replaced with which it was taken: the customer may have been at work.
 */
function positionAfterTyping({ takenWith }: AddressForm, name: string): Partial<AddressForm> {
  return !takenWith || takenWith.includes(name) ? noPosition : {};
}

/** The form after a text was typed. The house number and district of a found street go with it. */
export function withTyped(form: AddressForm, saved: AddressForm, name: string, text: string): Partial<AddressForm> {
  const isFoundStreet = name === 'street' && form.street !== '' && form.street === form.found?.street;
  return { ...(isFoundStreet ? withoutFound(form, saved) : positionAfterTyping(form, name)), [name]: text };
}

/** The position after a place was chosen. The device may have named the same city before, in either language. */
export function positionAfterChoosing(form: AddressForm, { placeId, names }: AddressGeography): Partial<AddressForm> {
  const isSameCity = form.takenWith && [names?.place?.ar, names?.place?.en].includes(form.cityName);
  return placeId === form.geography?.placeId || isSameCity ? {} : positionAfterTyping(form, 'cityName');
}
