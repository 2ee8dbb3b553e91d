import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import type { CustomerBackendCart } from '@/checkout/cart';
import { useAddCustomerCartItem } from '@/checkout/cart.queries';
import type { OrderRevisionDraftItem } from '@/checkout/revision/revisionDraft';
import { saveCustomerOrderRevisionProduct } from '@/checkout/revision/storedRevision';
import { refusalDetails } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { randomUuid } from '@/platform/randomId';
import { isRefusal } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { configuratorCopy } from '../configurator/configurator.copy';
import type { CustomerProduct } from '../marketplace';
import { priceInCart } from './storefront';
import { storefrontCopy } from './storefront.copy';

/** An order that is being changed. A product chosen for it goes there and not into the cart. */
type RevisedOrder = { orderId: string; expectedUpdatedAt: string };

/** The time from opening the storefront to leaving it, also for a moment. */
type StorefrontVisit = { active: boolean };

type Destination = {
  storeId: string;
  revision: RevisedOrder | undefined;
  returnToRevision: () => void;
  /** Reads the menu anew: prices and dishes may have changed while somebody was choosing. */
  refresh: () => unknown;
};

const isSoldOut = (refusal: unknown) => refusalDetails(refusal).code === 'PRODUCT_UNAVAILABLE';

/** The product that a person configures, and where it goes when they are done. */
export function useConfigurator({ storeId, revision, returnToRevision, refresh }: Destination) {
  const { user } = useAuth();
  const { language } = useI18n();
  const { mutateAsync: addToCart } = useAddCustomerCartItem();
  const tellFailure = useFailureDialog();
  const [product, setProduct] = useState<CustomerProduct | null>(null);
  const visit = useRef<StorefrontVisit>({ active: false });
  /** The sheet covers the basket, so nobody sees there what a press has done whose answer was lost. */
  const form = useRef('');
  const text = storefrontCopy[language];

  const close = () => setProduct(null);

  function open(chosen: CustomerProduct) {
    form.current = randomUuid();
    setProduct(chosen);
  }

  useFocusEffect(
    useCallback(() => {
      const begun = { active: true };
      visit.current = begun;
      return () => {
        begun.active = false;
        setProduct(null);
      };
    }, []),
  );

  async function handleConfiguredProduct(item: OrderRevisionDraftItem) {
    if (!user) return;
    if (revision) return handOver(revision, user.id, item);
    const { productId, quantity, variantId, options, addOns } = item;
    let cart: CustomerBackendCart;
    try {
      cart = await addToCart({ productId, quantity, variantId, options, addOns, form: form.current });
    } catch (error) {
      if (isRefusal(error)) {
        // A menu without it leaves it as it is here.
        setProduct((shown) => shown && { ...shown, isAvailable: !isSoldOut(error) });
        void refresh();
      }
      return tellFailure(text.addToCart, error, { explain: whyNotAdded });
    }
    close();
    void refresh();
    premiumAlert(text.addedToCart, text.addedToCartBody, undefined, {
      variant: 'success',
      icon: 'checkmark-circle',
      // An offer may have ended since the price was shown.
      detail: priceInCart(cart, productId, language),
    });
  }

  /** In the app's own words: the server's are often in English, and about ids. */
  function whyNotAdded(refusal: unknown): string {
    return isSoldOut(refusal) ? configuratorCopy[language].unavailable : text.addFailed;
  }

  /** A person who has gone elsewhere meanwhile is neither brought back nor told. */
  async function handOver({ orderId, expectedUpdatedAt }: RevisedOrder, userId: string, item: OrderRevisionDraftItem) {
    const { current: ownVisit } = visit;
    try {
      if (!expectedUpdatedAt) throw new Error('The version of the order is not known.');
      await saveCustomerOrderRevisionProduct({ orderId, userId, storeId, expectedUpdatedAt, item });
    } catch {
      if (ownVisit.active) sayFailed();
      return;
    }
    if (!ownVisit.active) return;
    close();
    returnToRevision();
  }

  function sayFailed() {
    premiumAlert(text.cartUnavailable, text.addFailed, undefined, { variant: 'error', icon: 'alert-circle' });
  }

  const { onPress: confirm, busy } = useSinglePress(handleConfiguredProduct);
  return { product, open, close, confirm, busy };
}
