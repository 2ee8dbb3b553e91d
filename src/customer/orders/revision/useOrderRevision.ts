import { router, useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useCustomer } from '@/accounts/useCustomer';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import type { CustomerOrderRevisionDetails, CustomerOrderRevisionResult } from '@/business/orders/orderRevision';
import { namesRunOut, withOfferedChoices } from '@/catalogue/configurator/configuration';
import { ranOutOf } from '@/catalogue/configurator/configurator.copy';
import type { CustomerProduct } from '@/catalogue/marketplace';
import type { useStoreProducts } from '@/catalogue/stores.queries';
import { deliveryAddressCopy } from '@/checkout/address/deliveryAddress.copy';
import {
  clearPendingCustomerOrderRevision,
  type PendingCustomerOrderRevision,
  savePendingCustomerOrderRevision,
} from '@/checkout/revision/pendingRevision';
import type { OrderRevisionDraftItem } from '@/checkout/revision/revisionDraft';
import {
  acknowledgeCustomerOrderRevisionProduct,
  clearCustomerOrderRevisionDraft,
  type OrderRevisionAddress,
  persistCustomerOrderRevisionProduct,
  saveCustomerOrderRevisionDraft,
} from '@/checkout/revision/storedRevision';
import { isConflict, reasonForPeople, UnsentError } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import type { Money } from '@/core/money';
import { pause } from '@/core/pause';
import { signedInSession } from '@/core/session/revision';
import { randomUuid } from '@/platform/randomId';
import { TOLD_WITHIN_MS } from '@/ui/commands/useCommand';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { canCustomerModifyOrder } from '../orderRules';
import { useReviseCustomerOrder } from '../orders.queries';
import {
  type EditedOrder,
  editOrder,
  isAddressComplete,
  isAsRequested,
  pendingRequestNeedsReplay,
  productOf,
  rebase,
  retryablePaymentError,
  revisionInput,
  whyClosed,
} from './revision';
import { revisionCopy } from './revision.copy';
import type { RevisionStart } from './storedRevision.queries';

type Request = Omit<PendingCustomerOrderRevision, 'savedAt'>;

type Revision = {
  order: CustomerOrder;
  start: RevisionStart;
  /** Reads the order from the server. */
  readOrder: () => Promise<CustomerOrder>;
  /** What the store offers now. */
  catalogue: ReturnType<typeof useStoreProducts>;
};

