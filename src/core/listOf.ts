import { z } from 'zod';

/** The entries of a list that pass: a damaged one does not take the others with it, and no list is an empty one. */
export function listOf<Entry extends z.ZodType>(entry: Entry) {
  return z
    .array(z.unknown())
    .catch([])
    .transform((list) => passing(list, entry));
}

/** The same of an answer that is a list as a whole. Anything else is no answer, and says nothing of being empty. */
export function listAnswer<Entry extends z.ZodType>(entry: Entry) {
  return z.array(z.unknown()).transform((list) => passing(list, entry));
}

function passing<Entry extends z.ZodType>(list: unknown[], entry: Entry): z.output<Entry>[] {
  return list.flatMap((element) => {
    const { success, data } = entry.safeParse(element);
    return success ? [data] : [];
  });
}
