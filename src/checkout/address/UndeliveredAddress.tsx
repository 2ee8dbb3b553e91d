import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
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
  const { language } = useI18n();
  const { title, body, open } = undeliveredText(location, language);

  function openAddress() {
    openScreen({ pathname: '/(customer)/delivery-address', params: { next: 'payment', open } });
  }

  return (
    <>
      {/* Other stores may deliver there, so the server's reason says what is wrong. */}
      <V2Notice tone="warning" title={reason || title} body={body} />
      <V2Button
        kind="secondary"
        icon="location-outline"
        label={deliveryAddressCopy[language].editAddress}
        onPress={openAddress}
      />
    </>
  );
}
