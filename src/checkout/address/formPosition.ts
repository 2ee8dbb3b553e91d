import type { Position } from '@/platform/positionFix';
import type { AddressGeography } from '../addresses';
import type { AddressForm } from './useAddressForm';

/** Texts that say where an address lies. The house number is not among them: people type it at their own door. */
const PLACE_FIELDS = ['street', 'cityName', 'regionName', 'countryCode'] as const;

/** The position just taken on the device, with the names of the texts to which it belongs. */
export function takenFor(form: AddressForm, { lat, lng }: Position): Partial<AddressForm> {
  return { lat, lng, takenWith: PLACE_FIELDS.filter((name) => form[name].trim() !== '') };
}

const noPosition: Partial<AddressForm> = { lat: null, lng: null, takenWith: undefined };

/**
 * The form once the customer has said that the address is elsewhere: what an earlier press has `found` where she is goes,
 * too.
 */
export function withoutTaken(form: AddressForm, saved: AddressForm, found: Partial<AddressForm>): Partial<AddressForm> {
  const names = (Object.keys(found) as (keyof AddressForm)[]).filter((name) => form[name] === found[name]);
  return { ...Object.fromEntries(names.map((name) => [name, saved[name]])), ...noPosition };
}

/**
 * The position after another text was typed. A saved one belongs to the old address. One taken in this form stays, unless
 * a text is replaced with which it was taken: the customer may have been at work.
 */
export function positionAfterTyping({ takenWith }: AddressForm, name: string): Partial<AddressForm> {
  return !takenWith || takenWith.includes(name) ? noPosition : {};
}

/** The position after a place was chosen. The device may have named the same city before, in either language. */
export function positionAfterChoosing(form: AddressForm, { placeId, names }: AddressGeography): Partial<AddressForm> {
  const isSameCity = form.takenWith && [names?.place?.ar, names?.place?.en].includes(form.cityName);
  return placeId === form.geography?.placeId || isSameCity ? {} : positionAfterTyping(form, 'cityName');
}
