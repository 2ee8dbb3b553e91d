import { z } from 'zod';
import { readAs, tellDeveloper } from './answers';

/**
 * A list without its damaged entries, so that one bad record does not hide the others. Anything but a list becomes an
 * empty one.
 */
export function listOf<Entry extends z.ZodType>(entry: Entry) {
  return z
    .array(z.unknown())
    .catch([])
    .transform((list) => passing(list, entry));
}

/**
 * The same for an answer that is a list as a whole. Anything but a list fails, so that it is not mistaken for an empty
 * list.
 */
export function listAnswer<Entry extends z.ZodType>(entry: Entry) {
  return z.array(z.unknown()).transform((list) => passing(list, entry));
}

/** The same for a list that may be missing. Many servers write null for an empty one. */
export function optionalList<Entry extends z.ZodType>(entry: Entry) {
  return listAnswer(entry)
    .nullish()
    .transform((list) => list ?? []);
}

function passing<Entry extends z.ZodType>(list: unknown[], entry: Entry): z.output<Entry>[] {
  return list.flatMap((element) => {
    const { success, data, error } = readAs<z.output<Entry>>(entry, element);
    if (!success) tellDeveloper('Left out of a list:', error);
    return success ? [data as z.output<Entry>] : [];
  });
}

/**
 * Each record once, as a server may list one twice: it would be shown, and added up, a second time. In a list on view,
 * two rows with one key also stay there when the list is searched or replaced.
 */
export function eachOnce<Entry extends { id: string }>(list: readonly Entry[]): Entry[] {
  return [...new Map(list.map((entry) => [entry.id, entry])).values()];
}
