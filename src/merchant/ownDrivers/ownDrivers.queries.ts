/*
 * Connects the own-driver requests to the screens: two hooks read, two carry out commands. A
 * command's plan says how to send it, how to read the team again and how to tell from a team
 * whether the intended change is there. That last check lets a command whose answer was lost be
 * judged by the server's state.
 */
import type { StoreDriver } from '@/network/ownDrivers/storeDriver';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  changeTeam,
  getDriverPapers,
  getOwnTeam,
  type Invitation,
  inviteDriver,
  type OwnTeam,
  type TeamChange,
} from './ownDrivers.api';

/**
 * Shared by the read and both commands. If they used different keys, a change would not be matched
 * to the team on screen.
 */
const TEAM = ['merchant-own-drivers'];

export function useOwnTeam() {
  return useSessionQuery({ role: 'merchant', key: TEAM, read: getOwnTeam });
}

/**
 * The id is part of the key, so the papers of one driver are not shown for another.
 */
export function useDriverPapers(id: string) {
  return useSessionQuery({
    role: 'merchant',
    key: ['merchant', 'driver-profile', id],
    read: (merchant) => getDriverPapers(merchant, id),
  });
}

type NewInvitation = { invitation: Invitation; form?: string; known: StoreDriver[] };

/** `isEmailSent` is undefined if the answer to the invitation was lost. */
type Invited = { drivers: StoreDriver[]; isEmailSent?: boolean };

/**
 * Letter case in the address is ignored. REVOKED is not in the list, so a driver whose link has
 * ended can be invited again and is then recognised as new.
 */
const isInvited = (drivers: StoreDriver[], { email }: Invitation) =>
  drivers.some(
    (driver) =>
      driver.email.toLowerCase() === email.toLowerCase() && ['INVITED', 'ONBOARDING', 'ACTIVE'].includes(driver.status),
  );

export function useInviteDriver() {
  return useCommand<NewInvitation, Invited>({
    role: 'merchant',
    plan: (merchant, { invitation, form, known }) => ({
      record: form ? 'new own driver' : `own driver ${invitation.email}`,
      intent: invitation,
      form,
      before: { drivers: known },
      send: async ({ drivers }) => ({ drivers, isEmailSent: await inviteDriver(merchant, invitation) }),
      // The team does not tell whether the email went out, so `isEmailSent` stays out here.
      read: async () => ({ drivers: (await getOwnTeam(merchant)).drivers }),
      // A driver who was already INVITED in `known` proves nothing about this invitation, so the
      // address must be in the team now and not before.
      isDone: (now, before) => isInvited(now.drivers, invitation) && !isInvited(before.drivers, invitation),
    }),
    changes: () => [TEAM],
    endsWithRead: true,
  });
}

export function useChangeTeam() {
  return useCommand<TeamChange, OwnTeam | undefined>({
    role: 'merchant',
    shownBy: TEAM,
    plan: (merchant, change, shown) => ({
      record: change.action === 'revoke' ? `own driver ${change.id}` : 'own drivers',
      intent: change,
      before: shown,
      send: async (before) => {
        await changeTeam(merchant, change);
        // Without a team on screen there is nothing to update, and the result is undefined;
        // `isDone` therefore checks for that first.
        return before && changed(before, change);
      },
      read: () => getOwnTeam(merchant),
      isDone: (now) => now !== undefined && holds(now, change),
    }),
  });
}

/**
 * Builds a new team and leaves the given one untouched, since that is also the state from before
 * the command.
 */
function changed(team: OwnTeam, change: TeamChange): OwnTeam {
  if (change.action === 'settlement') return { ...team, mode: change.driverDeliverySettlementMode };
  const drivers = team.drivers.map((driver) => (driver.id === change.id ? { ...driver, status: 'REVOKED' } : driver));
  return { ...team, drivers };
}

function holds({ drivers, mode }: OwnTeam, change: TeamChange): boolean {
  if (change.action === 'settlement') return mode === change.driverDeliverySettlementMode;
  // A driver who is gone from the list counts as revoked, just like one with the status REVOKED.
  return !drivers.some(({ id, status }) => id === change.id && status !== 'REVOKED');
}
