import { type QueryClient, queryOptions, useIsMutating, useQueryClient } from '@tanstack/react-query';
import { ApiError, beforeSending, hasStatus, isAnswerMissing, isConflict } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import {
  type CustomerLocationInput,
  type CustomerSavedAddress,
  type CustomerSavedLocation,
  hasDirections,
  isMissingSavedDetails,
  savedAddressForm,
  savedLocationOf,
  withDirections,
  withSavedDetails,
} from './addresses';
import {
  type AddressChoice,
  choiceOfEntry,
  choiceOfForm,
  fetchCustomerAddressBook,
  fetchCustomerSavedLocation,
  makeAddressCurrent,
  UnfinishedSaveError,
  writeAddressBook,
} from './addresses.api';

/**
 * The current address, as an order sends it. Where the server leaves out the details of the door or the customer's wish,
 * they come from the address book. Many servers leave out every empty wish, so the book is read only once for each
 * version of the address.
 */
function savedLocationQuery(customer: MobileSession | null) {
  return queryOptions({
    queryKey: [...qk.customer.location(), customer?.id ?? 'anonymous'],
    queryFn: async ({ client, queryKey }) => {
      const user = requireUser(customer);
      const location = await fetchCustomerSavedLocation(user);
      const { address, savedAddressId, addressUpdatedAt } = location;
      if (!address || !savedAddressId || hasDirections(address)) return location;

      const onView = client.getQueryData<CustomerSavedLocation>(queryKey);
      const isSame = onView?.savedAddressId === savedAddressId && onView.addressUpdatedAt === addressUpdatedAt;
      // Without a version, nobody could tell whether the wish has changed.
      if (isSame && addressUpdatedAt) return { ...location, address: withDirections(address, onView.address) };

      // Not through the cache, whose read may have begun before the last change.
      const { addresses } = await fetchCustomerAddressBook(user).catch((error: unknown) => {
        // A server without an address book keeps nobody from ordering.
        if (hasStatus(error, 404)) return { addresses: [] };
        throw error;
      });
      const entry = addresses.find(({ id }) => id === savedAddressId);
      return { ...location, address: withDirections(address, entry && savedAddressForm(entry)) };
    },
  });
}

function addressBookQuery(customer: MobileSession | null) {
  return queryOptions({
    queryKey: [...qk.customer.addressBook(), customer?.id, customer?.locale],
    queryFn: async () => fetchCustomerAddressBook(requireUser(customer)),
  });
}

export function useCustomerSavedLocation(options: { refetchOnMount?: 'always' } = {}) {
  const customer = useSession('customer');
  return useRead({ ...savedLocationQuery(customer), enabled: customer !== null, ...options });
}

export function useCustomerAddressBook() {
  const customer = useSession('customer');
  return useRead({ ...addressBookQuery(customer), enabled: customer !== null });
}

/**
 * Lock shared by saving and choosing an address: a form that is opened again during a save cannot add the address
 * twice.
 */
const CURRENT_ADDRESS = 'delivery address';
const ADDRESS_COMMAND = [CURRENT_ADDRESS];

/** Whether an address is being saved or chosen. What is on view until then is the address that the customer replaces. */
export function useIsAddressChanging(): boolean {
  return useIsMutating({ mutationKey: ADDRESS_COMMAND }) > 0;
}

/**
 * Makes an entry of the address book the current address. After a lost answer it is sent again, which changes nothing
 * if it had arrived. A read only tells if another entry was the current one before: the server keeps a copy of the
 * entry, which may still have the old street.
 */
async function makeCurrent(cache: QueryClient, customer: MobileSession, choice: AddressChoice): Promise<void> {
  const before = cache.getQueryData(savedLocationQuery(customer).queryKey);
  const send = () => makeAddressCurrent(customer, choice);
  try {
    await send().catch((error: unknown) => (isAnswerMissing(error) ? send() : Promise.reject(error)));
  } catch (error) {
    const wasAnother = before !== undefined && before.savedAddressId !== choice.addressId;
    // A conflict over the address that is already the current one is none.
    if (!isConflict(error) && !(wasAnother && isAnswerMissing(error))) throw error;
    const { savedAddressId } = await fetchCustomerSavedLocation(customer);
    if (savedAddressId !== choice.addressId) throw error;
  }
}

/** Shows the address everywhere at once. A read that is under way may have been answered before it was chosen. */
async function showCurrent(cache: QueryClient, location: CustomerSavedLocation, _: unknown, customer: MobileSession) {
  const { queryKey } = savedLocationQuery(customer);
  await cache.cancelQueries({ queryKey });
  cache.setQueryData(queryKey, location);
}

/** The form with the details that only the address book holds. Saving an entry without them would delete them. */
async function completed(cache: QueryClient, customer: MobileSession, form: CustomerLocationInput) {
  if (!form.savedAddressId || !isMissingSavedDetails(form)) return form;
  const { addresses } = await beforeSending(cache.fetchQuery(addressBookQuery(customer)));
  return withSavedDetails(
    form,
    addresses.find(({ id }) => id === form.savedAddressId),
  );
}

/**
 * Saves an address and makes it the current one. The next try after an `UnfinishedSaveError` continues from its
 * `progress`.
 */
export function useSaveCustomerLocation() {
  const cache = useQueryClient();
  return useCommand({
    role: 'customer',
    lock: () => CURRENT_ADDRESS,
    mutationKey: ADDRESS_COMMAND,
    plan: async (customer, given: CustomerLocationInput) => {
      const form = await completed(cache, customer, given);
      const written = await writeAddressBook(customer, form);
      try {
        await makeCurrent(cache, customer, choiceOfForm(written.savedAddressId, form));
      } catch (error) {
        throw error instanceof ApiError ? new UnfinishedSaveError(error, written) : error;
      }
      return savedLocationOf({ ...form, ...written }, customer.locale);
    },
    show: showCurrent,
    // Also read again after a failure: the entry may have been written before it, or changed on another phone.
    changes: () => [qk.customer.addressBook(), qk.customer.location(), ...DEPENDS_ON_ADDRESS],
  });
}

export function useSelectCustomerAddress() {
  const cache = useQueryClient();
  return useCommand({
    role: 'customer',
    lock: () => CURRENT_ADDRESS,
    mutationKey: ADDRESS_COMMAND,
    plan: async (customer, entry: CustomerSavedAddress) => {
      await makeCurrent(cache, customer, choiceOfEntry(entry));
      return savedLocationOf(savedAddressForm(entry), customer.locale);
    },
    show: showCurrent,
    // Also read again after a failure, which leaves open which address is the current one.
    changes: () => [qk.customer.location(), ...DEPENDS_ON_ADDRESS],
  });
}

/** Reads that depend on the current address: the basket's prices, and the stores, categories and offers of the area. */
const DEPENDS_ON_ADDRESS = [
  qk.customer.quote(),
  qk.customer.stores(),
  qk.stores.anyDetails(),
  qk.customer.categories(),
  qk.customer.deals(),
];
