import { normalizedNumericInput, readDecimal } from '@/ui/input/digits';
import type { StoredMerchantForm } from './merchantDetail';
import type { MerchantBody } from './merchantEditor.api';
import type { TenantCoverage } from './partners';

/** Fields that belong to the store. An operator can fill them in only for a new store. */
type StoreFields = Record<
  | ('name' | 'description' | 'logoUrl' | 'coverImageUrl' | 'storeCategoryId' | 'newCategoryName' | 'address')
  | ('phone' | 'email' | 'website' | 'vatNumber')
  | ('contactName' | 'contactEmail' | 'contactPhone' | 'contactRole')
  | ('ownerName' | 'ownerEmail' | 'ownerPhone' | 'ownerRole'),
  string
>;

export type CoverageChoice = { cityIds: string[]; zoneIds: string[]; coveredZipCodes: string[] };

/** The operator's form for a store. Numbers are kept as typed text. */
export type TenantMerchantDraft = StoreFields &
  CoverageChoice & {
    codEnabled: boolean;
    deliveryRateType: 'FIXED' | 'PERCENT';
    /** Undefined after its type was changed, until a new value is typed: a percentage must not be sent as an amount. */
    deliveryRateValue: string | undefined;
    revenueShareMode: 'DEFAULT' | 'OVERRIDE';
    revenueShareValue: string;
    status: 'ACTIVE' | 'INACTIVE';
    inactiveReason: string;
  };

type DeliveryFields = Pick<TenantMerchantDraft, 'deliveryRateType' | 'deliveryRateValue'>;

/** Id of the choice for a new category, whose name is typed in `newCategoryName`. */
export const NEW_CATEGORY = '__new__';

type Stored = Partial<StoredMerchantForm>;

/** The form for a stored store, or an empty one. */
export function tenantMerchantDraftOf(stored: Stored = {}): TenantMerchantDraft {
  const { contactName, contactEmail, contactPhone, contactRole, ownerName, ownerEmail, ownerPhone } = stored;
  const share = stored.merchantRevenueShareOverride;
  return {
    name: stored.name ?? '',
    description: stored.description ?? '',
    logoUrl: stored.logoUrl ?? stored.imageUrl ?? '',
    coverImageUrl: stored.coverImageUrl ?? '',
    storeCategoryId: stored.storeCategoryId ?? '',
    newCategoryName: '',
    address: stored.address ?? '',
    phone: stored.phone ?? '',
    email: stored.email ?? contactEmail ?? '',
    website: stored.website ?? '',
    vatNumber: stored.vatNumber ?? '',
    contactName: contactName ?? ownerName ?? '',
    contactEmail: contactEmail ?? ownerEmail ?? '',
    contactPhone: contactPhone ?? ownerPhone ?? '',
    contactRole: contactRole ?? '',
    ownerName: ownerName ?? contactName ?? '',
    ownerEmail: ownerEmail ?? contactEmail ?? '',
    ownerPhone: ownerPhone ?? contactPhone ?? '',
    ownerRole: stored.ownerRole ?? contactRole ?? '',

    codEnabled: stored.codEnabled ?? true,
    cityIds: stored.cityIds ?? [],
    zoneIds: stored.zoneIds ?? [],
    coveredZipCodes: stored.coveredZipCodes ?? [],
    ...deliveryFieldsOf(stored.deliveryRate),
    revenueShareMode: share ? 'OVERRIDE' : 'DEFAULT',
    revenueShareValue: String(share?.value ?? ''),
    status: stored.status?.toUpperCase() === 'INACTIVE' ? 'INACTIVE' : 'ACTIVE',
    inactiveReason: stored.inactiveReason ?? '',
  };
}

/** The fee as the form holds it. A rate of type "NONE" may still contain an old value, which must not become a fee. */
function deliveryFieldsOf(rate: Stored['deliveryRate']): DeliveryFields {
  if (!rate || rate.type === 'NONE') return { deliveryRateType: 'FIXED', deliveryRateValue: '0' };
  const deliveryRateType = rate.type.includes('PERCENT') ? 'PERCENT' : 'FIXED';
  return { deliveryRateType, deliveryRateValue: String(rate.value) };
}

/**
 * The places that can be selected now: zones of the selected cities, and postal codes of the selected cities and zones.
 * A zone whose city is unknown can always be selected, as its stores would lose it otherwise.
 */
export function offeredCoverage({ cities, zones }: TenantCoverage, { cityIds, zoneIds }: CoverageChoice) {
  const offeredZones = zones.filter(({ cityId }) => !cityId || cityIds.includes(cityId));
  const codes = [
    ...cities.filter(({ id }) => cityIds.includes(id)).flatMap(({ zipCodes }) => zipCodes),
    ...offeredZones.filter(({ id }) => zoneIds.includes(id)).flatMap(({ postalCodes }) => postalCodes),
  ];
  return { cities, zones: offeredZones, postalCodes: [...new Set(codes)] };
}

/**
 * Removes selected zones and postal codes that lie in no selected place any more. While the operator's coverage is
 * unknown, nothing is removed.
 */
export function pruneCoverage<Choice extends CoverageChoice>(
  choice: Choice,
  coverage: TenantCoverage | undefined,
): Choice {
  if (!coverage) return choice;
  const zoneIds = choice.zoneIds.filter((id) => offeredCoverage(coverage, choice).zones.some((zone) => zone.id === id));
  const { postalCodes } = offeredCoverage(coverage, { ...choice, zoneIds });
  return { ...choice, zoneIds, coveredZipCodes: choice.coveredZipCodes.filter((code) => postalCodes.includes(code)) };
}

/** Whether a typed percentage is more than the whole. Text that cannot be read is not. */
export const isAbove100 = (percentage = '') => Number(readDecimal(percentage, 2)) > 100;

/** The typed number, or undefined if it cannot be read exactly or is a percentage above 100. */
function readRate(value: string, isPercent: boolean): number | undefined {
  const typed = readDecimal(value, 2);
  return typed === undefined || (isPercent && isAbove100(typed)) ? undefined : Number(typed);
}

export function readDeliveryFee({ deliveryRateType, deliveryRateValue }: DeliveryFields): number | undefined {
  if (deliveryRateValue === undefined) return undefined;
  return deliveryRateValue.trim() === '' ? 0 : readRate(deliveryRateValue, deliveryRateType === 'PERCENT');
}

/** An empty field is undefined and not 0, because with a share of 0 the store would get no money. */
export function readRevenueShare({ revenueShareValue }: TenantMerchantDraft): number | undefined {
  return readRate(revenueShareValue, true);
}

/** The request body, or undefined while one of the numbers cannot be read. */
export function merchantBody(form: TenantMerchantDraft): MerchantBody | undefined {
  const { deliveryRateType, deliveryRateValue, revenueShareMode, revenueShareValue, ...fields } = form;
  const fee = readDeliveryFee(form);
  const share = revenueShareMode === 'OVERRIDE' ? readRevenueShare(form) : null;
  if (fee === undefined || share === undefined) return undefined;
  const texts = Object.entries(fields).map(([key, value]) => [key, typeof value === 'string' ? value.trim() : value]);
  return {
    ...(Object.fromEntries(texts) as typeof fields),
    vatNumber: normalizedNumericInput(form.vatNumber),
    inactiveReason: form.status === 'INACTIVE' ? form.inactiveReason.trim() : '',
    deliveryRate: { type: deliveryRateType, value: fee },
    merchantRevenueShareOverride: share === null ? null : { type: 'PERCENTAGE', value: share },
  };
}
