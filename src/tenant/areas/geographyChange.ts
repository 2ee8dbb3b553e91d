/*
 * Parses the history of geography changes into entries that carry the Arabic and English names an
 * area had after each change.
 */
import { z } from 'zod';
import { asRecord, optionalString } from '@/core/coercion';
import { anyRecord, figure, optionalText } from '@/core/fields';
import { listOf } from '@/core/listOf';

/** Names of the area after the change. Older records contain them directly, without `after`. */
const names = anyRecord.catch({}).transform((changes) => {
  // { after: { nameEn: 'A' } } and { nameEn: 'A' } both give nameEn 'A'; unreadable changes become
  // {} and give no names.
  const { nameAr, nameEn } = asRecord(changes.after ?? changes);
  return { nameAr: optionalString(nameAr), nameEn: optionalString(nameEn) };
});

const change = z.object({
  id: z.string(),
  action: z.string().catch(''),
  changes: names,
  actorName: optionalText,
  createdAt: optionalText,
});
export type GeographyChange = z.infer<typeof change>;

export const historySchema = z.object({
  items: listOf(change),
  total: figure,
});
