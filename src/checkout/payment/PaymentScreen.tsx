/*
 * Works out which ways to pay are open, what the order costs and whether the customer can go on to
 * the review. The saved address comes first, because no price is asked for without a valid one.
 * Then up to two quotes are read: `offer`, which names no method, and `walletQuote` while the
 * wallet is chosen. Either can tell which ways are on view, but the total and the button go by the
 * quote of the method in use. The review gets the method and the mode through the route.
 */
import { StyleSheet, View } from 'react-native';
import { paymentCopy } from '@/payments/payment.copy';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { StepRail } from '@/ui/kits/v2/StepRail';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { openScreen } from '@/ui/openScreen';
import { useLastAnswer } from '@/ui/reads/useLastAnswer';
import { UndeliveredAddress } from '../address/UndeliveredAddress';
import { useCustomerSavedLocation } from '../addresses.queries';
import { BackToBasket } from '../basket/BackToBasket';
import { cartCopy } from '../basket/cartScreen.copy';
import { EmptyBasket } from '../basket/EmptyBasket';
import { useCustomerBackendCart } from '../cart.queries';
import { OrderObstacle } from '../OrderObstacle';
import { customerCheckoutLabel } from '../orderLabels';
import { shamCashModeName } from '../paymentMethods';
import { hasRunOut, useCustomerCheckoutQuote } from '../quote.queries';
import { isOffered, obstacleIn, obstacleTo, orderTotal, refusalOf } from '../review/terms';
import { StepPage } from '../StepPage';
import type { ShamCashMode } from '../shamCash';
import { PaymentChoice } from './PaymentChoice';
import { paymentScreenCopy } from './payment.copy';
import { usePaymentChoice } from './usePaymentChoice';

