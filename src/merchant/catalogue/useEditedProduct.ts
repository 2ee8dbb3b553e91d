import { useEffect, useState } from 'react';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { mobileSessionOwner } from '@/core/session/revision';
import { useSession } from '@/ui/reads/useSession';
import { type ProductDraft, productDraft } from './productDraft';
import type { ProductChanges } from './productForm';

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

  if (draft && products) {
    const { form, productId, updatedAt, changes } = draft;
    const product = products.find(({ id }) => id === productId);
    setDraft(undefined);
    if (!edited && (product || !productId)) {
      setEdited({ form, product, changes, isOutdated: product?.updatedAt !== updatedAt });
    }
  }

  return {
    edited,
    edit: setEdited,
    close() {
      void productDraft.forget();
      setEdited(undefined);
    },
  };
}

/** Keeps what is being changed, also while the workspace is built anew. Whoever closes the editor forgets it. */
export function useKeptDraft({ form, productId, updatedAt, changes }: Omit<ProductDraft, 'owner'>): void {
  const owner = mobileSessionOwner(useSession('merchant'));

  useEffect(() => {
    if (!owner || Object.keys(changes).length === 0) return;
    void productDraft.keep({ owner, form, productId, updatedAt, changes });
  }, [owner, form, productId, updatedAt, changes]);
}
