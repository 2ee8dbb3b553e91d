import { z } from 'zod';
import { optionalString } from '@/core/coercion';
import { optionalText, texts } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { optionalRate } from './partners';

/** Each id once. */
const ids = texts.transform((list) => [...new Set(list.flatMap((id) => optionalString(id.trim()) ?? []))]);

const orOne = (list: string[], one: string | undefined) => (list.length > 0 || !one ? list : [one]);

/** The store as the operator's form holds it. */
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

    // What the operator decides.
    codEnabled: z.boolean().catch(true),
    cityIds: ids,
    cityId: optionalText,
    zoneIds: ids,
    zoneId: optionalText,
    coveredZipCodes: ids,
    postalCode: optionalText,
    deliveryRate: optionalRate,
    /** In percent. Without one the rule for all stores holds. */
    merchantRevenueShareOverride: z
      .object({ type: optionalText, value: z.number().optional().catch(undefined) })
      .nullable()
      .catch(null),
    status: optionalText,
    inactiveReason: optionalText,

    /** A change names it as it came. */
    version: z.unknown().optional(),
  })
  // Older records know only one place of each kind.
  .transform(({ cityId, zoneId, postalCode, ...form }) => ({
    ...form,
    cityIds: orOne(form.cityIds, cityId),
    zoneIds: orOne(form.zoneIds, zoneId),
    coveredZipCodes: orOne(form.coveredZipCodes, postalCode),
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
  zones: listOf(z.object({ id: z.string(), name: optionalText })),
  postalCodes: texts,
});

const contact = z.object({ fullName: optionalText, email: optionalText, phone: optionalText });

/** One store of the operator, from several sides. The server may leave each of them out. */
export const tenantMerchantDetailSchema = z.object({
  merchant: store.optional().catch(undefined),
  editor: editor.optional().catch(undefined),
  assignment: assignment.optional().catch(undefined),
  delivery: z.object({ current: optionalRate }).optional().catch(undefined),
  contact: contact.optional().catch(undefined),
});
export type TenantMerchantDetail = z.infer<typeof tenantMerchantDetailSchema>;
