import { z } from 'zod';
import { ApiError, isAnswerMissing, isConflict } from '@/core/apiError';
import { call } from '@/core/call';
import { optionalText } from '@/core/fields';
import { http } from '@/core/http';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import {
  type AddressBookBody,
  addressBookBody,
  addressBookSchema,
  type CustomerLocationInput,
  type CustomerSavedAddress,
  type CustomerSavedLocation,
  type SaveProgress,
  savedLocationSchema,
} from './addresses';

export function fetchCustomerSavedLocation(session: MobileSession): Promise<CustomerSavedLocation> {
  return http({ path: '/api/customer/location', ...call(session), mayAnswerNo: true, answer: savedLocationSchema });
}

export function fetchCustomerAddressBook(session: MobileSession) {
  return http({ path: '/api/customer/addresses', ...call(session), mayAnswerNo: true, answer: addressBookSchema });
}

export type AddressChoice = ReturnType<typeof choiceOfForm> | ReturnType<typeof choiceOfEntry>;

export function choiceOfForm(addressId: string, form: CustomerLocationInput) {
  const { street, houseNumber, cityName, regionName, countryCode, zipCode, source } = form;
  return { addressId, street, houseNumber, cityName, regionName, countryCode, zipCode, source };
}

export function choiceOfEntry({ id, street, houseNumber, city, region, countryCode }: CustomerSavedAddress) {
  return {
    addressId: id,
    street,
    houseNumber,
    cityName: city,
    regionName: region,
    countryCode,
    source: 'manual' as const,
  };
}

/** Makes an entry of the address book the current address. */
export function makeAddressCurrent(session: MobileSession, choice: AddressChoice): Promise<unknown> {
  return http({ method: 'POST', path: '/api/customer/location', ...call(session), body: choice });
}

/**
 * The save of an address failed half way. The form keeps `progress` for the next try, which would otherwise add the
 * address to the book a second time, or be refused for an outdated version.
 */
export class UnfinishedSaveError extends ApiError {
  readonly progress: SaveProgress;

  constructor({ message, code, status, details }: ApiError, progress: SaveProgress) {
    super(message, code, status, details);
    this.progress = progress;
  }
}

const written = z.object({ id: z.string().min(1), updatedAt: optionalText });
const savedAnswer = z.object({ address: written }).transform(({ address }) => progressOf(address));

const progressOf = ({ id, updatedAt }: { id: string; updatedAt?: string }) => ({
  savedAddressId: id,
  addressUpdatedAt: updatedAt,
});

/** Writes the address into the address book. Resolves to the entry and its version. */
export async function writeAddressBook(session: MobileSession, form: CustomerLocationInput) {
  const earlier = form.unanswered && (await findWritten(session, form, form.unanswered));
  const { savedAddressId, addressUpdatedAt } = earlier ?? form;
  const body = addressBookBody(form);
  try {
    return savedAddressId
      ? await http({
          method: 'PATCH',
          path: '/api/customer/addresses/{addressId}',
          values: { addressId: savedAddressId },
          ...call(session),
          body: { ...body, expectedUpdatedAt: addressUpdatedAt || undefined },
          answer: savedAnswer,
        })
      : await http({ method: 'POST', path: '/api/customer/addresses', ...call(session), body, answer: savedAnswer });
  } catch (error) {
    if (!(error instanceof ApiError) || !(isAnswerMissing(error) || isConflict(error))) throw error;
    const found = await findWritten(session, { savedAddressId, addressUpdatedAt }, body).catch(() => undefined);
    if (found) return found;
    if (isConflict(error)) throw error;
    throw new UnfinishedSaveError(error, { savedAddressId, addressUpdatedAt, unanswered: body });
  }
}

/** Looks in the address book for a write whose answer was lost. Undefined if it has not arrived. */
async function findWritten(
  session: MobileSession,
  { savedAddressId, addressUpdatedAt }: SaveProgress,
  body: AddressBookBody,
) {
  const { addresses } = await fetchCustomerAddressBook(session);
  const entry = addresses.find((one) => {
    const isMeant = !savedAddressId || (one.id === savedAddressId && one.updatedAt !== addressUpdatedAt);
    return isMeant && holds(one, body);
  });
  return entry && progressOf(entry);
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

function holds(entry: CustomerSavedAddress, body: AddressBookBody): boolean {
  return WRITTEN_TEXTS.every((name) => sameText(entry[name], body[name]));
}
