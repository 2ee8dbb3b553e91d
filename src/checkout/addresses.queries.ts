import { type QueryClient, queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { requireUser, sessionGuard } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import { useI18n } from '@/ui/language/I18nProvider';
import {
  type CustomerLocationInput,
  type CustomerSavedAddress,
  type CustomerSavedLocation,
  isMissingSavedDetails,
  savedLocationOf,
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

function savedLocationQuery(user: MobileSession | null) {
  return queryOptions({
    queryKey: [...qk.customer.location(), user?.id ?? 'anonymous'],
    queryFn: async () => fetchCustomerSavedLocation(requireUser(user)),
    staleTime: 30_000,
  });
}

function addressBookQuery(user: MobileSession | null, language: Language) {
  return queryOptions({
    queryKey: [...qk.customer.addressBook(), user?.id, language],
    queryFn: async () => fetchCustomerAddressBook(requireUser(user)),
  });
}

export function useCustomerSavedLocation() {
  const { user } = useAuth();
  return useQuery({
    ...savedLocationQuery(user),
    enabled: user?.role === 'customer',
    refetchInterval: untilFirstAnswer,
  });
}

export function useCustomerAddressBook() {
  const { user } = useAuth();
  const { language } = useI18n();
  return useQuery({ ...addressBookQuery(user, language), enabled: user?.role === 'customer' });
}

/** How an entry becomes the current address, and how to read which one that is. */
function useCurrentAddress() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const query = savedLocationQuery(user);

  async function readCurrent(): Promise<CustomerSavedLocation> {
    // A read that is under way may have been answered before the choice.
    await cache.cancelQueries({ queryKey: query.queryKey });
    return cache.fetchQuery({ ...query, staleTime: 0 });
  }

  function makeCurrent(session: MobileSession, choice: AddressChoice) {
    return settle({
      record: `location ${session.id}`,
      wish: choice,
      before: cache.getQueryData(query.queryKey)?.savedAddressId ?? null,
      send: async () => {
        await makeAddressCurrent(session, choice);
        return choice.addressId;
      },
      read: async () => {
        const { savedAddressId } = await readCurrent();
        markStale(cache, DEPENDS_ON_ADDRESS);
        return savedAddressId;
      },
      isDone: (current) => current === choice.addressId,
    });
  }

  return { makeCurrent, readCurrent, queryKey: query.queryKey };
}

/** Saves an address and makes it the current one. An `UnfinishedSaveError` says with what the next try goes on. */
export function useSaveCustomerLocation() {
  const { user } = useAuth();
  const { language } = useI18n();
  const cache = useQueryClient();
  const { makeCurrent, readCurrent, queryKey } = useCurrentAddress();

  async function completed(form: CustomerLocationInput): Promise<CustomerLocationInput> {
    if (!form.savedAddressId || !isMissingSavedDetails(form)) return form;
    const { addresses } = await cache.fetchQuery(addressBookQuery(user, language));
    return withSavedDetails(
      form,
      addresses.find(({ id }) => id === form.savedAddressId),
    );
  }

  return useMutation({
    mutationFn: async (given: CustomerLocationInput) => {
      const assertCurrentSession = sessionGuard();
      const session = requireUser(user);
      const form = await completed(given);
      const written = await writeAddressBook(session, form);
      try {
        await makeCurrent(session, choiceOfForm(written.savedAddressId, form));
      } catch (error) {
        throw error instanceof ApiError ? new UnfinishedSaveError(error, written) : error;
      }
      return readCurrent().catch(() => {
        assertCurrentSession();
        // The address is saved, whatever happens to the reads after it.
        const location = savedLocationOf(form, written);
        cache.setQueryData(queryKey, location);
        void cache.invalidateQueries({ queryKey });
        return location;
      });
    },
    onSuccess: () => markStale(cache, [qk.customer.addressBook(), ...DEPENDS_ON_ADDRESS]),
    // The entry may have been written before something failed, or somebody else has changed it.
    onError: () => markStale(cache, [qk.customer.addressBook(), qk.customer.location(), ...DEPENDS_ON_ADDRESS]),
  });
}

/** Makes an entry of the address book the current address. */
export function useSelectCustomerAddress() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const { makeCurrent } = useCurrentAddress();
  return useMutation({
    mutationFn: async (entry: CustomerSavedAddress) => {
      await makeCurrent(requireUser(user), choiceOfEntry(entry));
      return entry;
    },
    // After a failure, too: nobody knows which address is the current one.
    onSettled: () => markStale(cache, [qk.customer.location(), ...DEPENDS_ON_ADDRESS]),
  });
}

/** The prices of the basket, and the stores, categories and offers of the area. */
const DEPENDS_ON_ADDRESS = [qk.customer.quote(), qk.customer.stores(), qk.customer.categories(), qk.customer.deals()];

function markStale(cache: QueryClient, keys: string[][]): void {
  for (const queryKey of keys) void cache.invalidateQueries({ queryKey });
}
