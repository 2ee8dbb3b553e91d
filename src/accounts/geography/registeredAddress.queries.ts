/*
 * Reads the registered address and saves changes to it through a command that can compare what is
 * stored with what was meant.
 */
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type AddressChanges, isSameAddress, type RegisteredAddress } from './registeredAddress';
import { getRegisteredAddress, saveRegisteredAddress } from './registeredAddress.api';

/**
 * The read and the command must name the same key, so both take it from here.
 */
const ADDRESS = ['profile', 'geography'];

export function useRegisteredAddress() {
  // Undefined without a session, so this flag then leaves the read enabled.
  const isApplicant = useSession()?.applicationOnly;
  return useSessionQuery({ key: ADDRESS, read: getRegisteredAddress, enabled: !isApplicant });
}

type Change = { stored: RegisteredAddress; changes: AddressChanges };

export function useSaveRegisteredAddress() {
  return useCommand<Change, RegisteredAddress>({
    shownBy: ADDRESS,
    plan: (session, { stored, changes }) => ({
      record: `registered address ${session.id}`,
      intent: changes,
      before: stored,
      // Builds on the `before` it is handed, not on `stored`, so the version sent belongs to the
      // address being changed. A change of street alone keeps the city and details of `before`.
      send: async (before) => {
        const changed = { ...before, ...changes };
        await saveRegisteredAddress(session, changed);
        // Still carries the old `updatedAt`, as saving returns no new one.
        return changed;
      },
      read: () => getRegisteredAddress(session),
      // Compares city, street and details only, so a new version or a filled-in name does not
      // count as a difference.
      isDone: (now) => isSameAddress(now, { ...stored, ...changes }),
      // The user's own last save has made a new version, in which the server may have added names and left out blanks.
      stillHolds: isSameAddress,
    }),
  });
}
