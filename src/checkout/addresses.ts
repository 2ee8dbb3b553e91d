import { z } from 'zod';
import {
  addressGeographySelection,
  addressGeoName,
  addressSnapshotGeographyNames,
} from '@/business/orders/addressNames';
import { asString, optionalString, stringOrNull } from '@/core/coercion';
import { flag, optionalFlag, textId } from '@/core/fields';
import type { Language } from '@/core/market';
import { majorUnits } from '@/core/money';
import { sameText } from '@/core/sameText';
import { localeList } from '@/ui/locale/locale';

// An address must stay usable when the server leaves out a detail of it.
const anything = z.unknown().optional();
const text = anything.transform((value) => asString(value));
const textOrNull = anything.transform(stringOrNull);
const optionalText = anything.transform(optionalString).optional();
/** Undefined where the current address leaves it out, as only the address book holds it. */
const detail = anything.transform((value) => (value == null ? undefined : asString(value))).optional();
const filledId = textId.pipe(z.string().min(1));
/** A latitude or longitude. Databases give decimals as text. */
const degrees = majorUnits;
const position = degrees.nullable().catch(null);

/** Where an address lies: its place in the country's directory and, where an operator delivers, its delivery area. */
const geography = z.object({
  governorateId: filledId,
  placeId: filledId,
  tenantId: optionalText,
  zoneId: optionalText,
  areaId: optionalText,
  streetId: optionalText,
  names: anything.transform((names) => addressSnapshotGeographyNames({ geography: { names } })).optional(),
});
const optionalGeography = geography.optional().catch(undefined);

const locationAddress = z.object({
  street: text,
  houseNumber: text,
  zipCode: text,
  cityName: text,
  regionName: text,
  countryCode: text,
  district: text,
  extraDetails: detail,
  notes: detail,
  geography: optionalGeography,
  // The entry of the address book that the values came from, with its version, its name and its default mark.
  savedAddressId: optionalText,
  addressUpdatedAt: optionalText,
  savedLabel: optionalText,
  savedIsDefault: optionalFlag.optional(),
});

/** The customer's current delivery address. */
export const savedLocationSchema = z
  .object({
    success: optionalFlag,
    /** Whether the address is complete enough for an order. */
    hasValidAddress: optionalFlag,
    address: locationAddress.nullable().catch(null),
    coordinates: z.object({ lat: degrees, lng: degrees }).nullable().catch(null),
    savedAddressId: textOrNull,
    addressUpdatedAt: textOrNull,
    /** The whole address in one line, for reading. */
    deliveryAddress: text,
  })
  .transform((location) => ({ ...location, deliveryAddress: location.deliveryAddress || lineOf(location.address) }));

function lineOf(address: CustomerLocationAddress | null): string {
  return [address?.street, address?.houseNumber, address?.cityName].filter(Boolean).join(' ');
}

/** An entry of the address book. */
const savedAddress = z.object({
  id: text,
  updatedAt: text,
  label: text,
  isDefault: flag,
  street: text,
  houseNumber: text,
  postalCode: text,
  city: text,
  region: text,
  countryCode: text,
  addressLine2: text,
  deliveryInstructions: text,
  latitude: position,
  longitude: position,
  geography: optionalGeography,
  verificationStatus: text,
});
export const addressBookSchema = z.object({ addresses: z.array(savedAddress) });

export type AddressGeography = z.infer<typeof geography>;
/** An address as the form holds it and as the current location carries it. */
export type CustomerLocationAddress = z.infer<typeof locationAddress>;
export type CustomerSavedLocation = z.infer<typeof savedLocationSchema>;
export type CustomerSavedAddress = z.infer<typeof savedAddress>;

/** What the address form hands over to be saved. */
export type CustomerLocationInput = CustomerLocationAddress &
  SaveProgress & {
    /** The position. Null for an address without one, undefined where the current address leaves it out. */
    lat?: number | null;
    lng?: number | null;
    source?: 'gps-assisted' | 'manual';
  };

/** Progress of a save that failed half way. */
export type SaveProgress = {
  /** The entry that was written, and its version. */
  savedAddressId?: string;
  addressUpdatedAt?: string;
  /** Body of a write whose answer was lost, so that it may have arrived. */
  unanswered?: AddressBookBody;
};

export type AddressBookBody = ReturnType<typeof addressBookBody>;

export function savedAddressForm(entry: CustomerSavedAddress): Omit<CustomerLocationInput, 'source'> {
  return {
    ...positionOf(entry),
    savedAddressId: entry.id,
    addressUpdatedAt: entry.updatedAt,
    savedLabel: entry.label,
    savedIsDefault: entry.isDefault,
    street: entry.street,
    houseNumber: entry.houseNumber,
    zipCode: entry.postalCode,
    cityName: entry.city,
    regionName: entry.region,
    countryCode: entry.countryCode,
    district: '',
    extraDetails: entry.addressLine2,
    notes: entry.deliveryInstructions,
    geography: entry.geography,
  };
}

function positionOf({ latitude: lat, longitude: lng }: CustomerSavedAddress) {
  return lat === null || lng === null ? { lat: null, lng: null } : { lat, lng };
}

/** The current address right after it was saved or chosen, shown until the server's version has been read. */
export function savedLocationOf(form: CustomerLocationInput, language: Language): CustomerSavedLocation {
  const { lat, lng, source: _, unanswered: __, ...address } = form;
  const door = `${form.street} ${form.houseNumber}`.trim();
  return {
    success: true,
    hasValidAddress: true,
    address,
    coordinates: lat == null || lng == null ? null : { lat, lng },
    savedAddressId: address.savedAddressId ?? null,
    // Empty where the server has not told the version that it has saved.
    addressUpdatedAt: address.addressUpdatedAt ?? '',
    deliveryAddress: localeList(
      [door, addressGeoName(form.geography?.names?.area, language) || form.cityName],
      language,
    ),
  };
}

