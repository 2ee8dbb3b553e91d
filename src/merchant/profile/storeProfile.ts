import { z } from 'zod';
import { asArray, asString, type JsonRecord, optionalBoolean, optionalNumber } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import type { Language } from '@/core/market';
import { sameText } from '@/core/sameText';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { repairText } from '@/ui/language/repairText';

/** The values of the profile that the store can change. */
export type StoreChanges = {
  name?: string;
  address?: string;
  logoUrl?: string;
  imageUrl?: string;
  isOpen?: boolean;
  codEnabled?: boolean;
};

/**
 * Reads the server's record of the store. Older records use other names for some fields, and a store without `isOpen`
 * is open.
 */
const storeFromPayload = (record: JsonRecord) => ({
  name: asString(record.name),
  address: asString(record.address),
  logoUrl: asString(record.logoUrl),
  imageUrl: asString(record.imageUrl) || asString(record.coverImageUrl),
  isOpen: optionalBoolean(record.isOpen) ?? true,
  codEnabled: optionalBoolean(record.codEnabled) ?? true,
  categoryId: asString(record.storeCategoryId) || asString(record.storeType),
  categoryLabel: asString(record.storeCategoryLabel),
  vatNumber: asString(record.vatNumber),
  postalCodes: splitZipCodes(record.coveredZipCodes),
  preparation: {
    min: optionalNumber(record.defaultPrepMinMinutes),
    max: optionalNumber(record.defaultPrepMaxMinutes),
  },
  /** The server's record, from which unchanged fields are sent back. */
  record,
});

export type StoreProfile = ReturnType<typeof storeFromPayload>;

export const storeAnswer = z.object({ merchant: anyRecord.transform(storeFromPayload) });

function splitZipCodes(codes: unknown): string[] {
  const typed = asArray(codes).flatMap((code) => asString(code).split(/[\r\n,;]/));
  return [...new Set(typed.map((code) => code.trim()).filter(Boolean))];
}

/**
 * Body of a request that changes the store. Undefined if the record has no version, without which the request could
 * overwrite a colleague's changes.
 */
export function merchantStoreUpdate({ record, isOpen, imageUrl }: StoreProfile, changes: StoreChanges) {
  const { version, name, address, storeCategoryId, logoUrl } = record;
  if (typeof version !== 'string' || !/^[\da-f]{64}$/.test(version)) return undefined;
  return {
    expectedVersion: version,
    name,
    address,
    storeCategoryId,
    isOpen,
    codEnabled: optionalBoolean(record.codEnabled),
    logoUrl,
    // An older record has its cover under another name, and must not lose it.
    imageUrl: imageUrl || record.imageUrl,
    merchantAcceptanceTimeoutSeconds: record.merchantAcceptanceTimeoutSeconds,
    ...changes,
  };
}

/** Whether both have the same values in the fields that `changes` contains. */
export function haveSameValues(one: StoreChanges, other: StoreChanges, changes: StoreChanges): boolean {
  return (Object.keys(changes) as (keyof StoreChanges)[]).every((key) => sameText(one[key], other[key]));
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

/** What kind of store it is, or its VAT number if that is unknown. Empty without either. */
export function businessIdentityOf({ categoryId, categoryLabel, vatNumber }: StoreProfile, language: Language): string {
  const id = categoryId.trim().toLowerCase();
  const words = id.split(/[-_]/).filter(Boolean);
  const readable = words.map((word) => word.charAt(0).toUpperCase() + word.slice(1)).join(' ');
  const activity = knownText(activities[language], id) ?? (categoryLabel.trim() || readable);
  return repairText(activity) || vatNumber.trim();
}