/** The editing of one order: the unsaved changes, and the request that saves them. */
export function useOrderRevision({ order, start, readOrder, catalogue }: Revision) {
  const { user, language } = useCustomer();
  const { isFocused: isInFront } = useNavigation();
  const isFocused = useIsFocused();
  const { mutateAsync: revise } = useReviseCustomerOrder();
  // Each version of the order has a draft of its own.
  const [edited, setEdited] = useFormDraft(
    `order revision ${order.id} ${start.edited.expectedUpdatedAt}`,
    () => start.edited,
  );
  const [base, setBase] = useState(start.base);
  /** A request that was sent and whose outcome is unknown. */
  const [pending, setPending] = useState<Request | null>(start.pending);
  /** Prices of a change that was not made because it costs more than was paid. */
  const [unpaid, setUnpaid] = useState<CustomerOrderRevisionDetails>();
  const [isProductMissing, setProductMissing] = useState(false);
  /**
   * The catalogue as it was before something that the customer has chosen ran out. What had run out before she came, or
   * before she was last told, is no news.
   */
  const [seen, setSeen] = useState<CustomerProduct[]>();
  const ranOut = edited.items.flatMap((line) => {
    const [before, now] = [productOf(line, seen), productOf(line, catalogue.data)];
    return before && now ? namesRunOut(line, before, now) : [];
  });
  if (!catalogue.isFetching && ranOut.length === 0 && seen !== catalogue.data) setSeen(catalogue.data);
  // Only one step runs at a time, so that a second press cannot send the same change.
  const { onPress: alone, busy } = useSinglePress((step: () => Promise<void>) => step());
  const copy = revisionCopy[language];
  const owner = { orderId: order.id, userId: user?.id ?? '', storeId: order.storeId };

  /** The line without extras that have run out, which the screen does not show either. */
  function asOffered(line: OrderRevisionDraftItem): OrderRevisionDraftItem {
    const product = productOf(line, catalogue.data);
    return product ? withOfferedChoices(line, product) : line;
  }

  function edit(change: (now: EditedOrder) => EditedOrder) {
    setUnpaid(undefined);
    setEdited(change);
  }

  const changeLine = (key: string, change: (line: OrderRevisionDraftItem) => OrderRevisionDraftItem) =>
    edit((now) => ({ ...now, items: now.items.map((line) => (line.key === key ? change(line) : line)) }));

  const removeLine = (key: string) =>
    edit((now) => (now.items.length > 1 ? { ...now, items: now.items.filter((line) => line.key !== key) } : now));

  const changeAddress = (change: Partial<OrderRevisionAddress>) =>
    edit((now) => ({ ...now, address: { ...now.address, ...change } }));

  /** Whether the same customer is still signed in. The next user of the phone must not hear of this order. */
  const isStillHere = () => signedInSession()?.id === user?.id;

  /** Shows a dialog, or a toast once the customer is on another screen. */
  function tell(message: string, title = copy.title) {
    if (!isStillHere()) return;
    if (isInFront()) premiumAlert(title, message, undefined, { variant: 'warning' });
    else premiumToast(message, 'warning');
  }

  function addProduct() {
    return alone(async () => {
      try {
        await saveCustomerOrderRevisionDraft({ ...owner, ...edited });
      } catch {
        return tell(copy.storageFailed);
      }
      openScreen({
        pathname: '/(customer)/store/[storeId]',
        params: {
          storeId: order.storeId,
          revisionOrderId: order.id,
          revisionExpectedUpdatedAt: edited.expectedUpdatedAt,
        },
      });
    });
  }

  /** Adds the product that was chosen in the store, if there is one. */
  async function takeProduct() {
    if (pending || busy) return;
    try {
      const taken = await persistCustomerOrderRevisionProduct({ ...owner, ...edited });
      if (taken) {
        const { item } = taken.handoff;
        edit((now) => (now.items.some(({ key }) => key === item.key) ? now : { ...now, items: [...now.items, item] }));
        await acknowledgeCustomerOrderRevisionProduct(taken.handoff);
      }
      setProductMissing(false);
    } catch {
      setProductMissing(true);
    }
  }

  const takeProductOnArrival = useEffectEvent(takeProduct);
  useEffect(() => {
    if (isFocused) void takeProductOnArrival();
  }, [isFocused]);

  async function save() {
    const input = revisionInput(edited, base, asOffered);
    if (edited.items.length === 0) return tell(copy.missingItems);
    if (!isAddressComplete(edited.address, order)) {
      const isShort = !order.deliveryHouseNumber && !order.deliveryZip;
      return tell(isShort ? deliveryAddressCopy[language].required : copy.missingAddress);
    }
    if (input.items && ranOut.length > 0) {
      setSeen(undefined);
      return tell(ranOutOf[language](ranOut));
    }
    const request = {
      orderId: order.id,
      idempotencyKey: `mobile-order-revision:${order.id}:${randomUuid()}`,
      input,
      addressBefore: editOrder(base).address,
    };
    await alone(async () => {
      try {
        await savePendingCustomerOrderRevision(request);
      } catch {
        return tell(copy.storageFailed);
      }
      await send(request, true);
    });
  }

  function retry(request: Request) {
    return alone(async () => {
      let now: CustomerOrder;
      try {
        now = await readOrder();
      } catch {
        return tell(copy.unknownOutcome);
      }
      if (!canCustomerModifyOrder(now)) return tell(copy[outcomeOf(request, now)]);
      await send(request);
    });
  }

  async function send(request: Request, isFirst = false) {
    try {
      await follow(await revise(request), request);
    } catch (error) {
      await explain(error, request, isFirst);
    }
  }

  async function follow({ revision, ...changed }: CustomerOrderRevisionResult, request: Request) {
    const isUnpaid = revision?.providerMovement === 'ADDITIONAL_PAYMENT' && revision.status !== 'APPLIED';
    // If the stored request cannot be removed, it does no harm: under its idempotency key the server only repeats its
    // answer.
    await clearPendingCustomerOrderRevision(order.id).catch(() => undefined);
    setPending(null);
    setBase(changed);
    if (isUnpaid) {
      setUnpaid(revision);
      setEdited((now) => ({ ...now, expectedUpdatedAt: changed.updatedAt }));
      return tell(copy.notPayable, copy.additional);
    }
    await clearCustomerOrderRevisionDraft(order.id).catch(() => undefined);
    setUnpaid(undefined);
    setEdited(() => editOrder(changed));
    const { refund } = revision ?? {};
    sayDone([
      totalText(changed.total, request),
      refund && refund.minor > 0n ? `${copy.comingBack}: ${formatMoney(refund, language)}` : undefined,
    ]);
  }

  /** The order's total after a change, or undefined if it is the one that the customer knows. */
  function totalText(total: Money | undefined, { idempotencyKey }: Request): string | undefined {
    // This request was sent during an earlier visit, and may have changed the order before this visit began.
    const isOfEarlierVisit = idempotencyKey === start.pending?.idempotencyKey;
    if (isOfEarlierVisit) return `${copy.total}: ${formatMoney(total, language)}`;
    return total?.minor === base.total?.minor ? undefined : `${copy.newTotal}: ${formatMoney(total, language)}`;
  }

  function sayDone(amounts: (string | undefined)[]) {
    if (!isStillHere()) return;
    const known = amounts.filter(Boolean);
    if (!isInFront()) return premiumToast([copy.saved, ...known].join(' · '));
    const openTracking = () =>
      router.replace({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId: order.id } });
    premiumAlert(copy.saved, copy.savedBody, [{ text: copy.back, onPress: openTracking }], {
      variant: 'success',
      icon: 'checkmark-circle',
      detail: known.join('\n'),
    });
  }

  async function explain(error: unknown, request: Request, isFirst: boolean) {
    const wasNeverSent = isFirst && error instanceof UnsentError;
    if (!wasNeverSent && pendingRequestNeedsReplay(error, isFirst)) {
      setPending(request);
      return tell((retryablePaymentError(error) && reasonForPeople(error, language)) || copy.unknownOutcome);
    }
    // The next press is then about what the store offers now. On a slow line, the customer does not wait for it.
    setSeen(undefined);
    await Promise.race([catalogue.refetch(), pause(TOLD_WITHIN_MS)]);
    try {
      const reason = isConflict(error) ? await startFromCurrentOrder(error) : reasonForPeople(error, language);
      await clearPendingCustomerOrderRevision(order.id);
      setPending(null);
      tell(reason ?? copy.failed);
    } catch {
      setPending(request);
      tell(copy.failed);
    }
  }

  /**
   * Moves the customer's changes onto the current version of the order, after a conflict. Gives the message to show.
   */
  async function startFromCurrentOrder(refusal: unknown): Promise<string | undefined> {
    const now = await readOrder();
    if (!canCustomerModifyOrder(now)) return copy[whyClosed(now)];
    // The order has not changed, so the conflict has another reason, such as a payment that is still missing.
    if (now.updatedAt === edited.expectedUpdatedAt) return reasonForPeople(refusal, language);
    const rebased = rebase(edited, base, now);
    await saveCustomerOrderRevisionDraft({ ...owner, ...rebased });
    setBase(now);
    setEdited(() => rebased);
    return copy.conflict;
  }

  return {
    edited,
    unpaid,
    isPending: pending !== null,
    /**
     * Whether the unanswered request was carried out. Known once the store has decided, because the order can no longer
     * change.
     */
    outcome: pending && !canCustomerModifyOrder(order) ? outcomeOf(pending, order) : undefined,
    isProductMissing,
    busy,
    changeLine,
    removeLine,
    changeAddress,
    addProduct,
    takeProduct,
    submit: () => (pending ? retry(pending) : save()),
  };
}

function outcomeOf({ input }: Request, order: CustomerOrder): 'made' | 'notMade' {
  return isAsRequested(order, input) ? 'made' : 'notMade';
}
