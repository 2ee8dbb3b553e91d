/*
 * Stores unfinished edits of the product form as partial changes, and tells whether such a draft
 * already matches a product of the catalogue.
 */
import { z } from 'zod';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { createDraftStorage, type EditedRecord } from '../editorDrafts';
import { inputOf, isProductStored } from './productCommands';
import { type ProductChanges, readProductForm, toFormState, withChanges } from './productForm';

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

/** Whether a draft has already been saved as this product. The photos of a new one may have got another address. */
export function isProductSaved(changes: ProductChanges, product: MerchantCatalogProduct, isNew: boolean): boolean {
  // A new product's changes are laid over an empty form, so a field never filled in stays empty
  // and is not borrowed from the product compared.
  const read = readProductForm(withChanges(toFormState(isNew ? undefined : product), changes));
  if (!('input' in read)) return false;
  const { imageUrl, imageUrls } = inputOf(product);
  // For a new one, the product's own photos replace the draft's, which leaves the other fields to
  // decide.
  return isProductStored(isNew ? { ...read.input, imageUrl, imageUrls } : read.input, product);
}
