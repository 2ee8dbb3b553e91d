/*
 * Defines a customer's sign-up form and turns it into the request, the smaller body of the
 * delivery check and the schema for the server's receipt. customerRequest runs first; doorOf then
 * picks the address out of its result, and the schema compares the receipt with the request's
 * email. The list of address fields comes from the empty address, so the form and the code that
 * fills it in share one set of keys.
 */
import { z } from 'zod';
import type { Language } from '@/core/market';
import type { PositionFix } from '@/platform/positionFix';
import type { RegistrationOption } from '../lists';

/** A customer's first delivery address, as it is typed. */
export type CustomerAddress = {
  countryId: string;
  regionName: string;
  cityName: string;
  district: string;
  street: string;
  houseNumber: string;
  /**
   * The sign-up page has no input for this one. It is filled from the place found at a position
   * and otherwise stays empty.
   */
  zipCode: string;
  extraDetails: string;
};

export type CustomerRegistrationForm = CustomerAddress & { name: string; email: string; phone: string };

const emptyAddress: CustomerAddress = {
  countryId: '',
  regionName: '',
  cityName: '',
  district: '',
  street: '',
  houseNumber: '',
  zipCode: '',
  extraDetails: '',
};
/**
 * useFoundAddress goes through this list to tell typed fields from found ones. The type of
 * emptyAddress demands every key, so a field added to CustomerAddress reaches the list as well.
 */
export const addressFields = Object.keys(emptyAddress) as (keyof CustomerAddress)[];

export const emptyCustomerForm: CustomerRegistrationForm = { name: '', email: '', phone: '', ...emptyAddress };

export type CapturedPosition = Pick<PositionFix, 'lat' | 'lng' | 'accuracy' | 'timestamp'>;

type Given = {
  form: CustomerRegistrationForm;
  password: string;
  country: RegistrationOption;
  position: CapturedPosition | undefined;
  /** Something of the address was typed, and not only found at the position. */
  isAddressTyped: boolean;
  locale: Language;
  clientRequestId: string;
};

export type CustomerRegistrationRequest = ReturnType<typeof customerRequest>;

export function customerRequest({ form, password, country, position, isAddressTyped, locale, clientRequestId }: Given) {
  // Trims each form value, so " Homs " is sent as "Homs". Each value has to be a string: a number
  // or undefined in the form would throw here.
  const trimmed = Object.fromEntries(
    Object.entries(form).map(([name, text]) => [name, text.trim()]),
  ) as CustomerRegistrationForm;
  // A code of "sy" is sent as "SY". The source is "gps" for a position with an untouched address,
  // "gps_edited" once something of the address was typed, and "manual" without a position, in
  // which case the coordinates, accuracy and timestamp are undefined.
  return {
    ...trimmed,
    password,
    confirmPassword: password,
    countryCode: country.code.slice(0, 2).toUpperCase(),
    countryName: country.label,
    lat: position?.lat,
    lng: position?.lng,
    locationAccuracy: position?.accuracy ?? undefined,
    locationTimestamp: position && new Date(position.timestamp).toISOString(),
    locationSource: position ? (isAddressTyped ? 'gps_edited' : 'gps') : 'manual',
    privacyVersion: '1.0',
    termsVersion: '1.0',
    legalAcceptedAt: new Date().toISOString(),
    locale,
    clientRequestId,
  };
}

/** Only the address, which is all that the check of the delivery area needs. Name and password stay out of it. */
export function doorOf(request: CustomerRegistrationRequest) {
  const { countryCode, countryName, regionName, cityName, district, street, houseNumber, zipCode } = request;
  // Without a position lat and lng are undefined, and the check has just the typed address to go
  // by.
  const { extraDetails, lat, lng, locale } = request;
  const address = { countryCode, countryName, regionName, cityName, district, street, houseNumber, zipCode };
  return { ...address, extraDetails, lat, lng, locale };
}

/** The answer proves that this very account has been created and can be used. Anything else leaves that open. */
export function customerSignupReceiptSchema(email: string) {
  // Trimming comes before the length check, so an id made of spaces is refused.
  const id = z.string().trim().min(1);
  const sameAddress = (other: string) => other.trim().toLowerCase() === email.toLowerCase();
  return z.object({
    status: z.literal('account_created'),
    user: z
      .object({
        id,
        userId: id,
        customerId: id,
        email: z.string().refine(sameAddress),
        role: z.literal('CUSTOMER'),
        isActive: z.literal(true),
        approvalStatus: z.literal('APPROVED'),
      })
      .refine((user) => user.id === user.userId && user.id === user.customerId),
  });
}
