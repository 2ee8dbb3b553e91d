import { useEffect, useState } from 'react';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { mobileSessionOwner } from '@/core/session/revision';
import { useSession } from '@/ui/reads/useSession';
import { isStored } from './productCommands';
import { type ProductDraft, productDraft } from './productDraft';
import { type ProductChanges, productFormOf, readProductForm, withChanges } from './productForm';

/** A product to change, or the form of a new one. */
export type EditedProduct = {
  form: string;
  product?: MerchantCatalogProduct;
  /** What was typed before the app ended. */
  changes?: ProductChanges;
  /** The product has changed since then. */
  isOutdated?: boolean;
};

/** Which product is being edited: after the app has ended in the middle of it, the same one as before. */
export function useEditedProduct(products: MerchantCatalogProduct[] | undefined) {
  const owner = mobileSessionOwner(useSession('merchant'));
  const [edited, setEdited] = useState<EditedProduct>();
  const [draft, setDraft] = useState<ProductDraft>();

  useEffect(() => {
    if (owner) void productDraft.find(owner).then(setDraft);
  }, [owner]);

  useEffect(() => {
    if (!draft || !products) return;
    setDraft(undefined);
    if (isSaved(draft, products)) return void productDraft.forget();
    const { form, productId, updatedAt, changes } = draft;
    const product = products.find(({ id }) => id === productId);
    if (edited || (productId && !product)) return;
    setEdited({ form, product, changes, isOutdated: product?.updatedAt !== updatedAt });
  }, [draft, products, edited]);

  return {
    edited,
    edit: setEdited,
    close() {
      void productDraft.forget();
      setEdited(undefined);
    },
  };
}

/** The app ended before the server's answer. No two new products share a photo: each upload has an address of its own. */
function isSaved({ productId, changes }: ProductDraft, products: MerchantCatalogProduct[]): boolean {
  return products.some((product) => {
    if (productId && productId !== product.id) return false;
    const read = readProductForm(withChanges(productFormOf(productId ? product : undefined), changes));
    return 'input' in read && isStored(read.input, product);
  });
}

/** Keeps what is being changed, also while the workspace is built anew. Whoever closes the editor forgets it. */
export function useKeptDraft({ form, productId, updatedAt, changes }: Omit<ProductDraft, 'owner'>): void {
  const owner = mobileSessionOwner(useSession('merchant'));

  useEffect(() => {
    if (!owner || Object.keys(changes).length === 0) return;
    void productDraft.keep({ owner, form, productId, updatedAt, changes });
  }, [owner, form, productId, updatedAt, changes]);
}
