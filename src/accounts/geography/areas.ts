import { z } from 'zod';
import { flag, texts } from '@/core/fields';
import { listAnswer } from '@/core/listOf';
import type { Language } from '@/core/market';
import { idSchema, pageFields } from './places';

export const AREA_KINDS = ['ZONE', 'NEIGHBORHOOD', 'STREET', 'SUBZONE', 'COVERAGE'] as const;

/** A part of a city in which a delivery company works, with further areas inside. */
export const areaSchema = z.looseObject({
  id: idSchema,
  /** The entry of the older list of zones for which the area stands. */
  legacyZoneId: idSchema.nullish(),
  cityId: idSchema,
  nameAr: z.string().nullish(),
  nameEn: z.string().nullish(),
  parentId: z.string().nullish(),
  ancestorIds: texts,
  kind: z.enum(AREA_KINDS),
  sortOrder: z.int().nullish(),
  isActive: z.boolean(),
  archivedAt: z.string().nullish(),
});
export type Area = z.infer<typeof areaSchema>;

export const areaPageSchema = z.looseObject({
  ...pageFields,
  items: listAnswer(areaSchema),
  /** Whether the person may change areas. */
  canManage: flag,
});

/** One way to write a name, so that two areas do not differ by blanks alone. */
export function normalizeAreaName(name: string): string {
  return name.normalize('NFC').trim().replace(/\s+/g, ' ');
}

const nameSchema = z.string().transform(normalizeAreaName).pipe(z.string().min(1).max(160));
const sortOrderSchema = z.int().min(0).max(2_147_483_647);

/** The body that creates an area. */
export const areaCreateSchema = z
  .strictObject({
    cityId: idSchema,
    nameAr: nameSchema.optional(),
    nameEn: nameSchema.optional(),
    kind: z.enum(AREA_KINDS),
    parentId: idSchema.optional(),
    placeId: idSchema.optional(),
    sortOrder: sortOrderSchema,
  })
  .refine(({ nameAr, nameEn }) => nameAr !== undefined || nameEn !== undefined);

export type AreaCreation = z.infer<typeof areaCreateSchema>;

/** The body that changes one. */
export const areaPatchSchema = z
  .strictObject({
    nameAr: nameSchema,
    nameEn: nameSchema,
    sortOrder: sortOrderSchema,
    isActive: z.boolean(),
    /** Takes it back out of the archive. */
    restore: z.boolean(),
  })
  .partial();
export type AreaPatch = z.infer<typeof areaPatchSchema>;

const unnamed: Record<Language, string> = { ar: 'الموقع غير متاح', en: 'Location unavailable' };

export function areaLabel(
  { nameAr, nameEn }: Pick<Area, 'nameAr' | 'nameEn'>,
  language: Language,
  withoutName = unnamed[language],
): string {
  return (language === 'ar' ? nameAr || nameEn : nameEn || nameAr) || withoutName;
}
