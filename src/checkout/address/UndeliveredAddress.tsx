import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import type { CustomerSavedLocation } from '../addresses';
import type { CheckoutQuote } from '../quote';
import { reviewCopy } from '../review/review.copy';
import { lacksMore, useUndeliveredText } from './addressObstacle';
import { deliveryAddressCopy, undeliveredCopy } from './deliveryAddress.copy';

type UndeliveredAddressProps = {
  location: CustomerSavedLocation;
  /** Left out where the address is too incomplete for a price. */
  quote?: Partial<CheckoutQuote>;
};

/** Says why the basket cannot be delivered to the address, and leads to the form of the address. */
export function UndeliveredAddress({ location, quote: { reason, items = [] } = {} }: UndeliveredAddressProps) {
  const { language } = useI18n();
  const copy = undeliveredCopy[language];
  const text = useUndeliveredText(location.address, location.coordinates !== null);
  // One of several stores may deliver there, only not together with the others.
  const isOfSeveral =
    new Set(items.map(({ merchantId }) => merchantId)).size > 1 &&
    items.some(({ available, unavailableReason }) => available && !unavailableReason) &&
    !text.isNowhere;

  function explain(): { title: string; body?: string; open?: string } {
    if (lacksMore(location, text.open)) return { title: reviewCopy[language].missingAddress };
    // Their customer may choose another address, but is not asked to correct this one.
    return isOfSeveral ? { title: copy.notTogether, body: copy.oneStore } : text;
  }
  const { title, body, open } = explain();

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
        label={deliveryAddressCopy[language][location.address?.street ? 'editAddress' : 'addAddress']}
        onPress={openAddress}
      />
    </>
  );
}
