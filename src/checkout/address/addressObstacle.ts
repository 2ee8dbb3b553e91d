import { addressGeoName } from '@/business/orders/addressNames';
import { isOutOfReach } from '@/catalogue/browse/storeCardTexts';
import { useStores } from '@/catalogue/stores.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import {
  type AddressGeography,
  type CustomerLocationAddress,
  type CustomerSavedLocation,
  hasDeliveryArea,
  mayBeSame,
} from '../addresses';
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
 * It is looked for only where nothing can be ordered, because it takes requests to learn that an area is closed, and
 * that no other store delivers there.
 */
export function useAddressObstacle(canOrderNothing: boolean | undefined): AddressObstacle | undefined {
  const { language } = useI18n();
  const { data } = useCustomerSavedLocation();
  const location = canOrderNothing ? data : undefined;
  const isAreaClosed = useIsAreaClosed(location?.address?.geography);
  const text = useUndeliveredText(location?.address, location?.coordinates !== null);
  const isSuspect = isAreaClosed || (location?.address != null && text.isNowhere);
  const { data: stores } = useStores({ enabled: isSuspect });

  if (location && lacksMore(location, text.open)) {
    const { title, body } = addressFirstCopy[language];
    return { title, body, action: title, open: () => openScreen('/(customer)/delivery-address') };
  }
  const isIncomplete = location?.hasValidAddress === false;
  if (!isIncomplete && !(isSuspect && stores?.every(isOutOfReach))) return undefined;
  const { title, body, open } = text;
  const openAddress = () => openScreen({ pathname: '/(customer)/delivery-address', params: { open } });
  return { title, body, action: deliveryAddressCopy[language].editAddress, open: openAddress };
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
    !areas.items.some((area) => mayBeSame(area.tenantId, tenantId) && mayBeSame(area.areaId, areaId));
  return isAreaMissing || streets?.total === 0;
}

/**
 * Whether an address that the server finds incomplete lacks more than its area or position, which is what `open` of
 * `useUndeliveredText` would lead to. The server does not say what it lacks.
 */
export const lacksMore = ({ address, hasValidAddress }: CustomerSavedLocation, open: string) =>
  !hasValidAddress && (!address?.street || open === 'form');

/** What to say of an address to which nothing can be delivered, and what its screen shows first to put that right. */
export function useUndeliveredText(address: CustomerLocationAddress | null | undefined, hasPosition: boolean) {
  const { language } = useI18n();
  const copy = undeliveredCopy[language];
  const { geography, cityName = '' } = address ?? {};
  const area = addressGeoName(geography?.names?.area, language);
  const hasArea = hasDeliveryArea(geography);
  const { data: areas } = useCustomerAreas(geography && !hasArea ? { placeId: geography.placeId } : undefined);

  const place = area || addressGeoName(geography?.names?.place, language) || cityName;
  const title = undeliveredTo[language](place);
  /** Whether nobody can tell where the address lies. */
  const isNowhere = !hasArea && !hasPosition;
  if (hasArea) return { title, body: copy.elsewhere, open: 'form', isNowhere };
  if (areas?.total !== 0) return { title: copy.noArea, body: copy.chooseArea, open: 'area', isNowhere };
  // Without areas, only a position says where to deliver.
  if (isNowhere) return { title, body: copy.takePosition, open: 'position', isNowhere };
  return { title, body: copy.otherAddress, open: 'form', isNowhere };
}
