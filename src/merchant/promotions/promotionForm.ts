import { currencyFractionDigits, majorText } from '@/core/money';
import { sameText } from '@/core/sameText';
import { normalizedNumericInput, readCount, readDecimal, readMinorAmount } from '@/ui/input/digits';
import {
  isSchedule,
  MAX_QUANTITY,
  type MerchantPromotion,
  type MerchantPromotionSnapshot,
  type PromotionScope,
  type PromotionType,
  type PromotionValue,
  promotionValues,
} from './promotion';

/** A promotion in the form of a request. Amounts are texts in major units, with all decimals of the currency. */
export type MerchantPromotionInput = {
  name: string;
  description: string;
  imageUrl?: string;
  type: PromotionType;
  appliesTo: PromotionScope;
  productIds: string[];
  categoryIds: string[];
  minSubtotal: string;
  startAt: string | null;
  endAt: string | null;
  stackingRule: MerchantPromotion['stackingRule'];
  couponCode: string | null;
  isActive: boolean;
} & Partial<Record<PromotionValue, string | number>>;

/** Holds the values of every type of promotion, so that switching between types loses nothing that was typed. */
export type MerchantPromotionForm = Record<PromotionValue, string> & {
  name: string;
  description: string;
  imageUrl: string;
  type: PromotionType;
  appliesTo: PromotionScope;
  productIds: string[];
  categoryIds: string[];
  minSubtotal: string;
  startAt: string;
  endAt: string;
  allowsStacking: boolean;
  couponCode: string;
  isActive: boolean;
};

/** Values of a new promotion. Prices start empty, since an unnoticed default would be charged to customers. */
const emptyPromotionForm: MerchantPromotionForm = {
  name: '',
  description: '',
  imageUrl: '',
  type: 'PERCENT',
  appliesTo: 'STORE_WIDE',
  percentOff: '10',
  amountOff: '',
  buyQty: '2',
  getQty: '1',
  secondItemPercentOff: '50',
  bundleQty: '3',
  bundlePrice: '',
  productIds: [],
  categoryIds: [],
  minSubtotal: '',
  startAt: '',
  endAt: '',
  allowsStacking: false,
  couponCode: '',
  isActive: true,
};

/** The form of a stored promotion. Inactive products and categories are left out, since they cannot be chosen again. */
export function toForm(
  promotion: MerchantPromotion | undefined,
  catalog: MerchantPromotionSnapshot['catalog'] | undefined,
): MerchantPromotionForm {
  if (!promotion) return emptyPromotionForm;
  const { stackingRule, ...stored } = inputOf(promotion);
  const products = new Set(catalog?.products.flatMap(({ id, isActive }) => (isActive ? id : [])));
  const categories = new Set(catalog?.categories.flatMap(({ id, status }) => (status === 'ACTIVE' ? id : [])));
  const values = promotionValues[promotion.type].map((value) => [value, typedText(stored[value])]);
  return {
    ...emptyPromotionForm,
    percentOff: '',
    ...stored,
    ...Object.fromEntries(values),
    imageUrl: stored.imageUrl ?? '',
    minSubtotal: promotion.minSubtotal.minor === 0n ? '' : typedText(stored.minSubtotal),
    startAt: stored.startAt ?? '',
    endAt: stored.endAt ?? '',
    couponCode: stored.couponCode ?? '',
    allowsStacking: stackingRule === 'ALLOW',
    productIds: stored.productIds.filter((id) => products.has(id)),
    categoryIds: stored.categoryIds.filter((id) => categories.has(id)),
  };
}

const typedText = (value: string | number | undefined) => String(value ?? '').replace(/\.0+$/, '');

/** Free delivery always applies to the whole store. */
export function scopeOf({ type, appliesTo }: Pick<MerchantPromotionForm, 'type' | 'appliesTo'>): PromotionScope {
  return type === 'FREE_DELIVERY' ? 'STORE_WIDE' : appliesTo;
}

/** What is wrong with a field. Also the key of its message. */
export type PromotionFault =
  | 'nameRequired'
  | 'imageRequired'
  | 'couponRequired'
  | 'couponUnreadable'
  | 'percentUnreadable'
  | 'piecesUnreadable'
  | 'amountRequired'
  | 'minimumUnreadable'
  | 'productRequired'
  | 'categoryRequired'
  | 'endsTooSoon';
export type PromotionFaults = Partial<Record<keyof MerchantPromotionForm, PromotionFault>>;

type ValueReader = { fault: PromotionFault; read: (typed: string, currency: string) => string | number | undefined };

/** A stored percentage, such as a third, may have as many decimals as a number holds. */
const MOST_DECIMALS = 20;

const percentage: ValueReader = {
  fault: 'percentUnreadable',
  read(typed) {
    const percent = Number(readDecimal(typed, MOST_DECIMALS) ?? 0);
    return percent > 0 && percent <= 100 ? percent : undefined;
  },
};
const pieces: ValueReader = {
  fault: 'piecesUnreadable',
  read(typed) {
    const count = readCount(typed) ?? 0;
    return count > 0 && count <= MAX_QUANTITY ? count : undefined;
  },
};
const price: ValueReader = {
  fault: 'amountRequired',
  read(typed, currency) {
    const amount = readAmount(typed, currency);
    return amount && /[1-9]/.test(amount) ? amount : undefined;
  },
};