/** The address in one line, with the details that tell its door from others in the street. */
export function addressWithDetails(line: string, details: string, language: Language): string {
  const hasDetails = [', ', '، '].some((comma) => line.endsWith(comma + details));
  return line === '' || hasDetails ? line : localeList([line, details], language);
}

type Directions = Pick<CustomerLocationAddress, 'extraDetails' | 'notes'>;

/** Whether an address tells the details of its door and what the customer wrote for the driver. Both may be empty. */
export const hasDirections = ({ extraDetails, notes }: Directions): boolean =>
  extraDetails !== undefined && notes !== undefined;

/** The address with the directions that it lacks. */
export function withDirections<Address extends Directions>(
  address: Address,
  known: Directions | null | undefined,
): Address {
  const { extraDetails = known?.extraDetails, notes = known?.notes } = address;
  return { ...address, extraDetails, notes };
}

export function isMissingSavedDetails(form: CustomerLocationInput): boolean {
  const { savedLabel, savedIsDefault, geography, extraDetails, notes, lat } = form;
  return !savedLabel || !geography || [savedIsDefault, extraDetails, notes, lat].includes(undefined);
}

/**
 * The current address may come without details that only the address book holds: its name, its default mark, its place
 * and position, and what the driver has to know. They are taken from the entry, because saving without them would delete
 * them.
 */
export function withSavedDetails<Form extends Omit<CustomerLocationInput, 'source'>>(
  form: Form,
  entry: CustomerSavedAddress | undefined,
): Form {
  if (!entry) return form;
  const saved = savedAddressForm(entry);
  return {
    ...withDirections(form, saved),
    // A corrected delivery area alone does not move the house.
    ...(form.lat === undefined && isSameHouse(form, saved) && positionOf(entry)),
    savedLabel: form.savedLabel || entry.label,
    savedIsDefault: form.savedIsDefault ?? entry.isDefault,
    // Without an id, the delivery area would be deleted, also if its name is there.
    geography: (!hasAreaId(form.geography) && isSamePlace(form, saved) && entry.geography) || form.geography,
  };
}

const hasAreaId = (geography: AddressGeography | undefined) => Boolean(geography?.areaId || geography?.zoneId);

export const hasDeliveryArea = (geography: AddressGeography | undefined): boolean =>
  Boolean(geography?.names?.area) || hasAreaId(geography);

type Place = Pick<CustomerLocationAddress, 'cityName' | 'regionName' | 'geography'>;
type Door = Place & Pick<CustomerLocationAddress, 'street' | 'houseNumber'>;

/**
 * Whether both addresses may have the same position. Streets of two quarters share their names, so the delivery area
 * belongs to the door, unless one of the two is unknown.
 */
export function isSameDoor(one: Door, other: Door): boolean {
  return (
    isSameHouse(one, other) &&
    mayBeSame(one.geography?.zoneId, other.geography?.zoneId) &&
    mayBeSame(one.geography?.areaId, other.geography?.areaId)
  );
}

function isSameHouse(one: Door, other: Door): boolean {
  return isSamePlace(one, other) && sameText([one.street, one.houseNumber], [other.street, other.houseNumber]);
}

/** Whether both are in one city or village. Villages share their names, and one city is spelled in several ways. */
function isSamePlace(one: Place, other: Place): boolean {
  const [id, otherId] = [one.geography?.placeId, other.geography?.placeId];
  if (id && otherId) return id === otherId;
  return sameText(one.cityName, other.cityName) && mayBeSame(one.regionName, other.regionName);
}

/** Whether two ids may mean the same record. One of them is often left out. */
export function mayBeSame(one: string | null | undefined, other: string | null | undefined): boolean {
  return !one || !other || one === other;
}

export function addressBookBody(form: CustomerLocationInput) {
  return {
    label: form.savedLabel || 'HOME',
    street: form.street,
    houseNumber: form.houseNumber,
    addressLine2: form.extraDetails ?? '',
    deliveryInstructions: form.notes ?? '',
    postalCode: form.zipCode,
    city: form.cityName,
    region: form.regionName,
    countryCode: form.countryCode,
    latitude: form.lat ?? null,
    longitude: form.lng ?? null,
    isDefault: form.savedIsDefault ?? false,
    geography: addressGeographySelection(form.geography),
  };
}

/** The current address as requests carry it when it is no entry of the address book. */
export function customerCheckoutLocationPayload(location: CustomerSavedLocation | null | undefined) {
  if (!location?.hasValidAddress || !location.address) return null;
  const { savedAddressId, addressUpdatedAt, savedLabel, savedIsDefault, geography, ...address } = location.address;
  return {
    ...(location.coordinates && { coordinates: location.coordinates }),
    addressObject: { ...address, geography: addressGeographySelection(geography) },
  };
}

/** The current address as the confirmation of an order carries it. */
export function customerCheckoutDeliveryAddressPayload(location: CustomerSavedLocation | null | undefined) {
  if (!location?.hasValidAddress || !location.address) return null;
  const { address, coordinates } = location;
  return {
    ...(coordinates && { coordinates }),
    street: address.street,
    houseNumber: address.houseNumber,
    addressLine2: address.extraDetails,
    cityName: address.cityName,
    regionName: address.regionName,
    postalCode: address.zipCode,
    countryCode: address.countryCode,
    notes: address.notes,
  };
}
