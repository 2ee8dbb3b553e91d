import { z } from 'zod';
import { optionalString } from '@/core/coercion';
import { everyText, optionalFlag, optionalText, texts } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { majorUnits } from '@/core/money';
import { optionalRate, place } from './partners';

// Every change sends all terms back. So a term that is missing has its usual value, but one that cannot be read makes
// the whole form unreadable: the next change would take it from the store.

/** Without blanks and duplicates. */
const ids = everyText.transform((list) => [...new Set(list.flatMap((id) => optionalString(id.trim()) ?? []))]);

const fee = z
  .object({
    type: z
      .string()
      .nullish()
      .transform((type) => type?.toUpperCase() ?? 'FIXED'),
    value: majorUnits.nullish().transform((value) => value ?? 0),
  })
  .nullish();

const listOrSingle = (list: string[], one: string | undefined) => (list.length > 0 || !one ? list : [one]);

/** The stored values of the operator's form for a store. */
const editor = z
  .object({
    name: optionalText,
    description: optionalText,
    logoUrl: optionalText,
    imageUrl: optionalText,
    coverImageUrl: optionalText,
    storeCategoryId: optionalText,
    storeCategoryLabel: optionalText,
    address: optionalText,
    phone: optionalText,
    email: optionalText,
    website: optionalText,
    contactName: optionalText,
    contactEmail: optionalText,
    contactPhone: optionalText,
    contactRole: optionalText,
    ownerName: optionalText,
    ownerEmail: optionalText,
    ownerPhone: optionalText,
    ownerRole: optionalText,
    vatNumber: optionalText,

    // The operator's terms. All fields above belong to the store.
    codEnabled: optionalFlag,
    cityIds: ids,
    cityId: optionalText,
    zoneIds: ids,
    zoneId: optionalText,
    coveredZipCodes: ids,
    postalCode: optionalText,
    deliveryRate: fee,
    /** Percentage of its sales that this store keeps. Null where the operator's default rule applies. */
    merchantRevenueShareOverride: z
      .object({ type: optionalText, value: majorUnits.optional().catch(undefined) })
      .nullable()
      .default(null),
    status: optionalText,
    inactiveReason: optionalText,

    /** Sent back unchanged with a change, so that the server can refuse an outdated form. */
    version: z.unknown().optional(),
  })
  // Older records have a single city, zone and postal code instead of lists.
  .transform(({ cityId, zoneId, postalCode, ...form }) => ({
    ...form,
    cityIds: listOrSingle(form.cityIds, cityId),
    zoneIds: listOrSingle(form.zoneIds, zoneId),
    coveredZipCodes: listOrSingle(form.coveredZipCodes, postalCode),
  }));
export type StoredMerchantForm = z.infer<typeof editor>;

const store = z.object({
  name: optionalText,
  email: optionalText,
  phone: optionalText,
  status: optionalText,
  address: optionalText,
  website: optionalText,
});

const assignment = z.object({
  city: optionalText,
  zones: listOf(place),
  postalCodes: texts,
});

const contact = z.object({ fullName: optionalText, email: optionalText, phone: optionalText });

/** One store of the operator. The server may leave out any of the sections. */
export const tenantMerchantDetailSchema = z.object({
  merchant: store.optional().catch(undefined),
  /** Null if the server has left it out, undefined if it cannot be read. */
  editor: editor.nullable().default(null).optional().catch(undefined),
  assignment: assignment.optional().catch(undefined),
  delivery: z.object({ current: optionalRate }).optional().catch(undefined),
  contact: contact.optional().catch(undefined),
});
export type TenantMerchantDetail = z.infer<typeof tenantMerchantDetailSchema>;
