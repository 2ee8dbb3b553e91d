/*
 * Reads and changes the categories of a merchant's store. Each write first reads the whole
 * catalogue, takes its version and sends that along as the expected one. Adding a category may
 * turn into restoring an archived one, in which case `create` hands over to `update`, which reads
 * the catalogue again. Answers are checked against the schemas before anything is returned.
 */
import { z } from 'zod';
import { apiErrorForStatus, beforeSending } from '@/core/apiError';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { isDate, type MobileSession } from '@/core/session/record';
import { requireMerchant } from '../stores/merchantStore';
import { isCategoryNamed } from './categoryName';

export type StoreCategory = { id: string; name: string };

const categorySchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  status: z.enum(['ACTIVE', 'ARCHIVED']),
  updatedAt: z.string().refine(isDate),
});
/**
 * The version may be null here, and then null is also what the next write sends as expected. After
 * a write it has to be a string.
 */
const catalogSchema = z.object({ catalogVersion: z.string().nullable(), categories: z.array(categorySchema) });
const writtenAnswer = z.object({ ok: z.literal(true), catalogVersion: z.string(), category: categorySchema });

export type MerchantCategory = z.infer<typeof categorySchema>;
export type CategoryCatalog = z.infer<typeof catalogSchema>;
export type WrittenCategory = z.infer<typeof writtenAnswer>;

/**
 * Includes archived categories, which `create` has to search, so a caller that shows them must
 * filter.
 */
const readCatalog = (session: MobileSession) =>
  http({ path: '/api/merchant/catalog', ...call(session), answer: catalogSchema });

/** Requests for the categories into which a merchant sorts the store's products. */
export const categories = {
  /** The active categories, without the archived ones. */
  async list(session: MobileSession): Promise<MerchantCategory[]> {
    requireMerchant(session, 'categories.list');
    const { categories: all } = await readCatalog(session);
    return all.filter(({ status }) => status === 'ACTIVE');
  },

  /** Adds a category. An archived one with this name comes back instead, together with its products. */
  async create(session: MobileSession, name: string): Promise<MerchantCategory> {
    requireMerchant(session, 'categories.create');
    const { catalogVersion: expectedCatalogVersion, categories: all } = await beforeSending(readCatalog(session));
    // Only archived categories are compared. Typing "rice" finds an archived "أرز / Rice", while
    // "Rice pudding" finds nothing and is added as new.
    const archived = all.find((one) => one.status === 'ARCHIVED' && isCategoryNamed(one.name, name));
    // The record was read a moment ago, so its updatedAt is the one that `update` expects to find.
    if (archived) return categories.update(session, archived, { status: 'ACTIVE' });
    const { category } = await http({
      method: 'POST',
      path: '/api/merchant/catalog/categories',
      ...call(session),
      body: { expectedCatalogVersion, name },
      answer: writtenAnswer,
    });
    return category;
  },

  /**
   * Renames, archives or restores a category. Fails with a conflict (409) if a colleague has changed it since it was
   * read.
   */
  async update(
    session: MobileSession,
    { id: categoryId, updatedAt: expectedUpdatedAt }: Pick<MerchantCategory, 'id' | 'updatedAt'>,
    changes: Partial<Pick<MerchantCategory, 'name' | 'status'>>,
  ): Promise<MerchantCategory> {
    requireMerchant(session, 'categories.update');
    const { catalogVersion: expectedCatalogVersion, categories: all } = await beforeSending(readCatalog(session));
    // Id and time must both match exactly. If the caller saw 10:00 and the record now says 10:05,
    // or is no longer in the catalogue, this is false.
    const isAsSeen = all.some(({ id, updatedAt }) => id === categoryId && updatedAt === expectedUpdatedAt);
    // Thrown before the PATCH, so nothing has been written when the caller gets this conflict.
    if (!isAsSeen) throw apiErrorForStatus(409, session.locale);
    // The expected time is sent as well, because the category can still change between the read
    // above and this request. Only the given changes are in the body: archiving sends a status and
    // no name.
    const { category } = await http({
      method: 'PATCH',
      path: '/api/merchant/catalog/categories/{categoryId}',
      values: { categoryId },
      ...call(session),
      body: { expectedCatalogVersion, expectedUpdatedAt, ...changes },
      answer: writtenAnswer,
    });
    return category;
  },
};