const readers: Record<PromotionValue, ValueReader> = {
  percentOff: percentage,
  secondItemPercentOff: percentage,
  buyQty: pieces,
  getQty: pieces,
  bundleQty: pieces,
  amountOff: price,
  bundlePrice: price,
};

/** Most digits before the decimal point that the server accepts. */
const MAX_WHOLE_DIGITS = 12;

function readAmount(typed: string, currency: string): string | undefined {
  const digits = currencyFractionDigits(currency);
  const minor = readMinorAmount(typed, digits);
  if (minor === undefined || minor.length > MAX_WHOLE_DIGITS + digits) return undefined;
  return majorText({ minor: BigInt(minor), currency });
}

/** The request for the form's values, or the faults by field. */
export function readPromotionForm(
  form: MerchantPromotionForm,
  { currency, isNew }: { currency: string; isNew: boolean },
): { input: MerchantPromotionInput } | { faults: PromotionFaults } {
  const name = form.name.trim();
  const code = normalizedNumericInput(form.couponCode).toUpperCase();
  const isCoupon = form.type === 'COUPON';
  const appliesTo = scopeOf(form);
  const productIds = appliesTo === 'PRODUCT' ? form.productIds : [];
  const categoryIds = appliesTo === 'CATEGORY' ? form.categoryIds : [];
  const minSubtotal = readAmount(form.minSubtotal.trim() || '0', currency);
  const values = promotionValues[form.type].map((field) => {
    const { read, fault } = readers[field];
    return { field, fault, value: read(form[field], currency) };
  });

  const found: (readonly [keyof MerchantPromotionForm, PromotionFault | false])[] = [
    ['imageUrl', isNew && !form.imageUrl && 'imageRequired'],
    ['name', !name && 'nameRequired'],
    ['couponCode', isCoupon && !/^[A-Z0-9][A-Z0-9_-]*$/.test(code) && (code ? 'couponUnreadable' : 'couponRequired')],
    ['productIds', appliesTo === 'PRODUCT' && productIds.length === 0 && 'productRequired'],
    ['categoryIds', appliesTo === 'CATEGORY' && categoryIds.length === 0 && 'categoryRequired'],
    ...values.map(({ field, fault, value }) => [field, value === undefined && fault] as const),
    ['minSubtotal', minSubtotal === undefined && 'minimumUnreadable'],
    ['endAt', !isSchedule(form.startAt, form.endAt) && 'endsTooSoon'],
  ];
  const faults = Object.fromEntries(found.filter(([, fault]) => fault));
  if (minSubtotal === undefined || Object.keys(faults).length > 0) return { faults };
  return {
    input: {
      name,
      description: form.description.trim(),
      imageUrl: form.imageUrl || undefined,
      type: form.type,
      appliesTo,
      ...Object.fromEntries(values.map(({ field, value }) => [field, value])),
      productIds: [...productIds].sort(),
      categoryIds: [...categoryIds].sort(),
      minSubtotal,
      startAt: momentText(form.startAt),
      endAt: momentText(form.endAt),
      stackingRule: form.allowsStacking ? 'ALLOW' : 'DISALLOW',
      couponCode: isCoupon ? code : null,
      isActive: form.isActive,
    },
  };
}

const momentText = (moment: string | null) => (moment ? new Date(moment).toISOString() : null);

/** The stored promotion in the form of a request. */
export function inputOf(promotion: MerchantPromotion): MerchantPromotionInput {
  const values = promotionValues[promotion.type].map((field) => {
    const value = promotion[field];
    return [field, typeof value === 'object' ? majorText(value) : value];
  });
  const { name, description, imageUrl, type, appliesTo, stackingRule, couponCode, isActive } = promotion;
  return {
    name,
    type,
    appliesTo,
    stackingRule,
    couponCode,
    isActive,
    ...Object.fromEntries(values),
    description: description.trim(),
    imageUrl: imageUrl || undefined,
    productIds: [...promotion.productIds].sort(),
    categoryIds: [...promotion.categoryIds].sort(),
    minSubtotal: majorText(promotion.minSubtotal),
    startAt: momentText(promotion.startAt),
    endAt: momentText(promotion.endAt),
  };
}

/** Equal for two versions of a promotion that hold the same. A server may renew the version with each sale. */
export const contentsOf = (promotion: MerchantPromotion | undefined) => promotion && JSON.stringify(inputOf(promotion));

/**
 * Whether the promotion is stored as `input` asked for. `before` is the promotion that was changed, and missing for a new
 * one. A server may list each picture with another address, so one that the user has left as it was does not count beside
 * what was changed.
 */
export function isPromotionStored(
  input: MerchantPromotionInput,
  promotion: MerchantPromotion,
  before?: MerchantPromotion,
): boolean {
  const differingIn = (one: MerchantPromotion) =>
    Object.entries(inputOf(one)).flatMap(([field, value]) => (sameText(value, { ...input }[field]) ? [] : field));
  const changed = before && differingIn(before);
  const isPictureMeant = changed?.length === 0 || changed?.includes('imageUrl');
  return differingIn(promotion).every((field) => field === 'imageUrl' && !isPictureMeant);
}
