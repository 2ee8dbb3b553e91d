/*
 * Defines what a store's sign-up form holds, when its business part is complete, how operators are
 * chosen, and how the form becomes the request. These are plain functions without state: they
 * return new values and leave the form as it was.
 */
import type { MerchantDetails } from '../applicantSignUp.api';
import { emptyPerson, isFilled, isPhone, type PersonForm } from '../form/person';
import type { MerchantCategoryOption } from '../lists';
import { isOwnDeliveryComplete, noOwnDelivery, type OwnDelivery, ownDeliveryAnswer } from './ownDelivery';

export type MerchantRegistrationForm = PersonForm & {
  takesCash: boolean;
  legalName: string;
  companyPhone: string;
  categoryId: string;
  subcategoryId: string;
  ownDelivery: OwnDelivery;
  countryId: string;
  cityId: string;
  street: string;
  tenantIds: string[];
};

/**
 * Also the ground on which a kept form is laid, so a field that the kept one lacks starts with the
 * value given here.
 */
export const emptyMerchantForm: MerchantRegistrationForm = {
  ...emptyPerson,
  takesCash: true,
  legalName: '',
  companyPhone: '',
  categoryId: '',
  subcategoryId: '',
  ownDelivery: noOwnDelivery,
  countryId: '',
  cityId: '',
  street: '',
  tenantIds: [],
};

export function isBusinessComplete(
  form: MerchantRegistrationForm,
  category: MerchantCategoryOption | undefined,
): boolean {
  const { legalName, companyPhone, subcategoryId, ownDelivery } = form;
  // Undefined without a category, which is why it is compared with `true` below. A subcategory is
  // asked for only where the category requires one.
  const isKind = category && (!category.requiresSubcategory || subcategoryId !== '');
  return isFilled(legalName) && isPhone(companyPhone) && isKind === true && isOwnDeliveryComplete(ownDelivery);
}

const MOST_TENANTS = 20;

/** The first one chosen reviews the store; when it is taken back, the next one does. */
export function toggledTenant(chosen: readonly string[], id: string): string[] {
  if (chosen.includes(id)) return chosen.filter((other) => other !== id);
  // New ids go to the end, so the reviewer stays first. With 20 chosen, a further one is cut off
  // again and the selection remains as it was.
  return [...chosen, id].slice(0, MOST_TENANTS);
}

/** The chosen operators that serve the city. A single one counts as chosen. */
export function tenantsChosen(
  { tenantIds }: MerchantRegistrationForm,
  serving: readonly { id: string }[] = [],
): string[] {
  const [only, ...others] = serving;
  // Ignores `tenantIds` altogether. Otherwise the order of choosing is kept: [c, a] with a and b
  // serving gives [a], and nothing while the list is loading.
  if (only && others.length === 0) return [only.id];
  return tenantIds.filter((chosen) => serving.some(({ id }) => id === chosen));
}

/**
 * `requestedTenantIds` must come from `tenantsChosen`; the form's own `tenantIds` may lack the
 * single operator or name some that do not serve the city.
 */
export function merchantDetails(form: MerchantRegistrationForm, requestedTenantIds: string[]): MerchantDetails {
  const { takesCash: codEnabled, legalName, companyPhone, categoryId, subcategoryId, countryId, cityId, street } = form;
  return {
    business: { codEnabled, legalName, companyPhone, storeCategoryId: categoryId, subType: subcategoryId },
    address: { countryId, cityId, street },
    ownDelivery: ownDeliveryAnswer(form.ownDelivery),
    requestedTenantIds,
  };
}
