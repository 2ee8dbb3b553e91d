import { asRecord, isRecord } from '@/core/coercion';
import type { Language } from '@/core/market';

type NamePair = { ar: string | null; en: string | null };

const LEVELS = ['street', 'area', 'place', 'governorate'] as const;

/** Names of an address's street, area, place and governorate at the time it was used. */
export type GeographyNames = Partial<Record<(typeof LEVELS)[number], NamePair>>;

/** The names of the places that the server sends along with an order or another record. */
export function addressSnapshotGeographyNames(record: unknown): GeographyNames | undefined {
  const { addressGeography, geography } = asRecord(record);
  const { names } = asRecord(addressGeography ?? geography);
  if (!isRecord(names)) return undefined;

  const found: GeographyNames = {};
  for (const level of LEVELS) {
    const { ar, en } = asRecord(names[level]);
    if (isName(ar) || isName(en)) found[level] = { ar: textOrNull(ar), en: textOrNull(en) };
  }
  return Object.keys(found).length > 0 ? found : undefined;
}

const isName = (value: unknown) => typeof value === 'string' && value !== '';
const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null);

export function addressGeoName(name: Partial<NamePair> | null | undefined, language: Language): string {
  const { ar, en } = name ?? {};
  return (language === 'ar' ? ar || en : en || ar) || '';
}

/**
 * The place names from street to governorate in one line. A name that two levels share appears once, and one that stands
 * in front of the line already is left out.
 */
export function snapshotGeographyLine(
  names: GeographyNames | null | undefined,
  language: Language,
  inFront?: string | null,
): string {
  const line = new Set(LEVELS.map((level) => addressGeoName(names?.[level], language)));
  line.delete(inFront ?? '');
  return joinParts([...line], language);
}

type AddressedOrder = {
  deliveryAddress?: string | null;
  deliveryHouseNumber?: string | null;
  deliveryAddressLine2?: string | null;
  deliveryGeographyNames?: GeographyNames | null;
  deliveryCity?: string | null;
  deliveryRegion?: string | null;
  deliveryZip?: string | null;
  deliveryCountry?: string | null;
};

export function localizedOrderAddress(order: AddressedOrder | null | undefined, language: Language): string {
  if (!order) return '';
  const places =
    snapshotGeographyLine(order.deliveryGeographyNames, language, order.deliveryAddress) ||
    // A city and its governorate often have the same name.
    [...new Set([order.deliveryCity, order.deliveryRegion])].filter(Boolean).join(', ');
  const house = [order.deliveryAddress, order.deliveryHouseNumber].filter(Boolean).join(' ');
  return joinParts([house, order.deliveryAddressLine2, places, order.deliveryZip, order.deliveryCountry], language);
}

function joinParts(parts: (string | null | undefined)[], language: Language): string {
  return parts.filter(Boolean).join(language === 'ar' ? '، ' : ', ');
}

type OptionalId = 'tenantId' | 'areaId' | 'zoneId' | 'streetId';
type AddressGeography = { governorateId: string; placeId: string } & Partial<Record<OptionalId, string | null>>;
type GeographySelection = { governorateId: string; placeId: string } & Partial<Record<OptionalId, string>>;

/** The ids of an address's places as requests send them. Ids that are not set are left out. */
export function addressGeographySelection(geography: AddressGeography | null | undefined): GeographySelection | null {
  if (!geography) return null;
  const { governorateId, placeId, tenantId, areaId, zoneId, streetId } = geography;
  return {
    governorateId,
    placeId,
    ...(tenantId && { tenantId }),
    ...(areaId && { areaId }),
    ...(zoneId && { zoneId }),
    ...(streetId && { streetId }),
  };
}
