import { z } from 'zod';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { createDraftStorage, type EditedRecord } from '../editorDrafts';
import { isStored } from './productCommands';
import { type ProductChanges, productFormOf, readProductForm, withChanges } from './productForm';

export type EditedProduct = EditedRecord<MerchantCatalogProduct, ProductChanges>;

export const productDraft = createDraftStorage<ProductChanges>(
  '@nolto_sy_product_form',
  z
    .object({
      name: z.string(),
      price: z.string(),
      categoryId: z.string(),
      description: z.string(),
      isActive: z.boolean(),
      photos: z.object({ added: z.array(z.string()), removed: z.array(z.string()), first: z.string().optional() }),
    })
    .partial(),
);

/** No two new products share a photo: each upload has an address of its own. */
export function isProductSaved(changes: ProductChanges, product: MerchantCatalogProduct, isNew: boolean): boolean {
  const read = readProductForm(withChanges(productFormOf(isNew ? undefined : product), changes));
  return 'input' in read && isStored(read.input, product);
}
