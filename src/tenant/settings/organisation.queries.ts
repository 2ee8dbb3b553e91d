/*
 * Gives screens the organisation's profile and a command that changes it, both under one key. A
 * change is merged into a stored record and sent with the settings around it, and a record that is
 * read back tells whether it has been stored.
 */
import { onlyVersionIsNew } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type OrganisationChanges, type TenantProfile, withChanges } from './organisation';
import { getOrganisation, saveOrganisation } from './organisation.api';

const PROFILE = ['tenant', 'profile'];

/** The organisation that the signed-in user works for. */
export function useTenantProfile(freshness?: { staleTime: number }) {
  return useSessionQuery({ role: 'tenant', key: PROFILE, read: getOrganisation, ...freshness });
}

type Change = { stored: TenantProfile; changes: OrganisationChanges };

export function useUpdateTenantProfile() {
  return useCommand<Change, TenantProfile | null>({
    role: 'tenant',
    shownBy: PROFILE,
    plan: (session, { stored, changes }) => ({
      record: `organisation ${session.tenantId}`,
      intent: changes,
      before: stored,
      send: async (before) => {
        // `before` can be null; the record that was passed along with the change is the base then.
        const changed = withChanges(before ?? stored, changes);
        await saveOrganisation(session, changed);
        return changed;
      },
      read: () => getOrganisation(session),
      isDone: (now) => now !== null && isStored(changes, now),
      stillHolds: onlyVersionIsNew('updatedAt'),
    }),
  });
}

/**
 * Applies the changes once more: if that alters nothing, the record has them. With {
 * defaultLanguage: 'en' }, a record in 'en' passes and one in 'ar' does not.
 */
const isStored = (changes: OrganisationChanges, now: TenantProfile) => sameText(withChanges(now, changes), now);
