import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import { mobileSessionOwner } from '@/core/session/revision';
import { settle } from '@/core/settle';
import { useI18n } from '@/ui/language/I18nProvider';
import { type AddressChanges, isSameAddress, type RegisteredAddress } from './registeredAddress';
import { getRegisteredAddress, saveRegisteredAddress } from './registeredAddress.api';

function useOwner() {
  const { user } = useAuth();
  const { language } = useI18n();
  return {
    session: user && !user.applicationOnly ? { ...user, locale: language } : null,
    queryKey: ['profile', 'geography', mobileSessionOwner(user), language],
  };
}

export function useRegisteredAddress() {
  const { session, queryKey } = useOwner();
  return useQuery({ queryKey, queryFn: session ? () => getRegisteredAddress(session) : skipToken });
}

export function useSaveRegisteredAddress() {
  const { session, queryKey } = useOwner();
  const cache = useQueryClient();

  return useMutation({
    mutationFn: async ({ stored, changes }: { stored: RegisteredAddress; changes: AddressChanges }) => {
      const user = requireUser(session);
      const show = (address: RegisteredAddress) => {
        cache.setQueryData(queryKey, address);
        return address;
      };
      await settle({
        record: `registered address ${user.id}`,
        wish: changes,
        before: stored,
        send: async (before) => {
          const changed = { ...before, ...changes };
          await saveRegisteredAddress(user, changed);
          return show(changed);
        },
        read: async () => show(await getRegisteredAddress(user)),
        isDone: (now) => isSameAddress(now, { ...stored, ...changes }),
      });
    },
    // It brings the governorate of the new city, and the version that the next change has to name.
    onSuccess: () => cache.invalidateQueries({ queryKey }),
  });
}
