import { z } from 'zod';

/** The entries of a list that pass: a damaged one does not take the others with it, and no list is an empty one. */
export function listOf<Entry extends z.ZodType>(entry: Entry) {
  return z
    .array(z.unknown())
    .catch([])
    .transform((list) =>
      list.flatMap((element) => {
        const { success, data } = entry.safeParse(element);
        return success ? [data] : [];
      }),
    );
}
