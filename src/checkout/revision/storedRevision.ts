import { z } from 'zod';
import { parseStored } from '@/core/coercion';
import { listOf } from '@/core/listOf';
import { storage } from '@/platform/storage';
import { boundedQuantity, type OrderRevisionDraftItem } from './revisionDraft';

// While an order is edited, the customer may go to its store to add a product. Either screen may be closed by the time
// the other one needs its data, so the draft and the chosen product are stored on the device.

export type OrderRevisionAddress = z.infer<typeof addressSchema>;

/** The customer, store, order and version that a stored record belongs to. It is ignored for any other. */
type RevisionOwner = {
  orderId: string;
  userId: string;
  storeId: string;
  expectedUpdatedAt: string;
};

type DraftFields = RevisionOwner & { items: OrderRevisionDraftItem[]; address: OrderRevisionAddress };
type ProductFields = RevisionOwner & { item: OrderRevisionDraftItem };

type CustomerOrderRevisionDraft = DraftFields & { savedAt: string };
type CustomerOrderRevisionProductHandoff = ProductFields & { savedAt: string };

const draftKey = (orderId: string) => `nolto:customer-order-revision-draft:v1:${orderId}`;
const productKey = (orderId: string) => `nolto:customer-order-revision-product:v1:${orderId}`;

const LIFETIME_MS = 10 * 60 * 1000;

const text = z.string().trim().catch('');
const requiredText = z.string().trim().min(1);

const selectionsSchema = listOf(z.object({ groupId: requiredText, id: requiredText }));

const itemSchema = z.object({
  key: requiredText,
  productId: requiredText,
  productName: requiredText,
  quantity: z.unknown().transform(boundedQuantity),
  variantId: text.transform((id) => id || null),
  options: selectionsSchema,
  addOns: selectionsSchema,
});

export const addressSchema = z.object({
  address: text,
  addressHouseNumber: text,
  addressLine2: text,
  addressCity: text,
  addressRegion: text,
  addressZip: text,
  addressCountry: text,
  addressNotes: text,
});

const freshTime = z.string().refine((savedAt) => {
  const age = Date.now() - Date.parse(savedAt);
  return age >= 0 && age <= LIFETIME_MS;
});

const ownedRecord = {
  orderId: requiredText,
  userId: requiredText,
  storeId: requiredText,
  expectedUpdatedAt: requiredText,
  savedAt: freshTime,
};
const draftSchema = z.object({
  ...ownedRecord,
  items: listOf(itemSchema).refine((items) => items.length > 0),
  address: addressSchema,
});
const productSchema = z.object({ ...ownedRecord, item: itemSchema });

export async function saveCustomerOrderRevisionDraft(draft: DraftFields): Promise<CustomerOrderRevisionDraft> {
  const saved = { ...draft, savedAt: new Date().toISOString() };
  await storage.write(draftKey(draft.orderId), JSON.stringify(saved));
  return saved;
}

export function readCustomerOrderRevisionDraft(
  orderId: string,
  userId: string,
  expectedUpdatedAt: string,
): Promise<CustomerOrderRevisionDraft | null> {
  return readRecord(draftKey(orderId), draftSchema, { orderId, userId, expectedUpdatedAt });
}

/** Deletes the draft and the chosen product, so that nothing of them turns up in a later edit. */
export async function clearCustomerOrderRevisionDraft(orderId: string): Promise<void> {
  await Promise.all([storage.remove(productKey(orderId)), storage.remove(draftKey(orderId))]);
}

export async function saveCustomerOrderRevisionProduct(product: ProductFields): Promise<void> {
  const saved = { ...product, savedAt: new Date().toISOString() };
  await storage.write(productKey(product.orderId), JSON.stringify(saved));
}

function readCustomerOrderRevisionProduct(
  orderId: string,
  userId: string,
  storeId: string,
  expectedUpdatedAt: string,
): Promise<CustomerOrderRevisionProductHandoff | null> {
  return readRecord(productKey(orderId), productSchema, { orderId, userId, storeId, expectedUpdatedAt });
}

/**
 * Adds the product that was chosen in the store to the draft. It stays stored until it is acknowledged; if the app is
 * closed in between, its key keeps it from being added twice.
 */
export async function persistCustomerOrderRevisionProduct(
  fields: DraftFields,
): Promise<{ draft: CustomerOrderRevisionDraft; handoff: CustomerOrderRevisionProductHandoff } | null> {
  const { orderId, userId, storeId, expectedUpdatedAt, items } = fields;
  const handoff = await readCustomerOrderRevisionProduct(orderId, userId, storeId, expectedUpdatedAt);
  if (!handoff) return null;
  const isIn = items.some(({ key }) => key === handoff.item.key);
  const draft = await saveCustomerOrderRevisionDraft({ ...fields, items: isIn ? items : [...items, handoff.item] });
  return { draft, handoff };
}

/** Deletes the stored product, unless another one has been chosen since. */
export async function acknowledgeCustomerOrderRevisionProduct(
  handoff: CustomerOrderRevisionProductHandoff,
): Promise<void> {
  const key = productKey(handoff.orderId);
  const stored = parseRecord(await storage.read(key), productSchema, handoff);
  if (stored?.savedAt === handoff.savedAt && stored.item.key === handoff.item.key) await storage.remove(key);
}

/** For a draft the store does not matter: the order has only one. */
type Reader = Omit<RevisionOwner, 'storeId'> & { storeId?: string };

/** Reads a stored record. One that is damaged, expired or about something else is removed. */
async function readRecord<Stored extends RevisionOwner>(
  key: string,
  schema: z.ZodType<Stored>,
  reader: Reader,
): Promise<Stored | null> {
  const stored = await storage.read(key);
  const record = parseRecord(stored, schema, reader);
  if (stored !== null && !record) await storage.remove(key);
  return record;
}

function parseRecord<Stored extends RevisionOwner>(
  stored: string | null,
  schema: z.ZodType<Stored>,
  reader: Reader,
): Stored | null {
  const { data } = schema.safeParse(parseStored(stored));
  const isOwn =
    data?.orderId === reader.orderId &&
    data.userId === reader.userId &&
    data.storeId === (reader.storeId ?? data.storeId) &&
    data.expectedUpdatedAt === reader.expectedUpdatedAt;
  return isOwn ? data : null;
}
