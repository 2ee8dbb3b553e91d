import { z } from 'zod';
import { texts } from '@/core/fields';
import { listAnswer } from '@/core/listOf';
import type { Language } from '@/core/market';

/** From the largest to the smallest. */
const PLACE_TYPES = [
  'COUNTRY',
  'GOVERNORATE',
  'DISTRICT',
  'SUBDISTRICT',
  'LOCALITY',
  'CITY',
  'TOWN',
  'VILLAGE',
  'HAMLET',
  'FARM',
  'NEIGHBORHOOD',
] as const;
export type PlaceType = (typeof PLACE_TYPES)[number];

export const idSchema = z.string().min(1).max(160);

/** An entry of the national directory: what there is, whether somebody delivers there or not. */
const placeSchema = z.looseObject({
  id: idSchema,
  /** In the language that was asked for. */
  name: z.string(),
  nameAr: z.string().nullish(),
  nameEn: z.string().nullish(),
  parentId: z.string().nullish(),
  ancestorIds: texts,
  governorateId: z.string().nullish(),
  type: z.enum(PLACE_TYPES),
  /** The entries of the older lists of cities and regions to which the place corresponds. */
  legacyCityId: z.string().nullish(),
  legacyRegionId: z.string().nullish(),
  /** The name is shown as its source spells it. */
  translationMissing: z.boolean().nullish(),
});
export type Place = z.infer<typeof placeSchema>;

const SMALLEST: PlaceType[] = ['HAMLET', 'FARM', 'NEIGHBORHOOD'];

/** Whether there may be further places within it. */
export const canBrowseInto = ({ type }: Place) => !SMALLEST.includes(type);

export const pageFields = {
  total: z.int().min(0),
  page: z.int().min(1),
  pageSize: z.int().min(1).max(100),
};

export const placePageSchema = z.looseObject({ ...pageFields, items: listAnswer(placeSchema) });

export function referencePlaceLabel(place: Place | null | undefined, language: Language): string {
  if (!place) return '';
  const { name, nameAr, nameEn } = place;
  return (language === 'ar' ? nameAr || nameEn : nameEn || nameAr) || name;
}
