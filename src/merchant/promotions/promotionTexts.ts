/*
 * Turns a promotion form into texts for people: units, names of targets and a full list of values
 * by label. The form holds only ids, so names are looked up in the catalogue of the snapshot. The
 * scope is taken from `scopeOf` throughout, so free delivery reads as store-wide whatever scope
 * the form still holds.
 */
import { localizedMerchantCategoryName } from '@/catalogue/categories/categoryNames';
import type { Language } from '@/core/market';
import { isPound } from '@/core/money';
import { formatDate } from '@/ui/locale/formatDate';
import { localeList } from '@/ui/locale/locale';
import {
  type MerchantPromotion,
  type MerchantPromotionSnapshot,
  type PromotionType,
  type PromotionValue,
  promotionValues,
} from './promotion';
import { type MerchantPromotionForm, scopeOf } from './promotionForm';
import { promotionEditorCopy, promotionScopeCopy, promotionTypeCopy } from './promotions.copy';

/** Unit of a value. Quantities have none. */
export function unitOf(field: PromotionValue | 'minSubtotal', currency: string, language: Language): string {
  if (field === 'percentOff' || field === 'secondItemPercentOff') return '%';
  if (field === 'buyQty' || field === 'getQty' || field === 'bundleQty') return '';
  // What is left are amounts of money: `amountOff`, `bundlePrice` and `minSubtotal`.
  return isPound(currency) ? promotionEditorCopy[language].pounds : currency;
}

/** Names of the chosen products or categories. Empty for the whole store. */
export function targetNames(
  form: MerchantPromotionForm,
  catalog: MerchantPromotionSnapshot['catalog'],
  language: Language,
): string {
  const scope = scopeOf(form);
  // Only the list that belongs to the scope is used, so products chosen before a switch to
  // categories are not named.
  return namesOf({ STORE_WIDE: [], PRODUCT: form.productIds, CATEGORY: form.categoryIds }[scope], catalog, language);
}

/**
 * Names of inactive products and categories that the promotion would lose by being saved, because the form leaves them
 * out. Empty if it loses none.
 */
export function namesTakenOut(
  stored: MerchantPromotion | undefined,
  form: MerchantPromotionForm,
  catalog: MerchantPromotionSnapshot['catalog'],
  language: Language,
): string {
  // After a change of scope the old targets go because the user chose so, which needs no notice.
  if (!stored || stored.appliesTo !== scopeOf(form)) return '';
  const kept = new Set([...form.productIds, ...form.categoryIds]);
  const active = [
    ...catalog.products.filter(({ isActive }) => isActive),
    ...catalog.categories.filter(({ status }) => status === 'ACTIVE'),
  ].map(({ id }) => id);
  // An active target that is no longer in the form was removed by the user and is not counted.
  // With a, b and c stored, only a in the form and only c inactive, just c is lost.
  const lost = [...stored.productIds, ...stored.categoryIds].filter((id) => !kept.has(id) && !active.includes(id));
  return namesOf(lost, catalog, language);
}

function namesOf(
  ids: string[],
  { products, categories }: MerchantPromotionSnapshot['catalog'],
  language: Language,
): string {
  const wanted = new Set(ids);
  // Names follow the order of the catalogue, products first, not the order of the ids. An id that
  // the catalogue lacks yields no name.
  const names = [...products, ...categories].flatMap(({ id, name }) =>
    wanted.has(id) ? localizedMerchantCategoryName(name, language) : [],
  );
  return localeList(names, language);
}

/**
 * Written as an object so that the compiler demands each value; a plain array could miss one
 * unnoticed. The order of the keys is the order of the texts.
 */
const allValues = Object.keys({
  percentOff: 0,
  amountOff: 0,
  buyQty: 0,
  getQty: 0,
  secondItemPercentOff: 0,
  bundleQty: 0,
  bundlePrice: 0,
} satisfies Record<PromotionValue, 0>) as PromotionValue[];

type Words = { language: Language; currency: string; catalog: MerchantPromotionSnapshot['catalog'] };

/** The form's values as texts by the label of their field, with a dash for those that do not apply. */
export function promotionTexts(
  form: MerchantPromotionForm,
  { language, currency, catalog }: Words,
): Record<string, string> {
  const copy = promotionEditorCopy[language];
  const yesOrNo = (is: boolean) => (is ? copy.yes : copy.no);
  const isOfType = (field: PromotionValue, type: PromotionType) => promotionValues[type].includes(field);
  // The outer trim removes the space that an empty unit leaves, so a quantity reads '2' and not '2
  // '.
  const amount = (field: PromotionValue | 'minSubtotal') =>
    form[field].trim() ? `${form[field].trim()} ${unitOf(field, currency, language)}`.trim() : '-';
  // The form keeps values of other types, so the type is checked first: a FIXED promotion shows a
  // dash for a percentage of 10 that is still in the form.
  const values = allValues.map((field) => [copy[field], isOfType(field, form.type) ? amount(field) : '-']);
  // The labels are the keys, so two fields with the same label would overwrite each other. The
  // scope's own name stands in when there are no target names.
  return {
    [copy.name]: form.name.trim() || '-',
    [copy.description]: form.description.trim() || '-',
    [copy.type]: promotionTypeCopy[language][form.type],
    [copy.couponCode]: (form.type === 'COUPON' && form.couponCode.trim().toUpperCase()) || '-',
    ...Object.fromEntries(values),
    [copy.minSubtotal]: amount('minSubtotal'),
    [copy.appliesTo]: targetNames(form, catalog, language) || promotionScopeCopy[language][scopeOf(form)],
    [copy.startAt]: formatDate(form.startAt, 'dateAndTime', language) || '-',
    [copy.endAt]: formatDate(form.endAt, 'dateAndTime', language) || '-',
    [copy.stacking]: yesOrNo(form.allowsStacking),
    [copy.active]: yesOrNo(form.isActive),
  };
}