/** Lets the customer choose how to pay. Nothing is paid or ordered before the review that follows. */
export function PaymentScreen() {
  const { language } = useI18n();
  const copy = paymentScreenCopy[language];

  const cart = useCustomerBackendCart();
  const location = useCustomerSavedLocation();
  const hasAddress = location.data?.hasValidAddress === true;
  const about = { deliveryLocation: location.data, includeShamCash: true };
  // This quote has no chosen method, so that the methods stay on view while the chosen one is being priced.
  const offer = useCustomerCheckoutQuote({ ...about, enabled: hasAddress });
  // The stored choice is what the customer asked for. `mode` and `method` below are what holds
  // now, and the stored choice is not overwritten when they differ from it.
  const { choice, choose } = usePaymentChoice();
  const { selectedMode, allowedModes = [] } = offer.data?.shamCash ?? {};
  // A stored mode that the offer does not allow gives way to the selected one. If only
  // SHAM_CASH_PRODUCTS_CASH_DELIVERY is allowed and FULL_SHAM_CASH is stored, the first is used.
  // Before the offer has arrived nothing is selected, and the stored mode stays.
  const mode = selectedMode && !allowedModes.includes(choice.mode) ? selectedMode : choice.mode;
  const walletQuote = useCustomerCheckoutQuote({
    ...about,
    enabled: hasAddress && choice.method === 'SHAM_CASH',
    methodId: 'SHAM_CASH',
    shamCashMode: mode,
  });
  // Either price tells how the order can be paid, so that no way to pay disappears while the other one is lost.
  const { data: lastWalletQuote } = useLastAnswer(walletQuote);
  // The offer goes first if it has not run out, then the last wallet price. If neither will do, an
  // offer that has run out is kept in preference to nothing.
  const ways = [offer.data, lastWalletQuote].find((price) => price && !hasRunOut(price)) ?? offer.data;
  const wallet = ways?.shamCash;
  // Falls back to cash only once a price has said that the wallet is not available. Until then the
  // choice stands, so it does not jump to cash while the prices load.
  const method = ways && !wallet?.available ? 'COD' : choice.method;
  const isByWallet = method === 'SHAM_CASH';
  const quote = isByWallet ? walletQuote : offer;
  // A price is only asked for once the address is known.
  const priceRead = location.data ? quote : location;

  const canPayCash = isOffered('COD', ways);
  const canPayByWallet = isOffered('SHAM_CASH', ways);
  // The two rows go by `ways`, but going on needs the price of the method in use. So cash can be
  // chosen, yet not reviewed, while only the wallet's price is at hand.
  const canContinue = isOffered(method, quote.data) && !refusalOf(quote);

  // The error is left out when the order can go on, so that a failed repeat of a read does not
  // block a price that still holds.
  const obstacle = obstacleIn({ data: quote.data, error: canContinue ? null : priceRead.error }, undefined, language);
  // A refused basket is asked for again and again, and the button below stays as it is meanwhile.
  const isReading = !obstacle && (quote.isFetching || location.isLoading);
  const hasPrice = quote.data?.pricing.pricingComplete === true;
  const isUnread = !hasPrice || priceRead.isError;
  // Needs an answer first: a basket that is still loading or not supported does not count as
  // empty.
  const isEmpty = cart.data?.supported === true && cart.data.items.length === 0;

  // The plain hint stands while cash can be paid, while something is being read, and when an
  // obstacle is already explained above. Otherwise a missing address comes before the reason in
  // the price, since without an address no new price is asked for.
  function cashHint(): string {
    if (canPayCash || isReading || obstacle) return copy.cashHint;
    if (location.data && !hasAddress) return copy.addressRequired;
    return (ways && obstacleTo('COD', ways, language)?.reason) ?? copy.unavailable;
  }

  /** The wallet may have been stopped since it was offered. */
  function walletHint(): string {
    const refusal = isByWallet && !obstacle && quote.data && obstacleTo(method, quote.data, language);
    return refusal ? (refusal.reason ?? copy.unavailable) : paymentCopy('payEasilyWithShamCash', language);
  }

  // A price at hand stays on view while it is read again. The dots appear only when there is none.
  function total(): string {
    if (quote.data) return orderTotal(method, quote.data, language);
    return isReading ? '…' : customerCheckoutLabel(language, 'notConfigured');
  }

  // Passes the method and mode that hold now, not the stored choice. After a fallback to cash the
  // review gets `paymentMethod: 'COD'` and no mode.
  function openReview() {
    const choice = isByWallet ? { paymentMethod: method, shamCashMode: mode } : { paymentMethod: method };
    openScreen({ pathname: '/(customer)/checkout', params: choice });
  }

  // Cash that is not offered stays in the list as a disabled row, while the wallet is left out. A
  // press on the wallet coming from cash starts with the selected mode, and a press when it is
  // already chosen keeps `mode`.
  function choices() {
    return (
      <>
        <V2Section title={copy.choose}>
          <View role="radiogroup" style={styles.choices}>
            <PaymentChoice
              brand="cash"
              title={copy.cash}
              hint={cashHint()}
              isChosen={!isByWallet}
              onChoose={canPayCash ? () => choose({ method: 'COD', mode }) : undefined}
            />
            {canPayByWallet && (
              <PaymentChoice
                brand="sham"
                title={paymentCopy('payWithShamCash', language)}
                hint={walletHint()}
                isChosen={isByWallet}
                onChoose={() => choose({ method: 'SHAM_CASH', mode: (!isByWallet && wallet?.selectedMode) || mode })}
              />
            )}
            <PaymentChoice isComing brand="card" title={copy.card} hint={copy.cardHint} />
            <PaymentChoice isComing brand="bancontact" title={copy.bancontact} hint={copy.coming} />
            <PaymentChoice isComing brand="apple" title={copy.apple} hint={copy.coming} />
            <PaymentChoice isComing brand="google" title={copy.google} hint={copy.coming} />
            <PaymentChoice isComing brand="paypal" title={copy.paypal} hint={copy.paypalHint} />
          </View>
        </V2Section>
        {isByWallet && canPayByWallet && (
          <CodChoice
            label={paymentCopy('paymentAndDeliveryMode', language)}
            value={mode}
            options={(wallet?.allowedModes ?? []).map((id) => ({
              id,
              name: shamCashModeName(id, language),
            }))}
            onChange={(id) => choose({ method, mode: id as ShamCashMode })}
          />
        )}
        {!isByWallet && canPayCash && <V2Notice title={copy.cash} body={copy.cashHint} />}
      </>
    );
  }

  // The button shows as loading only while there is no price to go on with. When a price that
  // allows the review is read again, the button stays ready.
  return (
    <StepPage
      title={copy.title}
      subtitle={copy.step}
      footer={
        !isEmpty && (
          <V2Button
            icon={isByWallet ? 'lock-closed-outline' : 'cash-outline'}
            label={isByWallet ? paymentCopy('continueWithShamCash', language) : copy.continueCash}
            disabled={!canContinue && !isReading}
            loading={isReading && !canContinue}
            onPress={openReview}
            style={styles.continue}
          />
        )
      }
    >
      {isEmpty ? (
        <EmptyBasket />
      ) : (
        <>
          <StepRail step={3} />
          <V2Hero
            compact
            icon="lock-closed-outline"
            eyebrow={copy.total}
            amount={total()}
            subtitle={quote.data && currencyLabel(quote.data.pricing.currency, language)}
          />
          {obstacle && (
            <>
              <OrderObstacle
                obstacle={obstacle}
                title={hasPrice ? cartCopy[language].cannotBeOrdered : copy.totalFailed}
                location={location.data}
                quote={quote.data}
              />
              {isUnread && (
                <V2Button kind="secondary" icon="refresh" label={copy.refresh} onPress={() => priceRead.refetch()} />
              )}
              <BackToBasket />
              {isUnread && (
                <SectionLink label={copy.support} onPress={() => openScreen('/(customer)/customer-support')} />
              )}
            </>
          )}
          {location.data && !hasAddress && <UndeliveredAddress location={location.data} />}
          {choices()}
        </>
      )}
    </StepPage>
  );
}

const styles = StyleSheet.create({
  choices: { gap: 10 },
  continue: { flex: 1 },
});
