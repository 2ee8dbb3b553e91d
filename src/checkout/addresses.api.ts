import { z } from 'zod';
import { ApiError, isAnswerMissing } from '@/core/apiError';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import {
  addressBookBody,
  addressBookSchema,
  type CustomerLocationInput,
  type CustomerSavedAddress,
  type CustomerSavedLocation,
  savedLocationSchema,
} from './addresses';

/** Who asks, and in which language the answer is to be worded. */
type Caller = { session: MobileSession; language: Language };

const callOf = ({ session, language }: Caller) => ({ session, headers: { 'x-locale': language } });

export function fetchCustomerSavedLocation(caller: Caller): Promise<CustomerSavedLocation> {
  return http({ path: '/api/customer/location', ...callOf(caller), answer: savedLocationSchema });
}

export function fetchCustomerAddressBook(caller: Caller) {
  return http({ path: '/api/customer/addresses', ...callOf(caller), answer: addressBookSchema });
}

const savedAnswer = z.object({ address: z.object({ id: z.string().min(1) }) });

/** Writes the address into the address book, makes it the current one and reads what the server now holds. */
export async function saveCustomerLocation(caller: Caller, form: CustomerLocationInput) {
  const addressId = await writeAddressBook(caller, form);
  const { street, houseNumber, cityName, regionName, countryCode, zipCode, source } = form;
  await makeCurrent(caller, { addressId, street, houseNumber, cityName, regionName, countryCode, zipCode, source });
  return fetchCustomerSavedLocation(caller);
}

export function selectCustomerAddress(caller: Caller, entry: CustomerSavedAddress): Promise<void> {
  const { id, street, houseNumber, city, region, countryCode } = entry;
  return makeCurrent(caller, {
    addressId: id,
    street,
    houseNumber,
    cityName: city,
    regionName: region,
    countryCode,
    source: 'manual',
  });
}

async function writeAddressBook(caller: Caller, form: CustomerLocationInput): Promise<string> {
  const { savedAddressId, addressUpdatedAt } = form;
  const body = addressBookBody(form);
  try {
    const { address } = savedAddressId
      ? await http({
          method: 'PATCH',
          path: '/api/customer/addresses/{addressId}',
          values: { addressId: savedAddressId },
          ...callOf(caller),
          body: { ...body, expectedUpdatedAt: addressUpdatedAt },
          answer: savedAnswer,
        })
      : await http({ method: 'POST', path: '/api/customer/addresses', ...callOf(caller), body, answer: savedAnswer });
    return address.id;
  } catch (error) {
    if (!isAnswerMissing(error)) throw error;
    // Saved again, a new address would stand in the book twice, and a changed one would be refused as out of date.
    const { addresses } = await fetchCustomerAddressBook(caller);
    const written = addresses.find((entry) => (!savedAddressId || entry.id === savedAddressId) && holds(entry, body));
    if (!written) throw error;
    return written.id;
  }
}

const WRITTEN_TEXTS = [
  'label',
  'street',
  'houseNumber',
  'addressLine2',
  'deliveryInstructions',
  'postalCode',
  'city',
  'region',
] as const;

function holds(entry: CustomerSavedAddress, body: ReturnType<typeof addressBookBody>): boolean {
  return WRITTEN_TEXTS.every((name) => entry[name] === body[name]);
}

/** A conflict or a lost answer leaves open which address is the current one, so the server is asked. */
async function makeCurrent(caller: Caller, choice: { addressId: string } & Record<string, unknown>): Promise<void> {
  try {
    await http({ method: 'POST', path: '/api/customer/location', ...callOf(caller), body: choice });
  } catch (error) {
    const isConflict = error instanceof ApiError && error.status === 409;
    if (!isConflict && !isAnswerMissing(error)) throw error;
    const { savedAddressId } = await fetchCustomerSavedLocation(caller);
    if (savedAddressId !== choice.addressId) throw error;
  }
}
