import { addressGeoName } from '@/business/orders/addressNames';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import type { AddressGeography, CustomerSavedLocation } from '../addresses';
import { useCustomerSavedLocation } from '../addresses.queries';
import { addressFirstCopy } from './addressFirst.copy';
import { deliveryAddressCopy, undeliveredCopy, undeliveredTo } from './deliveryAddress.copy';
import { useCustomerAreas } from './deliveryAreas.queries';

/** What is wrong with the customer's address, and the way to put it right. */
export type AddressObstacle = { title: string; body: string; action: string; open: () => void };

/**
 * What keeps every store from delivering: there is no address, it has neither area nor position, or its operator has
 * closed the area. Undefined when the address is not to blame, or not known yet.
 *
 * It is looked for only where nothing can be ordered, because it takes a request to learn that an area is closed.
 */
export function useAddressObstacle(isNothingDelivered: boolean | undefined): AddressObstacle | undefined {
  const { language } = useI18n();
  const { data: location } = useCustomerSavedLocation();
  const isAreaClosed = useIsAreaClosed(isNothingDelivered ? location?.address?.geography : undefined);
  if (!isNothingDelivered || !location) return undefined;

  if (location.hasValidAddress === false) {
    const { title, body } = addressFirstCopy[language];
    return { title, body, action: title, open: () => openScreen('/(customer)/delivery-address') };
  }
  const { hasPlace, title, body } = undeliveredText(location, language);
  if (!location.address || (hasPlace && !isAreaClosed)) return undefined;
  const open = () => openScreen({ pathname: '/(customer)/delivery-address', params: { open: 'form' } });
  return { title, body, action: deliveryAddressCopy[language].editAddress, open };
}

/** Areas close and open while customers look for a store. */
const AREAS_POLLING_MS = 60_000;

/** Whether the area of an address, or its street, is missing among those that can be chosen now. */
function useIsAreaClosed(geography: AddressGeography | undefined): boolean {
  const { placeId = '', tenantId, zoneId, areaId, streetId } = geography ?? {};
  const { data: areas } = useCustomerAreas(zoneId ? { placeId, zoneId } : undefined, AREAS_POLLING_MS);
  const { data: streets } = useCustomerAreas(
    areaId && streetId ? { placeId, parentId: areaId, areaId: streetId } : undefined,
    AREAS_POLLING_MS,
  );
  const isAreaMissing =
    areas !== undefined &&
    // The area may stand on a later page.
    areas.items.length === areas.total &&
    !areas.items.some((area) => area.tenantId === tenantId && (!areaId || area.areaId === areaId));
  return isAreaMissing || streets?.total === 0;
}

/** What to say of an address to which nothing can be delivered. `hasPlace` says whether it has an area or a position. */
export function undeliveredText({ address, coordinates }: CustomerSavedLocation, language: Language) {
  const { geography, cityName = '' } = address ?? {};
  const copy = undeliveredCopy[language];
  const area = addressGeoName(geography?.names?.area, language);
  const hasArea = Boolean(area || geography?.areaId || geography?.zoneId);
  const hasPlace = hasArea || coordinates !== null;
  if (!hasArea) return { hasPlace, title: copy.noArea, body: copy.chooseArea };
  const place = area || addressGeoName(geography?.names?.place, language) || cityName;
  return { hasPlace, title: undeliveredTo[language](place), body: copy.elsewhere };
}
