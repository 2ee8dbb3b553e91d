import { z } from 'zod';
import { optionalText } from '@/core/fields';
import { listAnswer } from '@/core/listOf';
import { pageOf } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';

export const RECORD_PAGE_SIZE = 20;

/** Kinds of records that an operator's settings refer to. */
export type TenantRecordKind = 'GOVERNORATE' | 'CITY' | 'ZONE' | 'AREA' | 'MERCHANT';

const option = z.object({ id: z.string(), name: z.string() });
export type TenantRecordOption = z.infer<typeof option>;

/**
 * A zone comes with the name of its city, and an area with the city's id. The name is needed only if the page has
 * records of several cities.
 */
type ListedRecord = TenantRecordOption & { city?: string; cityId?: string };

export type RecordPage = { items: ListedRecord[]; total: number };

const total = z.int().min(0);

export const namedPageSchema = z.object({ items: listAnswer(option), total });

export const zonePageSchema = z
  .object({
    zones: listAnswer(option.extend({ cityName: optionalText })),
    pagination: z.object({ total }),
  })
  .transform(
    ({ zones, pagination }): RecordPage => ({
      ...pagination,
      items: zones.map(({ cityName, ...zone }) => ({ ...zone, city: cityName })),
    }),
  );

/** The name of a record in the list. Different cities have quarters of the same name, so a mixed page names the city. */
export function listedName({ name, city }: ListedRecord, page: ListedRecord[]): string {
  return city && page.some((other) => other.city !== city) ? `${name} · ${city}` : name;
}

export const hasSeveralCities = ({ items }: RecordPage) => items.some(({ cityId }) => cityId !== items[0]?.cityId);

/** The page with the names of its cities, as far as they are known. */
export const withCities = (page: RecordPage, cities: TenantRecordOption[]): RecordPage => ({
  ...page,
  items: page.items.map((item) => ({ ...item, city: item.city ?? cities.find(({ id }) => id === item.cityId)?.name })),
});

/** Searches and pages the stores on the phone, because the server sends all of them at once. */
export function pageOfRecords(records: TenantRecordOption[], search: string, page: number): RecordPage {
  const wanted = plainLetters(search);
  const found = records.filter(({ name }) => finds(wanted, [plainLetters(name)]));
  // Stores are known by their names alone, so their cities are left out.
  const items = pageOf(found, page, RECORD_PAGE_SIZE).rows.map(({ id, name }) => ({ id, name }));
  return { items, total: found.length };
}

const OTHER_ALEFS = /[\u0622\u0623\u0625\u0671]/g;

/** The text without the hamza of an alef, so that a search finds a name with or without it. */
function plainLetters(text: string): string {
  return text.normalize('NFC').replace(OTHER_ALEFS, '\u0627');
}
