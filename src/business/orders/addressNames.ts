import { asRecord, isRecord } from '@/core/coercion';
import type { Language } from '@/core/market';

type NamePair = { ar: string | null; en: string | null };

const LEVELS = ['street', 'area', 'place', 'governorate'] as const;

/** What the places of an address were called when it was used. */
export type GeographyNames = Partial<Record<(typeof LEVELS)[number], NamePair>>;

/** The names that the server sends along with an order or another record. */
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

/** From the street to the governorate. A name that two of them share is written once. */
export function snapshotGeographyLine(names: GeographyNames | null | undefined, language: Language): string {
  const line = LEVELS.map((level) => addressGeoName(names?.[level], language));
  return joinParts([...new Set(line)], language);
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
    snapshotGeographyLine(order.deliveryGeographyNames, language) ||
    // A city and its governorate often have one name.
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

/** The chosen places as every address sent to the server carries them. An id that is not set is left out. */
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
