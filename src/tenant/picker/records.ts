import { z } from 'zod';

export const RECORD_PAGE_SIZE = 20;

/** What an operator's settings may name: where it delivers, and for whom. */
export type TenantRecordKind = 'GOVERNORATE' | 'CITY' | 'ZONE' | 'AREA' | 'MERCHANT';

const option = z.object({ id: z.string(), name: z.string() });
export type TenantRecordOption = z.infer<typeof option>;

export type RecordPage = { items: TenantRecordOption[]; total: number };

const total = z.int().min(0);

export const namedPageSchema = z.object({ items: z.array(option), total });

export const zonePageSchema = z
  .object({ zones: z.array(option), pagination: z.object({ total }) })
  .transform(({ zones, pagination }): RecordPage => ({ ...pagination, items: zones }));

/** The server gives all stores at once, so they are searched and divided into pages here. */
export function pageOfRecords(records: TenantRecordOption[], search: string, page: number): RecordPage {
  const wanted = plainLetters(search);
  const found = records.filter(({ name }) => plainLetters(name).includes(wanted));
  return { items: found.slice((page - 1) * RECORD_PAGE_SIZE, page * RECORD_PAGE_SIZE), total: found.length };
}

const TATWEEL_AND_VOWELS = /[\u0640\u064B-\u065F\u0670]/g;
const OTHER_ALEFS = /[\u0622\u0623\u0625\u0671]/g;

/** People leave vowel marks and the hamza of an alef away when they search, or write them where the name has none. */
function plainLetters(text: string): string {
  return text
    .normalize('NFC')
    .trim()
    .toLocaleLowerCase()
    .replace(TATWEEL_AND_VOWELS, '')
    .replace(OTHER_ALEFS, '\u0627');
}
