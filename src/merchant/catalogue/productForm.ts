import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import type { MerchantProductInput } from '@/business/catalogue/productWrites';
import { readMinorAmount } from '@/ui/input/digits';

/** A catalogue with more pictures of one product, or with a longer name, could not be read again. */
export const MOST_PHOTOS = 12;
export const LONGEST_NAME = 160;

export type ProductForm = {
  name: string;
  /** In major units (pounds or dollars), as typed. */
  price: string;
  categoryId: string;
  description: string;
  isActive: boolean;
  /** The first one stands for the product. */
  photos: string[];
};

/** What has been done to the photos, so that those of a colleague stay. */
export type PhotoChanges = { added: string[]; removed: string[]; first?: string };

export type ProductChanges = Partial<Omit<ProductForm, 'photos'>> & { photos?: PhotoChanges };

export function productFormOf(product: MerchantCatalogProduct | undefined): ProductForm {
  return {
    name: product?.name ?? '',
    price: product ? String(product.price) : '',
    categoryId: product?.categoryId ?? '',
    description: product?.description ?? '',
    isActive: product?.isActive ?? true,
    photos: withPhotoChanges([product?.imageUrl ?? '', ...(product?.imageUrls ?? [])], undefined),
  };
}

export function withChanges(form: ProductForm, { photos, ...fields }: ProductChanges): ProductForm {
  return { ...form, ...fields, photos: withPhotoChanges(form.photos, photos) };
}

function withPhotoChanges(stored: string[], { added, removed, first }: PhotoChanges = { added: [], removed: [] }) {
  const photos = [...new Set([...stored, ...added].map((url) => url.trim()))].filter(
    (url) => url !== '' && !removed.includes(url),
  );
  return first !== undefined && photos.includes(first) ? [first, ...photos.filter((url) => url !== first)] : photos;
}

export function withPhoto(changes: ProductChanges, change: 'add' | 'remove' | 'putFirst', url: string): ProductChanges {
  const { added, removed, first } = changes.photos ?? { added: [], removed: [] };
  const photos = {
    add: { added: [...added, url], removed, first },
    remove: { added, removed: [...removed, url], first },
    putFirst: { added, removed, first: url },
  }[change];
  return { ...changes, photos };
}

/** A name for what is wrong with a field. */
export type ProductFault =
  | 'nameRequired'
  | 'priceRequired'
  | 'priceUnreadable'
  | 'pricePositive'
  | 'priceTooHigh'
  | 'categoryRequired'
  | 'imageRequired';
export type ProductFaults = Partial<Record<keyof ProductForm, ProductFault>>;

/** In hundredths, more than which the server does not take. */
const HIGHEST_PRICE = 1e12;

/** The price in hundredths, as digits, or what is wrong with it. */
export function readPrice(typed: string): { minor: string } | { fault: ProductFault } {
  if (typed.trim() === '') return { fault: 'priceRequired' };
  const minor = readMinorAmount(typed, 2);
  if (minor === undefined) return { fault: 'priceUnreadable' };
  if (Number(minor) > HIGHEST_PRICE) return { fault: 'priceTooHigh' };
  return { minor };
}

/** What to ask the server for, or what is wrong with which field. */
export function readProductForm(form: ProductForm): { input: MerchantProductInput } | { faults: ProductFaults } {
  const name = form.name.trim();
  const price = readPrice(form.price);
  const [imageUrl = ''] = form.photos;
  const found: [keyof ProductForm, ProductFault | false][] = [
    ['photos', !imageUrl && 'imageRequired'],
    ['name', !name && 'nameRequired'],
    ['categoryId', !form.categoryId && 'categoryRequired'],
    ['price', 'fault' in price ? price.fault : price.minor === '0' && 'pricePositive'],
  ];
  const faults = Object.fromEntries(found.filter(([, fault]) => fault));
  if ('fault' in price || Object.keys(faults).length > 0) return { faults };
  return {
    input: {
      name,
      price: Number(price.minor) / 100,
      categoryId: form.categoryId,
      description: form.description.trim(),
      imageUrl,
      imageUrls: form.photos,
      isActive: form.isActive,
    },
  };
}
