import { z } from 'zod';
import { asArray, asString, type JsonRecord, optionalNumber } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { repairText } from '@/ui/language/repairText';

/** What a store decides about itself. */
export type StoreChanges = {
  name?: string;
  address?: string;
  logoUrl?: string;
  imageUrl?: string;
  isOpen?: boolean;
  codEnabled?: boolean;
};

/** Older records have other names for some of it, and only false closes a store. */
const readStore = (record: JsonRecord) => ({
  name: asString(record.name),
  address: asString(record.address),
  logoUrl: asString(record.logoUrl),
  imageUrl: asString(record.imageUrl) || asString(record.coverImageUrl),
  isOpen: record.isOpen !== false,
  codEnabled: record.codEnabled !== false,
  categoryId: asString(record.storeCategoryId) || asString(record.storeType),
  categoryLabel: asString(record.storeCategoryLabel),
  vatNumber: asString(record.vatNumber),
  postalCodes: postalCodesOf(record.coveredZipCodes),
  preparation: {
    min: optionalNumber(record.defaultPrepMinMinutes),
    max: optionalNumber(record.defaultPrepMaxMinutes),
  },
  /** As the server sent it: what a change does not touch goes back like this. */
  record,
});

export type StoreProfile = ReturnType<typeof readStore>;

export const storeAnswer = z.object({ merchant: anyRecord.transform(readStore) });

function postalCodesOf(codes: unknown): string[] {
  const typed = asArray(codes).flatMap((code) => asString(code).split(/[\r\n,;]/));
  return [...new Set(typed.map((code) => code.trim()).filter(Boolean))];
}

/** Nothing without a version: the store could write over what a colleague has changed. */
export function storeBody({ record }: StoreProfile, changes: StoreChanges) {
  const { version, name, address, storeCategoryId, isOpen, codEnabled, logoUrl, imageUrl } = record;
  if (typeof version !== 'string' || !/^[\da-f]{64}$/.test(version)) return undefined;
  return {
    expectedVersion: version,
    name,
    address,
    storeCategoryId,
    isOpen,
    codEnabled,
    logoUrl,
    imageUrl,
    merchantAcceptanceTimeoutSeconds: record.merchantAcceptanceTimeoutSeconds,
    ...changes,
  };
}

/** Whether the changed values are the same in both. */
export function agree(one: StoreChanges, other: StoreChanges, changes: StoreChanges): boolean {
  return (Object.keys(changes) as (keyof StoreChanges)[]).every((key) => one[key] === other[key]);
}

const activities = copyByLanguage({
  pharmacy: { ar: 'الصيدلية', en: 'Pharmacy' },
  restaurants: { ar: 'المطاعم', en: 'Restaurants' },
  grocery: { ar: 'البقالة', en: 'Groceries' },
  retail: { ar: 'التجزئة', en: 'Retail' },
  electronics: { ar: 'الإلكترونيات', en: 'Electronics' },
  beauty: { ar: 'الجمال', en: 'Beauty' },
  fashion: { ar: 'الأزياء', en: 'Fashion' },
  pets: { ar: 'الحيوانات الأليفة', en: 'Pets' },
  services: { ar: 'الخدمات', en: 'Services' },
});

/** What the store sells, or else its VAT number. Empty when neither is known. */
export function identityOf({ categoryId, categoryLabel, vatNumber }: StoreProfile, language: Language): string {
  const id = categoryId.trim().toLowerCase();
  const words = id.split(/[-_]/).filter(Boolean);
  const readable = words.map((word) => word.charAt(0).toUpperCase() + word.slice(1)).join(' ');
  const activity = knownText(activities[language], id) ?? (categoryLabel.trim() || readable);
  return repairText(activity) || vatNumber.trim();
}
