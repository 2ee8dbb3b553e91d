import { addressGeoName } from '@/business/orders/addressNames';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import type { CustomerSavedLocation } from '../addresses';
import { deliveryAddressCopy, undeliveredCopy, undeliveredTo } from './deliveryAddress.copy';

type UndeliveredAddressProps = {
  location: CustomerSavedLocation;
  /** The server's message. */
  reason: string | undefined;
};

/** Says why there is no delivery price for the address, and leads to the address screen. */
export function UndeliveredAddress({ location, reason }: UndeliveredAddressProps) {
  const look = useV2Look();
  const { language } = look;
  const copy = undeliveredCopy[language];
  const { geography, cityName = '' } = location.address ?? {};
  const area = addressGeoName(geography?.names?.area, language);
  const hasArea = Boolean(area || geography?.areaId || geography?.zoneId);
  const place = area || addressGeoName(geography?.names?.place, language) || cityName;

  function openAddress() {
    const params = { next: 'payment', ...(!hasArea && { open: 'form' }) };
    openScreen({ pathname: '/(customer)/delivery-address', params });
  }

  return (
    <>
      <V2Notice
        tone="warning"
        title={hasArea ? undeliveredTo[language](place) : copy.noArea}
        body={[reason, hasArea ? copy.elsewhere : copy.chooseArea].filter(Boolean).join(' ')}
        {...look}
      />
      <V2Button
        kind="secondary"
        icon="location-outline"
        label={deliveryAddressCopy[language].editAddress}
        onPress={openAddress}
        {...look}
      />
    </>
  );
}
