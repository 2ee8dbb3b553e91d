import { readDecimal } from '@/ui/input/digits';
import type { StoredMerchantForm } from './merchantDetail';
import type { MerchantBody } from './merchantEditor.api';
import type { TenantCoverage } from './partners';

/** What the store keeps itself. An operator fills it in only for a new one. */
type OwnFields = Record<
  | ('name' | 'description' | 'logoUrl' | 'coverImageUrl' | 'storeCategoryId' | 'newCategoryName' | 'address')
  | ('phone' | 'email' | 'website' | 'vatNumber')
  | ('contactName' | 'contactEmail' | 'contactPhone' | 'contactRole')
  | ('ownerName' | 'ownerEmail' | 'ownerPhone' | 'ownerRole'),
  string
>;

export type CoverageChoice = { cityIds: string[]; zoneIds: string[]; coveredZipCodes: string[] };

/** A store as the operator's form holds it. Numbers stay as they were typed. */
export type TenantMerchantDraft = OwnFields &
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

/** Stands for a category that is yet to get the name typed beside it. */
export const NEW_CATEGORY = '__new__';

type Stored = Partial<StoredMerchantForm>;

/** The form begins with what is stored, that of a new store with nothing. */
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

/** A free delivery keeps the figure that stood there before, which must not become a fee. */
function deliveryFieldsOf(
  rate: Stored['deliveryRate'],
): Pick<TenantMerchantDraft, 'deliveryRateType' | 'deliveryRateValue'> {
  if (!rate || rate.type === 'NONE') return { deliveryRateType: 'FIXED', deliveryRateValue: '0' };
  const deliveryRateType = rate.type.includes('PERCENT') ? 'PERCENT' : 'FIXED';
  return { deliveryRateType, deliveryRateValue: String(rate.value) };
}

/** What can be chosen now: zones lie in the chosen cities, and postal codes in either. */
export function offeredCoverage({ cities, zones }: TenantCoverage, { cityIds, zoneIds }: CoverageChoice) {
  const offeredZones = zones.filter(({ cityId }) => cityId !== undefined && cityIds.includes(cityId));
  const codes = [
    ...cities.filter(({ id }) => cityIds.includes(id)).flatMap(({ zipCodes }) => zipCodes),
    ...offeredZones.filter(({ id }) => zoneIds.includes(id)).flatMap(({ postalCodes }) => postalCodes),
  ];
  return { cities, zones: offeredZones, postalCodes: [...new Set(codes)] };
}

/** Without what lies in no chosen place any more. A store loses nothing because the operator's own places are not known. */
export function withinOffer<Choice extends CoverageChoice>(
  choice: Choice,
  coverage: TenantCoverage | undefined,
): Choice {
  if (!coverage) return choice;
  const zoneIds = choice.zoneIds.filter((id) => offeredCoverage(coverage, choice).zones.some((zone) => zone.id === id));
  const { postalCodes } = offeredCoverage(coverage, { ...choice, zoneIds });
  return { ...choice, zoneIds, coveredZipCodes: choice.coveredZipCodes.filter((code) => postalCodes.includes(code)) };
}

/** An empty fee is none. What cannot be read exactly is not sent. */
function readRate(value: string, isPercent: boolean): number | undefined {
  const typed = readDecimal(value, 2);
  const number = Number(typed);
  return typed === undefined || (isPercent && number > 100) ? undefined : number;
}

export function readDeliveryFee({ deliveryRateType, deliveryRateValue }: TenantMerchantDraft): number | undefined {
  if (deliveryRateValue === undefined) return undefined;
  return deliveryRateValue.trim() === '' ? 0 : readRate(deliveryRateValue, deliveryRateType === 'PERCENT');
}

/** Nothing typed is no share of nothing: a store would go without its money. */
export function readRevenueShare({ revenueShareValue }: TenantMerchantDraft): number | undefined {
  return readRate(revenueShareValue, true);
}

/** The form as it is sent. Nothing while one of its numbers cannot be read. */
export function merchantBody(form: TenantMerchantDraft): MerchantBody | undefined {
  const { deliveryRateType, deliveryRateValue, revenueShareMode, revenueShareValue, ...fields } = form;
  const fee = readDeliveryFee(form);
  const share = revenueShareMode === 'OVERRIDE' ? readRevenueShare(form) : null;
  if (fee === undefined || share === undefined) return undefined;
  const texts = Object.entries(fields).map(([key, value]) => [key, typeof value === 'string' ? value.trim() : value]);
  return {
    ...(Object.fromEntries(texts) as typeof fields),
    inactiveReason: form.status === 'INACTIVE' ? form.inactiveReason.trim() : '',
    deliveryRate: { type: deliveryRateType, value: fee },
    merchantRevenueShareOverride: share === null ? null : { type: 'PERCENTAGE', value: share },
  };
}
