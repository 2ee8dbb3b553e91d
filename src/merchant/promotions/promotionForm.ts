import { majorText, minorDigits } from '@/core/money';
import { normalizedNumericInput, readCount, readDecimal, readMinorAmount } from '@/ui/input/digits';
import {
  isSchedule,
  type MerchantPromotion,
  MOST_PIECES,
  type PromotionScope,
  type Promotions,
  type PromotionType,
  type PromotionValue,
  promotionValues,
} from './promotion';

/** What a request says of a promotion. Amounts are in whole units, with all their decimals. */
export type PromotionInput = {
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

/** Holds the values of every type, so that nobody who looks at another type loses what was typed. */
export type PromotionForm = Record<PromotionValue, string> & {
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

/** Prices are for the store to name: whatever stood there would be sold at. */
const newPromotion: PromotionForm = {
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

/** Without what the store no longer sells: it cannot be chosen again, either. */
export function promotionFormOf(
  promotion: MerchantPromotion | undefined,
  catalog: Promotions['catalog'] | undefined,
): PromotionForm {
  if (!promotion) return newPromotion;
  const { stackingRule, ...stored } = inputOf(promotion);
  const products = new Set(catalog?.products.flatMap(({ id, isActive }) => (isActive ? id : [])));
  const categories = new Set(catalog?.categories.flatMap(({ id, status }) => (status === 'ACTIVE' ? id : [])));
  const values = promotionValues[promotion.type].map((value) => [value, typedText(stored[value])]);
  return {
    ...newPromotion,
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

/** The delivery of an order is free for all that is in it. */
export function scopeOf({ type, appliesTo }: Pick<PromotionForm, 'type' | 'appliesTo'>): PromotionScope {
  return type === 'FREE_DELIVERY' ? 'STORE_WIDE' : appliesTo;
}

/** A name for what is wrong with a field. */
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
export type PromotionFaults = Partial<Record<keyof PromotionForm, PromotionFault>>;

type ValueReader = { fault: PromotionFault; read: (typed: string, currency: string) => string | number | undefined };

const percentage: ValueReader = {
  fault: 'percentUnreadable',
  read(typed) {
    const percent = Number(readDecimal(typed, 2) ?? 0);
    return percent > 0 && percent <= 100 ? percent : undefined;
  },
};
const pieces: ValueReader = {
  fault: 'piecesUnreadable',
  read(typed) {
    const count = readCount(typed) ?? 0;
    return count > 0 && count <= MOST_PIECES ? count : undefined;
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

/** More digits than these the server does not take. */
const LONGEST_AMOUNT = 12;

function readAmount(typed: string, currency: string): string | undefined {
  const digits = minorDigits(currency);
  const minor = readMinorAmount(typed, digits);
  if (minor === undefined || minor.length > LONGEST_AMOUNT + digits) return undefined;
  return majorText({ minor: BigInt(minor), currency });
}

/** What to ask the server for, or what is wrong with which field. */
export function readPromotionForm(
  form: PromotionForm,
  { currency, isNew }: { currency: string; isNew: boolean },
): { input: PromotionInput } | { faults: PromotionFaults } {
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

  const found: (readonly [keyof PromotionForm, PromotionFault | false])[] = [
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

/** The promotion as it would be sent without any change. */
function inputOf(promotion: MerchantPromotion): PromotionInput {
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

/** The promotion is stored as it was asked for. */
export function isStored(input: PromotionInput, promotion: MerchantPromotion): boolean {
  return Object.entries(inputOf(promotion)).every(
    ([field, value]) => JSON.stringify(value) === JSON.stringify({ ...input }[field]),
  );
}
