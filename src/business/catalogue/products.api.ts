/*
 * Reads the merchant's product catalogue and sends the changes to it. Both reads share one
 * request, and its answer is mapped to products under a store id. Create and update pass through
 * writtenProduct, which wraps the one product that comes back as a catalogue of one, so that the
 * same mapping can check it. A delete hands nothing back.
 */
import { readWith } from '@/core/answers';
import { call } from '@/core/call';
import { asRecord, asString } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { requireMerchant } from '../stores/merchantStore';
import { type MerchantCatalogProduct, mapMerchantCatalogProducts } from './merchantProducts';
import { type ImageFile, uploadProductImage } from './productImage';
import { type MerchantProductInput, mutateMerchantProduct, type ProductWrite, unclearAnswer } from './productWrites';

/** Requests for the products of the merchant's own store. */
export const products = {
  async list(session: MobileSession, storeId?: string): Promise<MerchantCatalogProduct[]> {
    return (await products.catalog(session, storeId)).products;
  },

  /** The products, with the currency in which new ones are priced. */
  async catalog(session: MobileSession, storeId = session.storeId || session.id) {
    // The store id that gets this far is used for the mapping alone; the request is built from the
    // session. An empty session.storeId falls back to session.id as a missing one does.
    requireMerchant(session, 'products.list');
    const answer = await http({ path: '/api/merchant/products', ...call(session), answer: anyRecord });
    const found = readWith((catalog) => mapMerchantCatalogProducts(catalog, storeId), answer);
    return { products: found, currency: asString(answer.currencyCode) };
  },

  async create(session: MobileSession, input: MerchantProductInput): Promise<MerchantCatalogProduct> {
    return writtenProduct(session, { action: 'create', input });
  },

  async update(
    session: MobileSession,
    productId: string,
    { expectedUpdatedAt, ...input }: MerchantProductInput & { expectedUpdatedAt: string },
  ): Promise<MerchantCatalogProduct> {
    // The version has been split off from the input, so it travels beside the product's fields and
    // not among them.
    return writtenProduct(session, { action: 'update', productId, expectedUpdatedAt, input });
  },

  async delete(session: MobileSession, productId: string, expectedUpdatedAt: string): Promise<void> {
    await mutateMerchantProduct(session, { action: 'delete', productId, expectedUpdatedAt });
  },

  async uploadImage(session: MobileSession, image: ImageFile): Promise<{ url: string }> {
    requireMerchant(session, 'products.uploadImage');
    return uploadProductImage(session, image);
  },
};

/** The product that the server answers after a write, checked by the same rules as a whole catalogue. */
async function writtenProduct(session: MobileSession, write: ProductWrite): Promise<MerchantCatalogProduct> {
  // This call stays outside the try block, so that its own errors reach the caller unchanged.
  const { product, catalogVersion } = await mutateMerchantProduct(session, write);
  const { updatedAt: generatedAt, currencyCode } = asRecord(product);
  // The product's own updatedAt serves as the time of the whole catalogue.
  const catalog = { generatedAt, catalogVersion, currencyCode, products: [product] };
  try {
    const [written] = readWith((answer) => mapMerchantCatalogProducts(answer, session.storeId ?? ''), catalog);
    if (written) return written;
  } catch {
    // The server has stored the product all the same, so this is no refusal.
  }
  throw unclearAnswer(session);
}
