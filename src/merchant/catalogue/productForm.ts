import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import type { MerchantProductInput } from '@/business/catalogue/productWrites';
import { pictureAddress } from '@/core/environment';
import { readMinorAmount } from '@/ui/input/digits';

/** Limits of the catalogue's schema: with more photos or a longer name, the saved catalogue could not be read again. */
export const MAX_PHOTOS = 12;
export const MAX_NAME_LENGTH = 160;

export type ProductFormState = {
  name: string;
  /** In major units (pounds or dollars), as typed. */
  price: string;
  categoryId: string;
  description: string;
  isActive: boolean;
  /** Photo addresses. The first is the product's main picture. */
  photos: string[];
};

/** The user's changes to the photos, kept apart so that photos added by a colleague stay. */
export type PhotoChanges = { added: string[]; removed: string[]; first?: string };

export type ProductChanges = Partial<Omit<ProductFormState, 'photos'>> & { photos?: PhotoChanges };

export function toFormState(product: MerchantCatalogProduct | undefined): ProductFormState {
  return {
    name: product?.name ?? '',
    price: product ? String(product.price) : '',
    categoryId: product?.categoryId ?? '',
    description: product?.description ?? '',
    isActive: product?.isActive ?? true,
    photos: withPhotoChanges([product?.imageUrl ?? '', ...(product?.imageUrls ?? [])], undefined),
  };
}

export function withChanges(form: ProductFormState, { photos, ...fields }: ProductChanges): ProductFormState {
  return { ...form, ...fields, photos: withPhotoChanges(form.photos, photos) };
}

function withPhotoChanges(stored: string[], { added, removed, first = '' }: PhotoChanges = { added: [], removed: [] }) {
  // The server may list a photo with its own address, of which the upload has answered only the path.
  const photos = new Map([...stored, ...added].map((url) => [pictureAddress(url.trim()), url.trim()]));
  for (const url of ['', ...removed]) photos.delete(pictureAddress(url));
  const top = photos.get(pictureAddress(first));
  return top === undefined ? [...photos.values()] : [...new Set([top, ...photos.values()])];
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

/** What is wrong with a field. Also the key of its message. */
export type ProductFault =
  | 'nameRequired'
  | 'priceRequired'
  | 'priceUnreadable'
  | 'pricePositive'
  | 'priceTooHigh'
  | 'categoryRequired'
  | 'imageRequired'
  | 'tooManyImages';
export type ProductFaults = Partial<Record<keyof ProductFormState, ProductFault>>;

/** Highest price that the server accepts, in minor units. */
const MAX_PRICE_MINOR = 1e12;

/** The typed price in minor units as a text of digits, or what is wrong with it. */
export function readPrice(typed: string): { minor: string } | { fault: ProductFault } {
  if (typed.trim() === '') return { fault: 'priceRequired' };
  const minor = readMinorAmount(typed, 2);
  if (minor === undefined) return { fault: 'priceUnreadable' };
  if (Number(minor) > MAX_PRICE_MINOR) return { fault: 'priceTooHigh' };
  return { minor };
}

/** The request for the form's values, or the faults by field. */
export function readProductForm(form: ProductFormState): { input: MerchantProductInput } | { faults: ProductFaults } {
  const name = form.name.trim();
  const price = readPrice(form.price);
  const [imageUrl = ''] = form.photos;
  const found: [keyof ProductFormState, ProductFault | false][] = [
    ['photos', !imageUrl && 'imageRequired'],
    // Photos that a colleague adds in the meantime can exceed the limit.
    ['photos', form.photos.length > MAX_PHOTOS && 'tooManyImages'],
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
