import { z } from 'zod';
import { currencyCode } from '@/core/fields';
import { SUPPORTED_CURRENCIES } from '@/core/market';
import { currencyFractionDigits } from '@/core/money';

const filledText = z.string().trim().min(1);
/** The app sends an empty text for a category or picture that a product does not have, and many servers keep it. */
const textOrNone = z
  .string()
  .nullable()
  .transform((text) => text?.trim() || undefined);
const utcTime = z.iso.datetime();

const catalogProductSchema = z.object({
  id: filledText,
  name: filledText,
  priceMinor: z.int().nonnegative(),
  priceDecimal: z.string().regex(/^(0|[1-9]\d*)(\.\d{1,6})?$/),
  currencyCode,
  categoryId: textOrNone,
  isActive: z.boolean(),
  imageUrl: textOrNone,
  imageUrls: z.array(filledText).max(12).nullish(),
  description: z
    .string()
    .nullable()
    .transform((text) => text ?? ''),
  createdAt: utcTime,
  updatedAt: utcTime,
});

const merchantCatalogSchema = z.object({
  generatedAt: utcTime,
  catalogVersion: z.guid().nullable(),
  currencyCode,
  products: z.array(catalogProductSchema),
});

type CatalogProduct = z.output<typeof catalogProductSchema>;
/** The catalogue as the server sends it. */
export type MerchantCatalog = z.input<typeof merchantCatalogSchema>;
export type MerchantCatalogProduct = ReturnType<typeof mapCatalogProduct>;

/** Reads a merchant's catalogue whole or throws: a misread price would be charged to customers. */
export function mapMerchantCatalogProducts(answer: unknown, storeId: string): MerchantCatalogProduct[] {
  const store = filledText.parse(storeId);
  const catalog = merchantCatalogSchema.parse(answer);
  const ids = new Set(catalog.products.map(({ id }) => id));
  if (ids.size < catalog.products.length) throw new Error('MERCHANT_CATALOG_RESPONSE_INVALID');

  return catalog.products.map((product) => {
    if (!sharesCurrency(product, catalog)) throw new Error('MERCHANT_CATALOG_RESPONSE_INVALID');
    if (!pricesAgree(product)) throw new Error('MERCHANT_CATALOG_PRICE_MISMATCH');
    return mapCatalogProduct(product, store);
  });
}

function mapCatalogProduct(product: CatalogProduct, storeId: string) {
  const { imageUrl } = product;
  return {
    id: product.id,
    storeId,
    name: product.name,
    description: product.description,
    /** In major units (pounds or dollars). `priceCents` holds the same price in minor units. */
    price: Number(product.priceDecimal),
    priceCents: product.priceMinor,
    currency: product.currencyCode,
    categoryId: product.categoryId,
    isActive: product.isActive,
    isAvailable: product.isActive,
    imageUrl,
    imageUrls: product.imageUrls ?? (imageUrl ? [imageUrl] : undefined),
    createdAt: product.createdAt,
    updatedAt: product.updatedAt,
  };
}

type Priced = { currencyCode: string };

/**
 * Whether a product's currency is allowed in the catalogue: a store may price single products in the market's other
 * currency.
 */
export function sharesCurrency(product: Priced, catalog: Priced): boolean {
  const isOfMarket = (code: string) => SUPPORTED_CURRENCIES.some((currency) => currency === code);
  return (
    product.currencyCode === catalog.currencyCode ||
    (isOfMarket(product.currencyCode) && isOfMarket(catalog.currencyCode))
  );
}

function pricesAgree({ priceDecimal, priceMinor, currencyCode }: CatalogProduct): boolean {
  const digits = currencyFractionDigits(currencyCode);
  const [whole = '', fraction = ''] = priceDecimal.split('.');
  const minor = BigInt(whole + fraction.slice(0, digits).padEnd(digits, '0'));
  return minor === BigInt(priceMinor) && /^0*$/.test(fraction.slice(digits));
}
