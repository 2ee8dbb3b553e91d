import { z } from 'zod';
import { readPart } from '@/core/answers';
import { ApiError, beforeSending } from '@/core/apiError';
import { call } from '@/core/call';
import { isRecord, type JsonRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';

export type MerchantProductInput = {
  name: string;
  /** In major units (pounds or dollars). */
  price: number;
  categoryId: string;
  description?: string;
  /** The first picture of the gallery. */
  imageUrl: string;
  imageUrls?: string[];
  isActive: boolean;
};

/**
 * The product's `updatedAt` as the user saw it, so that a change does not overwrite what a colleague has done since.
 */
type SeenProduct = { productId: string; expectedUpdatedAt: string };

export type ProductWrite =
  | { action: 'create'; input: MerchantProductInput }
  | ({ action: 'update'; input: MerchantProductInput } & SeenProduct)
  | ({ action: 'delete' } & SeenProduct);

const refusals: Record<Language, string> = {
  ar: 'حدّث الكتالوج وراجع بيانات المنتج ثم أعد المحاولة.',
  en: 'Refresh the catalog, review the product, and try again.',
};

/** What a write names of the current catalogue. */
const versionsSchema = z.object({
  products: listAnswer(z.object({ id: z.string(), updatedAt: z.string() })),
  catalogVersion: z.string().nullable(),
});
type Versions = z.infer<typeof versionsSchema>;

/** An answer that does not tell what was stored. It has no status, so that the caller looks at the catalogue. */
export const unclearAnswer = ({ locale }: MobileSession) => new ApiError(refusals[locale], 'UNKNOWN');

/**
 * Creates, changes or deletes a product, based on the current catalogue version. Fails with a conflict (409) if the
 * product is no longer as the user saw it. The server checks both versions again, in case a colleague writes at the
 * same moment.
 */
export async function mutateMerchantProduct(session: MobileSession, write: ProductWrite): Promise<JsonRecord> {
  const refusal = () => new Error(refusals[session.locale]);
  if (session.role !== 'merchant' || !session.storeId || !session.tenantId) throw refusal();
  if (write.action !== 'create' && !(write.productId && write.expectedUpdatedAt)) throw refusal();
  if (write.action !== 'delete' && !(Number.isFinite(write.input.price) && write.input.price >= 0)) throw refusal();

  const catalog = await beforeSending(http({ path: '/api/merchant/products', ...call(session), answer: anyRecord }));
  const versions = readPart<Versions>('catalogue', versionsSchema, catalog);
  if (!versions) throw refusal();
  if (write.action !== 'create' && !isAsSeen(versions, write)) {
    throw new ApiError(refusals[session.locale], 'UNKNOWN', 409);
  }

  const answer = await send(session, write, versions.catalogVersion);
  if (!isRecord(answer) || answer.ok !== true) throw unclearAnswer(session);
  return answer;
}

function isAsSeen({ products }: Versions, { productId, expectedUpdatedAt }: SeenProduct): boolean {
  return products.some(({ id, updatedAt }) => id === productId && updatedAt === expectedUpdatedAt);
}

function send(session: MobileSession, write: ProductWrite, expectedCatalogVersion: string | null): Promise<unknown> {
  if (write.action === 'create') {
    const body = { expectedCatalogVersion, ...productBody(write.input) };
    return http({ ...call(session), method: 'POST', path: '/api/merchant/products', body, answer: z.unknown() });
  }
  const { productId, expectedUpdatedAt } = write;
  const versions = { expectedCatalogVersion, expectedUpdatedAt };
  return http({
    ...call(session),
    method: write.action === 'update' ? 'PATCH' : 'DELETE',
    path: '/api/merchant/products/{productId}',
    values: { productId },
    body: write.action === 'update' ? { ...versions, ...productBody(write.input) } : versions,
    answer: z.unknown(),
  });
}

function productBody({
  name,
  price,
  categoryId,
  description = '',
  imageUrl,
  imageUrls,
  isActive,
}: MerchantProductInput) {
  return { name, price: String(price), categoryId, description, imageUrl, imageUrls, isActive };
}
