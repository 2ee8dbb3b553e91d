import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { isDate, type MobileSession } from '@/core/session/record';
import { getMobileSessionRevision } from '@/core/session/revision';
import { type StoreCategory, storeCategoriesObserver } from './storeCategoriesQuery';

const categorySchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  status: z.enum(['ACTIVE', 'ARCHIVED']),
  updatedAt: z.string().refine(isDate),
});
const catalogSchema = z.object({ catalogVersion: z.string().nullable(), categories: z.array(categorySchema) });
const writtenAnswer = z
  .object({ ok: z.literal(true), catalogVersion: z.string(), category: categorySchema })
  .nullable()
  .catch(null);

type Category = z.infer<typeof categorySchema>;
export type CategoryCatalog = z.infer<typeof catalogSchema>;
export type WrittenCategory = NonNullable<z.infer<typeof writtenAnswer>>;

/** What one merchant, in one session, has read of the store's categories. A write needs it and uses it up. */
type Reading = {
  identity: string;
  revision: number;
  catalog?: CategoryCatalog;
  /** Counts reads and writes: a read that another one overtook is out of date. */
  turn: number;
  isWriting: boolean;
};
let reading: Reading | undefined;

const refusals: Record<Language, string> = {
  ar: 'حدّث الكتالوج ثم أعد المحاولة.',
  en: 'Refresh the catalog and try again.',
};
const refusal = ({ locale }: MobileSession) => new Error(refusals[locale]);

function readingOf(session: MobileSession, storeId = session.storeId): Reading {
  const identity = storeCategoriesObserver(session, storeId);
  if (!identity || session.role !== 'merchant' || !(session.accessToken || session.kxSession)) throw refusal(session);
  const revision = getMobileSessionRevision();
  if (reading?.identity !== identity || reading.revision !== revision) {
    reading = { identity, revision, turn: 0, isWriting: false };
  }
  return reading;
}

/** Writes on top of the list that was read last; afterwards the list has to be read again. */
async function write(
  session: MobileSession,
  categoryId: string | undefined,
  send: (
    expectedCatalogVersion: string | null,
    category: Category | undefined,
  ) => Promise<z.infer<typeof writtenAnswer>>,
  storeId?: string,
): Promise<StoreCategory> {
  const own = readingOf(session, storeId);
  const category = own.catalog?.categories.find(({ id }) => id === categoryId);
  if (!own.catalog || own.isWriting || (categoryId !== undefined && !category)) throw refusal(session);
  own.isWriting = true;
  own.turn += 1;
  try {
    const data = await send(own.catalog.catalogVersion, category);
    if (!data || (category && data.category.id !== category.id)) throw refusal(session);
    return idAndName(data.category);
  } finally {
    own.catalog = undefined;
    own.isWriting = false;
  }
}

const idAndName = ({ id, name }: Category): StoreCategory => ({ id, name });

/** The categories into which a merchant sorts the products of the store. */
export const categories = {
  async list(session: MobileSession, storeId: string): Promise<StoreCategory[]> {
    const own = readingOf(session, storeId);
    if (own.isWriting) throw refusal(session);
    own.turn += 1;
    const { turn } = own;
    try {
      const data = await http({
        path: '/api/merchant/catalog',
        ...call(session),
        answer: catalogSchema.nullable().catch(null),
      });
      if (!data || own !== reading || turn !== own.turn) throw refusal(session);
      own.catalog = data;
      return data.categories.filter(({ status }) => status === 'ACTIVE').map(idAndName);
    } catch (error) {
      if (turn === own.turn) own.catalog = undefined;
      throw error;
    }
  },

  async create(session: MobileSession, storeId: string, { name }: { name: string }): Promise<StoreCategory> {
    const send = (expectedCatalogVersion: string | null) =>
      http({
        method: 'POST',
        path: '/api/merchant/catalog/categories',
        ...call(session),
        body: { expectedCatalogVersion, name },
        answer: writtenAnswer,
      });
    return write(session, undefined, send, storeId);
  },

  /** Renames a category, archives it or brings it back. */
  async update(
    session: MobileSession,
    categoryId: string,
    { name, status }: Partial<Pick<Category, 'name' | 'status'>>,
  ): Promise<StoreCategory> {
    return write(session, categoryId, (expectedCatalogVersion, category) =>
      http({
        method: 'PATCH',
        path: '/api/merchant/catalog/categories/{categoryId}',
        values: { categoryId },
        ...call(session),
        body: { expectedCatalogVersion, expectedUpdatedAt: category?.updatedAt, name, status },
        answer: writtenAnswer,
      }),
    );
  },
};
