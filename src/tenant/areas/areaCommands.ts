import type { Area, AreaCreation, AreaPatch } from '@/accounts/geography/areas';
import { fetchTenantAreas } from '@/accounts/geography/geography.api';
import { isNameTaken } from '@/accounts/geography/geographyErrors';
import { ApiError } from '@/core/apiError';
import type { Command } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { archiveArea, changeArea, createArea } from './areas.api';

export type AreaCommand =
  | { kind: 'create'; body: AreaCreation }
  | { kind: 'change'; area: Area; body: AreaPatch }
  | { kind: 'archive'; area: Area };

/** Whether customers in the area cannot order after the command. */
export function closesArea(command: AreaCommand): boolean {
  return command.kind === 'archive' || (command.kind === 'change' && command.body.isActive === false);
}

/** A change of areas as a command for `runCommand`. Its state is the list of the areas that the command concerns. */
export function planAreaCommand(session: MobileSession, command: AreaCommand, known: Area[]): Command<Area[]> {
  if (command.kind === 'create') return creation(session, command.body, known);
  const { area } = command;
  const intent = command.kind === 'change' ? command.body : 'archive';
  const common = { record: `area ${area.id}`, intent, before: [area], read: () => findById(session, area.id) };
  if (command.kind === 'archive') {
    return {
      ...common,
      send: async () => {
        await archiveArea(session, area.id);
        return [];
      },
      isDone: ([now]) => !now || isArchived(now),
    };
  }
  const { restore, ...fields } = command.body;
  return {
    ...common,
    send: async () => [await changeArea(session, area.id, command.body)],
    isDone: ([now]) => now !== undefined && holds(now, fields) && !(restore && isArchived(now)),
  };
}

function creation(session: MobileSession, body: AreaCreation, known: Area[]): Command<Area[]> {
  const { placeId: _, parentId, ...fields } = body;
  const isIt = (area: Area) => holds(area, fields) && (area.parentId ?? undefined) === parentId;
  return {
    record: 'new area',
    intent: body,
    isUnique: true,
    before: known,
    send: async (before) => {
      try {
        return [...before, await createArea(session, body)];
      } catch (error) {
        // After a conflict, `runCommand` looks for the new area on the server. An older one with this name, on a page
        // that was never read, would be taken for it. A validation error ends the command instead.
        if (before !== known || !isNameTaken(error)) throw error;
        throw new ApiError(error.message, 'VALIDATION', 422, error.details);
      }
    },
    read: async () => {
      const { cityId, nameAr, nameEn } = fields;
      const wanted = { q: nameAr ?? nameEn, cityId, ancestorId: parentId, archived: false, page: 1, pageSize: 100 };
      return (await fetchTenantAreas(session, wanted, session.locale)).items;
    },
    // An area that existed before does not show that the command has arrived.
    isDone: (now, before) => now.some((area) => isIt(area) && !before.some(({ id }) => id === area.id)),
  };
}

async function findById(session: MobileSession, id: string): Promise<Area[]> {
  const { items } = await fetchTenantAreas(session, { id, page: 1, pageSize: 1 }, session.locale);
  return items.filter((area) => area.id === id);
}

const isArchived = ({ archivedAt }: Area) => Boolean(archivedAt);

function holds(area: Area, fields: Partial<Area>): boolean {
  return Object.entries(fields).every(([name, value]) => sameText(area[name] ?? undefined, value));
}
