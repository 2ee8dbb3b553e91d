import { type QueryClient, queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { asOneCommand, requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';
import {
  type CustomerLocationInput,
  type CustomerSavedAddress,
  isMissingSavedDetails,
  withSavedDetails,
} from './addresses';
import {
  fetchCustomerAddressBook,
  fetchCustomerSavedLocation,
  saveCustomerLocation,
  selectCustomerAddress,
} from './addresses.api';

function savedLocationQuery(user: MobileSession | null, language: Language) {
  return queryOptions({
    queryKey: [...qk.customer.location(), user?.id ?? 'anonymous'],
    queryFn: async () => fetchCustomerSavedLocation({ session: requireUser(user), language }),
    staleTime: 30_000,
  });
}

function addressBookQuery(user: MobileSession | null, language: Language) {
  return queryOptions({
    queryKey: [...qk.customer.addressBook(), user?.id, language],
    queryFn: async () => fetchCustomerAddressBook({ session: requireUser(user), language }),
  });
}

export function useCustomerSavedLocation() {
  const { user } = useAuth();
  const { language } = useI18n();
  return useQuery({
    ...savedLocationQuery(user, language),
    enabled: user?.role === 'customer',
    refetchInterval: untilFirstAnswer,
  });
}

export function useCustomerAddressBook() {
  const { user } = useAuth();
  const { language } = useI18n();
  return useQuery({ ...addressBookQuery(user, language), enabled: user?.role === 'customer' });
}

/** Saves an address and makes it the current one. */
export function useSaveCustomerLocation() {
  const { user } = useAuth();
  const { language } = useI18n();
  const cache = useQueryClient();
  const { queryKey } = savedLocationQuery(user, language);

  async function completed(form: CustomerLocationInput): Promise<CustomerLocationInput> {
    if (!form.savedAddressId || !isMissingSavedDetails(form)) return form;
    const { addresses } = await cache.fetchQuery(addressBookQuery(user, language));
    return withSavedDetails(
      form,
      addresses.find(({ id }) => id === form.savedAddressId),
    );
  }

  return useMutation({
    mutationFn: (form: CustomerLocationInput) =>
      asOneCommand(async () => {
        const session = requireUser(user);
        return saveCustomerLocation({ session, language }, await completed(form));
      }),
    onSuccess: (location) => {
      void cache.cancelQueries({ queryKey });
      cache.setQueryData(queryKey, location);
      markStale(cache, [qk.customer.addressBook(), ...DEPENDS_ON_ADDRESS]);
    },
    // The entry may have been written before something failed, or somebody else has changed it.
    onError: () => markStale(cache, [qk.customer.addressBook(), qk.customer.location()]),
  });
}

/** Makes an entry of the address book the current address. */
export function useSelectCustomerAddress() {
  const { user } = useAuth();
  const { language } = useI18n();
  const cache = useQueryClient();
  return useMutation({
    mutationFn: (entry: CustomerSavedAddress) =>
      asOneCommand(async () => {
        await selectCustomerAddress({ session: requireUser(user), language }, entry);
        return entry;
      }),
    onSuccess: () => markStale(cache, [qk.customer.location(), ...DEPENDS_ON_ADDRESS]),
  });
}

/** The prices of the basket, and the stores, categories and offers of the area. */
const DEPENDS_ON_ADDRESS = [qk.customer.quote(), qk.customer.stores(), qk.customer.categories(), qk.customer.deals()];

function markStale(cache: QueryClient, keys: string[][]): void {
  for (const queryKey of keys) void cache.invalidateQueries({ queryKey });
}
