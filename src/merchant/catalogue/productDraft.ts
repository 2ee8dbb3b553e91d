import { z } from 'zod';
import { storage } from '@/platform/storage';

const KEY = '@nolto_sy_product_draft';

const draftSchema = z.object({
  owner: z.string(),
  form: z.string(),
  /** Nothing for a new product. */
  productId: z.string().optional(),
  /** The version of the product that was on view. */
  updatedAt: z.string().optional(),
  changes: z
    .object({
      name: z.string(),
      price: z.string(),
      categoryId: z.string(),
      description: z.string(),
      isActive: z.boolean(),
      photos: z.object({ added: z.array(z.string()), removed: z.array(z.string()), first: z.string().optional() }),
    })
    .partial(),
});

export type ProductDraft = z.infer<typeof draftSchema>;

/** What is being typed. Android may end the app while somebody looks for a picture. */
export const productDraft = {
  async keep(draft: ProductDraft): Promise<void> {
    await storage.write(KEY, JSON.stringify(draft)).catch(() => undefined);
  },

  async forget(): Promise<void> {
    await storage.remove(KEY).catch(() => undefined);
  },

  async find(owner: string): Promise<ProductDraft | undefined> {
    try {
      const draft = draftSchema.parse(JSON.parse((await storage.read(KEY)) ?? 'null'));
      return draft.owner === owner ? draft : undefined;
    } catch {
      return undefined;
    }
  },
};
