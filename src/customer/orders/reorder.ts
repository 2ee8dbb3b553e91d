import { useQueryClient } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { getCustomerOrderDetails } from '@/business/orders/customerOrders.api';
import type { CustomerProduct, CustomerStore } from '@/catalogue/marketplace';
import { getCustomerStoreDetails, listCustomerProducts } from '@/catalogue/marketplace.api';
import { storefrontNotice } from '@/catalogue/storefront/storefront';
import type { CustomerBackendCart } from '@/checkout/cart';
import { readCustomerBackendCart, useReorderCustomerCart } from '@/checkout/cart.queries';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { beforeSending, hasStatus } from '@/core/apiError';
import { asRecord, asString } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useSession } from '@/ui/reads/useSession';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { orderReference } from './orderRules';
import { refilledFrom, reorderCopy } from './reorder.copy';

/** Puts the lines of an earlier order into the basket and opens it. Every failure is shown in a dialog. */
export function useCustomerReorder() {
  const customer = useSession('customer');
  const { language } = useI18n();
  const { isFocused: isInFront } = useNavigation();
  const copy = reorderCopy[language];
  const cache = useQueryClient();
  const { mutateAsync: refillCart, isPending } = useReorderCustomerCart();
  const tellFailure = useFailureDialog();
  // Blocks further presses until the first one is done: a second run would fill the basket again.
  const { onPress: alone } = useSinglePress((step: () => Promise<void>) => step());

  async function prepare(session: MobileSession, listed: CustomerOrder): Promise<void> {
    const [cart, [store, products = []], order] = await beforeSending(
      Promise.all([
        readCustomerBackendCart(cache, session),
        readStore(session, listed.storeId),
        // Without the products, nobody could tell whether the basket already holds them.
        listed.items.length > 0 ? listed : getCustomerOrderDetails(session, listed.id),
      ]),
    );
    const { expectedCartUpdatedAt, replaceRequired } = observeCustomerCartForReorder(cart, order.storeId);

    if (!store?.isOpen) {
      return premiumAlert(copy.closedTitle, copy.closedBody, undefined, { detail: store?.name ?? order.merchantName });
    }
    const notice = storefrontNotice(store, language);
    if (notice) return premiumAlert(copy.unavailableTitle, notice, undefined, { detail: store.name });
    if (!isStillOffered(order, products)) {
      return premiumAlert(copy.unavailableTitle, copy.unavailableBody);
    }

    const isIn = holdsOrder(cart, order);
    const refill = async () => {
      if (!isIn) await refillCart({ orderId: order.id, items: order.items, expectedCartUpdatedAt });
      // A customer who has gone on to another screen meanwhile stays there.
      if (isInFront()) openScreen('/(customer)/cart');
      else premiumToast(refilledFrom[language](store.name));
    };
    if (isIn || !replaceRequired) return refill();
    if (!isInFront()) return premiumToast(copy.notReplaced, 'info');
    premiumAlert(
      copy.replaceTitle,
      copy.replaceBody,
      [
        { text: copy.cancel, style: 'cancel' },
        { text: copy.confirm, onPress: () => void run(refill) },
      ],
      { variant: 'confirmation', icon: 'cart-outline', detail: `${store.name} · ${orderReference(order.id, 8)}` },
    );
  }

  function run(step: () => Promise<void>): Promise<void> {
    return alone(async () => {
      try {
        await step();
      } catch (error) {
        tellFailure(customerCheckoutLabel(language, 'reorder'), error, {
          refused: copy.failedTitle,
          explain: (refusal) => reasonBesidesChange(refusal, language) ?? copy.failedBody,
        });
      }
    });
  }

  return {
    reorder: async (order: CustomerOrder) => {
      if (customer) await run(() => prepare(customer, order));
    },
    /** Whether the server is filling the basket. */
    pending: isPending,
  };
}

/** The store with its products. Without either once it has left: it is missing in the lists, or has no page any more. */
async function readStore(session: MobileSession, storeId: string): Promise<[CustomerStore?, CustomerProduct[]?]> {
  try {
    return await Promise.all([getCustomerStoreDetails(session, storeId), listCustomerProducts(session, storeId)]);
  } catch (error) {
    if (hasStatus(error, 404)) return [];
    throw error;
  }
}

/** Whether the store has every product of the order. The server knows about their sizes and extras. */
function isStillOffered({ items }: CustomerOrder, products: CustomerProduct[]): boolean {
  const available = products.filter(({ isAvailable }) => isAvailable).map(({ id }) => id);
  return items.every(({ productId }) => !productId || available.includes(productId));
}

/**
 * Whether the basket already holds the whole order. An expired wallet order leaves its products there, and a reorder
 * would add them a second time. Free pieces are no part of every basket.
 */
function holdsOrder(cart: CustomerBackendCart, order: CustomerOrder): boolean {
  const paid = order.items.filter(({ unitPrice }) => unitPrice?.minor !== 0n);
  const ordered = paid.map((item) => ({ ...item, extras: idsOf(item.selectedOptions) }));
  const inBasket = cart.items.map((line) => ({ ...line, extras: idsOf(extrasIn(line.selections)) }));
  const countIn = (lines: ComparedLine[], wanted: ComparedLine) =>
    lines.filter((line) => isSameDish(line, wanted)).reduce((sum, { quantity }) => sum + quantity, 0);
  return ordered.length > 0 && ordered.every((item) => countIn(inBasket, item) >= countIn(ordered, item));
}

type ComparedLine = Pick<CustomerOrder['items'][number], 'productId' | 'variantId' | 'selectionFingerprint'> & {
  quantity: number;
  extras: string[];
};

/**
 * Whether two lines hold the same product with the same size and extras. Not every server sends fingerprints, and `base`
 * may stand for a missing one; the ids of the extras are compared then.
 */
function isSameDish(line: ComparedLine, wanted: ComparedLine): boolean {
  if (line.productId !== wanted.productId || line.variantId !== wanted.variantId) return false;
  const [one, other] = [line, wanted].map(({ selectionFingerprint: name }) => (name === 'base' ? undefined : name));
  return one && other ? one === other : line.extras.join() === wanted.extras.join();
}

/** The extras of a basket's line, which stand in one list for each kind. */
const extrasIn = (selections: object | null) =>
  Object.values(selections ?? {})
    .filter(Array.isArray)
    .flat();

function idsOf(extras: unknown[]): string[] {
  const ids = extras.map((extra) => {
    const { id, optionId, addOnId } = asRecord(extra);
    return asString(id ?? optionId ?? addOnId ?? extra);
  });
  return [...new Set(ids)].sort();
}

/** The version of the basket, and whether it holds another store's products, which a reorder replaces. */
function observeCustomerCartForReorder({ items, updatedAt }: CustomerBackendCart, storeId: string) {
  const [first] = items;
  const cartStoreId = first?.merchantId || first?.storeId;
  return {
    expectedCartUpdatedAt: updatedAt,
    replaceRequired: Boolean(cartStoreId) && cartStoreId !== storeId,
  };
}
