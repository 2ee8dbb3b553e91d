/*
 * Reads the saved address, the basket and a price quote, joins them into order terms, and places
 * an order for those terms. The reads finish at different moments, so a chain of flags decides
 * whether basket and quote belong together and whether the terms may be ordered yet. The attempt
 * held by useOrdering takes precedence: while one is pending, its payment or a recovery notice
 * stands where the review would be. Pressing the button passes the rendered terms to
 * ordering.place, and areCurrent lets useOrdering compare them with the latest ones.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { paymentCopy } from '@/payments/payment.copy';
import { Text } from '@/ui/controls/Text';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import { ReadPlaceholder } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { UndeliveredAddress } from '../address/UndeliveredAddress';
import { useCustomerSavedLocation, useIsAddressChanging } from '../addresses.queries';
import { BackToBasket } from '../basket/BackToBasket';
import { isQuoteOf } from '../basket/cartPrice';
import { cartCopy } from '../basket/cartScreen.copy';
import { EmptyBasket } from '../basket/EmptyBasket';
import { useCustomerBackendCart } from '../cart.queries';
import { OrderObstacle } from '../OrderObstacle';
import { customerCheckoutLabel } from '../orderLabels';
import { paymentScreenCopy } from '../payment/payment.copy';
import { hasCurrentCustomerCheckoutQuote } from '../quote';
import { useCustomerCheckoutQuote } from '../quote.queries';
import { StepPage } from '../StepPage';
import { shamCashModeSchema } from '../shamCash';
import { OrderReview } from './OrderReview';
import { OriginalShamCashPayment } from './OriginalShamCashPayment';
import { RecoveryNotice } from './RecoveryNotice';
import { recoveryCopy, reviewCopy } from './review.copy';
import {
  checkoutMethodOf,
  mayBeSentAgain,
  newPrice,
  type OrderTerms,
  obstacleIn,
  offerOf,
  orderTotal,
  readTerms,
  refusalOf,
  termsKey,
} from './terms';
import { useOfferChangeAlert } from './useOfferChangeAlert';
import { useOrdering } from './useOrdering';

/** The last checkout step: shows what the customer agrees to, and places the order. */
export function CheckoutScreen() {
  const { palette, language } = useCodUI();
  const parameters = useLocalSearchParams<{ paymentMethod?: string; shamCashMode?: string }>();
  const method = checkoutMethodOf(parameters.paymentMethod);

  // Read at once, beside the price. A rest after the last read would end in the middle of the review, and hold up the
  // order then.
  const location = useCustomerSavedLocation({ refetchOnMount: 'always' });
  const cart = useCustomerBackendCart();
  // Stays false until the address has been read, which also keeps the quote below disabled until
  // then.
  const hasAddress = location.data?.hasValidAddress === true;
  // The mode comes from the route, so it is parsed with safeParse: a missing or unknown value
  // becomes undefined instead of throwing during render.
  const quote = useCustomerCheckoutQuote({
    enabled: hasAddress,
    deliveryLocation: location.data,
    ...(method === 'SHAM_CASH' && {
      methodId: method,
      shamCashMode: shamCashModeSchema.safeParse(parameters.shamCashMode).data,
    }),
  });

  const isQuoted =
    cart.data?.supported === true && quote.data !== undefined && isQuoteOf(cart.data.items, quote.data.items);
  // A quote at rest that does not match the basket suggests that the basket on view is the older
  // of the two. It is also true while there is no basket data to compare with.
  const isQuoteNewer = quote.data !== undefined && !quote.isFetching && !isQuoted;
  const { refetch: readCart } = cart;
  useEffect(() => {
    // With cancelRefetch off, a basket read already under way is joined rather than restarted. The
    // effect depends on the flag, so a mismatch that persists does not cause a loop of reads.
    if (isQuoteNewer) void readCart({ cancelRefetch: false });
  }, [isQuoteNewer, readCart]);

  // A choice or a read that is under way may bring another address. After a lost read, the one on view counts.
  const mayAddressChange = useIsAddressChanging() || (location.isFetching && !location.isError);
  const terms = readTerms({ method, cart: cart.data, quote: quote.data, location: location.data });
  // Holds the key of the terms rendered last. The effect has no dependency list and so runs after
  // every render, which lets areCurrent, called later from asynchronous work, compare with the
  // present terms and not with those of the render that created it.
  const latest = useRef('');
  useEffect(() => {
    latest.current = termsKey(terms);
  });
  const ordering = useOrdering({
    areCurrent: (agreed: OrderTerms) => termsKey(agreed) === latest.current,
    refresh: async () => {
      // A refusal is about the basket and its price, so it is told without waiting for the address.
      void location.refetch();
      // Basket and quote are read side by side, and a read that fails is returned as undefined, so
      // older data kept by the query is not passed off as fresh.
      const [newCart, newQuote] = await Promise.all([cart.refetch(), quote.refetch()]);
      return {
        cart: newCart.isSuccess ? newCart.data : undefined,
        quote: newQuote.isSuccess ? newQuote.data : undefined,
        refusal: refusalOf(newQuote),
      };
    },
    onTold: ({ cart: newCart, quote: newQuote }) => {
      // Builds the terms from the results handed in, because the values of this render may predate
      // them. noteTold is declared further down, so this callback must not run while useOrdering
      // itself is being called.
      const told = newQuote && readTerms({ method, cart: newCart, quote: newQuote, location: location.data });
      if (told) noteTold(offerOf(told, newQuote));
    },
  });

  const { isBusy } = ordering;
  const { data: attempt, isError: isUnreadable } = ordering.read;
  const open = attempt?.state === 'pending' ? attempt : undefined;
  // A confirmed attempt covers this basket only if both the id and updatedAt match. Once the
  // basket has changed, updatedAt differs, and its new contents can be ordered in their own right.
  const isOrdered =
    cart.data?.supported === true &&
    attempt?.state === 'confirmed' &&
    cart.data.id === attempt.cartId &&
    cart.data.updatedAt === attempt.cartUpdatedAt;
  const isPaying = Boolean(open?.shamCashCollectionId);
  // An attempt that has not been read yet blocks ordering too, since it may turn out to be
  // pending.
  const isBlocked = attempt === undefined || isUnreadable || open !== undefined || isOrdered || terms === null;
  const isReading = mayAddressChange || cart.isFetching || quote.isFetching;
  const hasFailed = cart.isError || quote.isError;
  // The strictest state: basket and quote match, nothing is being read, no read of them has failed
  // and no attempt is pending.
  const isSettled = isQuoted && !isReading && !hasFailed && !open;
  // Terms that all reads have confirmed once can be ordered until one of them changes, however long the next reads take.
  // The server refuses their token if they no longer hold. Without one, it orders whatever the basket holds by now.
  const [settled, setSettled] = useState('');
  const key = termsKey(terms);
  const hasToken = method === 'SHAM_CASH' || terms?.deliveryQuoteToken !== undefined;
  // Sets state during render, so React renders again at once with the new key. The comparison with
  // the stored key is what ends this after one extra pass.
  if (isSettled && hasToken && settled !== key) setSettled(key);
  // For example, once key A is settled, a new basket read leaves A orderable although isReading is
  // true. If that read changes the terms to key B, the first test fails, and B has to wait until
  // the reads are at rest without an error.
  const isPriced =
    terms !== null &&
    !refusalOf(quote) &&
    hasCurrentCustomerCheckoutQuote(quote.data) &&
    (key === settled || (!isReading && !hasFailed));
  const isCurrent = isPriced && !mayAddressChange;
  // The offer is passed on only when settled, so a new quote paired with an old basket is not
  // reported as a change of offer.
  const noteTold = useOfferChangeAlert(
    isSettled && terms && quote.data ? offerOf(terms, quote.data) : undefined,
    newPrice(method, quote.data, language),
    isBusy,
  );

  const copy = reviewCopy[language];
  const failure = { title: customerCheckoutLabel(language, 'quoteUnavailable') };
  // A failed read is left out while the terms can still be ordered, so a lost background refresh
  // does not put an obstacle over a valid price. Otherwise the quote's error comes before the
  // basket's.
  const obstacle = obstacleIn(
    { data: quote.data, error: isPriced ? null : (quote.error ?? cart.error) },
    method,
    language,
  );

  // The order of the cases matters. The attempt is handled before address and price, so an open
  // payment stays reachable even when those cannot be read.
  function body() {
    if (open?.shamCashCollectionId) {
      return (
        <OriginalShamCashPayment
          attempt={open}
          collectionId={open.shamCashCollectionId}
          initial={ordering.payment}
          isNew={ordering.hasJustOrdered}
          onRead={ordering.followPayment}
          onLeave={ordering.leavePayment}
        />
      );
    }
    if (open || isUnreadable) {
      return (
        <RecoveryNotice
          attempt={open}
          isUnreadable={isUnreadable}
          isBusy={isBusy}
          hasSeenOrders={ordering.hasSeenOrders}
          canCheck={open !== undefined && mayBeSentAgain(open, cart.data)}
          orderId={ordering.unnotedOrderId}
          onSeeOrders={ordering.goToOrders}
          onCheck={ordering.check}
          onReload={() => ordering.read.refetch()}
          onRelease={ordering.release}
        />
      );
    }
    if (attempt === undefined) return <ReadPlaceholder read={ordering.read} failure={failure} />;
    if (!location.data) return <ReadPlaceholder read={location} failure={failure} />;
    // Must come before the wait for the quote: without a valid address the quote is disabled, and
    // its placeholder would have nothing to wait for.
    if (!hasAddress) return <UndeliveredAddress location={location.data} />;
    // A quote that failed passes through here, so that the obstacle below can explain it and offer
    // another try.
    if (!quote.data && !quote.isError) return <ReadPlaceholder read={quote} failure={failure} />;
    // What has just been ordered stays on view until the order's own page opens.
    if (cart.data?.supported && cart.data.items.length === 0 && !isOrdered) return <EmptyBasket />;
    const hasNothing = cart.data?.supported === false || quote.data?.items.length === 0;
    // With nothing to order, just the reason is kept. Dropping isAboutPayment leads to the way
    // back to the basket instead of the choice of payment, and the object exists even when there
    // is no obstacle, so the empty title is shown.
    const told = hasNothing ? { reason: obstacle?.reason } : obstacle;
    return (
      <>
        {told && (
          <>
            <OrderObstacle
              obstacle={told}
              title={hasNothing ? copy.empty : cartCopy[language].cannotBeOrdered}
              location={location.data}
              quote={quote.data}
            />
            {told.isAboutPayment ? (
              <V2Button
                kind="secondary"
                label={paymentScreenCopy[language].choose}
                onPress={() => openScreen('/(customer)/payment')}
              />
            ) : (
              <BackToBasket />
            )}
            {/* On a line that has died, the basket could not be read either. */}
            {(hasNothing || hasFailed || !told.reason) && (
              <V2Button kind="secondary" icon="refresh" label={copy.retry} onPress={ordering.refresh} />
            )}
          </>
        )}
        {quote.data && !hasNothing && (
          <OrderReview method={method} basket={cart.data?.items} quote={quote.data} location={location.data} />
        )}
      </>
    );
  }

  function confirmLabel(): string {
    if (isBusy) return customerCheckoutLabel(language, 'processing');
    if (method === 'COD') return copy.place;
    if (method !== 'SHAM_CASH') return copy.placeOnline;
    return paymentCopy(open ? 'waitingPaymentConfirmation' : 'continueWithShamCash', language);
  }

  // Wider than isOrdered: the notice also appears when the previous order has been paid or the
  // basket is now empty, even if the basket no longer matches the attempt.
  const isOrderConfirmed =
    attempt?.state === 'confirmed' && (isOrdered || ordering.isPreviousOrderPaid || cart.data?.items.length === 0);

  function footer() {
    // The open payment above brings its own buttons.
    if (isPaying) return undefined;
    // The total is hidden while ordering is blocked. The button is disabled when the terms are not
    // current and no read could make them so; during such a read it shows loading instead. With
    // isReading true, isCurrent false and nothing blocked, disabled is false and loading is true.
    return (
      <>
        {!isBlocked && quote.data && (
          <View style={styles.total}>
            <Text style={[styles.totalLabel, { color: palette.muted }]}>{copy.total}</Text>
            <Text style={[styles.totalAmount, { color: palette.text }]}>
              {orderTotal(method, quote.data, language)}
            </Text>
          </View>
        )}
        <V2Button
          icon="lock-closed-outline"
          label={confirmLabel()}
          disabled={isBlocked || !(isCurrent || isReading)}
          loading={isBusy || (isReading && !isCurrent && !isBlocked)}
          agreesTo={key}
          onPress={() => terms && ordering.place(terms)}
          style={styles.button}
        />
      </>
    );
  }

  return (
    <StepPage
      title={isPaying ? paymentCopy('payViaShamCash', language) : copy.title}
      subtitle={isPaying ? undefined : copy.subtitle}
      content={open || isUnreadable ? 'outcome' : 'review'}
      footer={footer()}
    >
      {isOrderConfirmed && (
        <ConfirmedNotice orderId={attempt.orderId ?? ''} hasRest={!isOrdered && cart.data?.items.length !== 0} />
      )}
      {body()}
    </StepPage>
  );
}

type ConfirmedNoticeProps = {
  orderId: string;
  /** Whether the review below shows products that are not part of this order. */
  hasRest: boolean;
};

/** Says that the basket has been ordered, and leads to the order. */
function ConfirmedNotice({ orderId, hasRest }: ConfirmedNoticeProps) {
  const { language } = useCodUI();
  const texts = recoveryCopy[language];
  // The router fills the [orderId] segment of the path from params.
  const open = () => openScreen({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId } });
  return (
    <>
      <V2Notice title={texts.confirmed} body={hasRest ? texts.restInBasket : undefined} />
      <V2Button kind="secondary" label={texts.viewOrder} onPress={open} />
    </>
  );
}

const styles = StyleSheet.create({
  total: { maxWidth: '45%' },
  totalLabel: { ...font.regular, fontSize: 12, lineHeight: 18 },
  totalAmount: { ...font.bold, fontSize: 16, lineHeight: 26 },
  button: { flex: 1 },
});
