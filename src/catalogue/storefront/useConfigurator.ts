import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import type { CustomerBackendCart } from '@/checkout/cart';
import { useAddCustomerCartItem } from '@/checkout/cart.queries';
import type { OrderRevisionDraftItem } from '@/checkout/revision/revisionDraft';
import { saveCustomerOrderRevisionProduct } from '@/checkout/revision/storedRevision';
import { useAuth } from '@/core/auth/AuthProvider';
import { randomUuid } from '@/platform/randomId';
import { isRefusal, reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { namesRunOut } from '../configurator/configuration';
import { configuratorCopy, ranOutOf } from '../configurator/configurator.copy';
import type { CustomerProduct } from '../marketplace';
import { contentInCart } from './storefront';
import { storefrontCopy } from './storefront.copy';
import type { useProductListing } from './useProductListing';

/** An order that is being changed. Products chosen for it are added to it instead of the basket. */
type RevisedOrder = { orderId: string; expectedUpdatedAt: string };

/** The time for which the storefront is on view without a break. */
type StorefrontVisit = { active: boolean };

type Destination = {
  storeId: string;
  revision: RevisedOrder | undefined;
  returnToRevision: () => void;
  /** Reads the menu again: prices and products may have changed while the sheet was open. */
  refresh: ReturnType<typeof useProductListing>['answer']['refetch'];
};

/** How long a refusal waits for the menu that explains it. */
const MENU_WAIT_MS = 3_000;

/**
 * Opens products in the configurator sheet, and adds the configured line to the basket or to the order being changed.
 */
export function useConfigurator({ storeId, revision, returnToRevision, refresh }: Destination) {
  const { user } = useAuth();
  const { language } = useI18n();
  const { mutateAsync: addToCart } = useAddCustomerCartItem();
  const tellFailure = useFailureDialog();
  const [product, setProduct] = useState<CustomerProduct | null>(null);
  const visit = useRef<StorefrontVisit>({ active: false });
  /**
   * Id of one opening of the sheet, which may add only one line. The sheet covers the basket, so the customer cannot
   * see there whether a press without an answer has added it.
   */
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
      const reason = isRefusal(error) ? await whyNotAdded(item, reasonBesidesChange(error, language)) : undefined;
      return tellFailure(text.addToCart, error, { explain: () => reason });
    }
    close();
    void refresh();
    // With the price in the basket, which may differ from the one shown before if an offer has ended.
    const content = contentInCart(cart, productId, language);
    premiumAlert(text.addedToCart, content ? text.inCartNow : text.addedToCartBody, undefined, {
      variant: 'success',
      icon: 'checkmark-circle',
      detail: content,
    });
  }

  /** Why a line was refused: what the menu tells, as it names the dish and the choices, or else what the server says. */
  async function whyNotAdded(item: OrderRevisionDraftItem, said: string | undefined): Promise<string> {
    const menu = await Promise.race([
      refresh(),
      new Promise<undefined>((resolve) => setTimeout(resolve, MENU_WAIT_MS)),
    ]);
    if (!menu?.isSuccess) return said ?? text.checkChoices;
    const offered = menu.data.items.find(({ id }) => id === item.productId);
    // Marks the open product here, because the products on view do not list it any more.
    if (!offered) setProduct((shown) => shown && { ...shown, isAvailable: false });
    if (!offered?.isAvailable) return configuratorCopy[language].unavailable;
    const names = product ? namesRunOut(item, product, offered) : [];
    return names.length > 0 ? ranOutOf[language](names) : (said ?? text.addFailed);
  }

  /**
   * Stores the line for the order's edit screen and returns there. A customer who has left the storefront meanwhile is
   * neither taken back nor told.
   */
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
