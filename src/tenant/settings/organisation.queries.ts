import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useSessionQuery } from '../useSessionQuery';
import { type Organisation, type OrganisationChanges, withChanges } from './organisation';
import { getOrganisation, saveOrganisation } from './organisation.api';

const PROFILE = ['tenant', 'profile'];

/** The organisation that the signed-in person works for. */
export function useTenantProfile() {
  return useSessionQuery({ key: PROFILE, read: getOrganisation });
}

export function useUpdateTenantProfile() {
  const { user } = useAuth();
  const cache = useQueryClient();

  return useMutation({
    mutationFn: async ({ stored, changes }: { stored: Organisation; changes: OrganisationChanges }) => {
      const session = requireUser(user);
      const show = (organisation: Organisation | null) => {
        cache.setQueriesData({ queryKey: PROFILE }, organisation);
        return organisation;
      };
      await settle<Organisation | null>({
        record: `organisation ${session.tenantId}`,
        wish: changes,
        before: stored,
        send: async (before) => {
          const changed = withChanges(before ?? stored, changes);
          await saveOrganisation(session, changed);
          return show(changed);
        },
        read: async () => show(await getOrganisation(session)),
        isDone: (now) => now !== null && JSON.stringify(withChanges(now, changes)) === JSON.stringify(now),
      });
    },
    // It brings the version that the next change has to name.
    onSuccess: () => cache.invalidateQueries({ queryKey: PROFILE }),
  });
}
