import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import type { CustomerSavedLocation } from '../addresses';
import { undeliveredText } from './addressObstacle';
import { deliveryAddressCopy } from './deliveryAddress.copy';

type UndeliveredAddressProps = {
  location: CustomerSavedLocation;
  /** The server's message. */
  reason: string | undefined;
};

/** Says why nothing can be delivered to the address, and leads to its form. */
export function UndeliveredAddress({ location, reason }: UndeliveredAddressProps) {
  const look = useV2Look();
  const { language } = look;
  const { hasPlace, title, body } = undeliveredText(location, language);
  // Other stores may deliver there, so the server's reason alone says what is wrong.
  const text = hasPlace && reason ? { title: reason, body } : { title, body: [reason, body].filter(Boolean).join(' ') };

  function openAddress() {
    openScreen({ pathname: '/(customer)/delivery-address', params: { next: 'payment', open: 'form' } });
  }

  return (
    <>
      <V2Notice tone="warning" {...text} {...look} />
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
