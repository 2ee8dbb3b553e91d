import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { CopyableValue } from '../CopyableValue';
import { type CentralGateway, type Collection, centralCheckoutReady } from '../centralGateway';
import { gatewayConsoleCopy } from '../console/gatewayConsole.copy';
import { PaymentAmountHero, PaymentMoney } from '../PaymentAmounts';
import { PaymentDisclosure, PaymentTimeline } from '../PaymentProgress';
import { paymentCopy } from '../payment.copy';
import { needsPaymentInstructions, paymentDate, shortPaymentReference } from '../paymentDisplay';
import { ReceivingAccountQr } from '../ReceivingAccountQr';
import { SandboxNotice } from './SandboxNotice';
import { shamCashCopy } from './shamCash.copy';

type CollectionDetailsProps = {
  collection: Collection;
  gateway: CentralGateway;
  onRefresh: () => unknown;
  onClose: () => void;
  /** Given to users who may place a hold on the payment. */
  onPlaceHold?: () => void;
};

/** A customer's payment, as those see it who are paid from it or run the wallet. */
export function CollectionDetails({ collection, gateway, onRefresh, onClose, onPlaceHold }: CollectionDetailsProps) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const { amountMinor, currencyCode, status, createdAt, reference, cashDueMinor } = collection;
  return (
    <CodSheet compact title={paymentCopy('paymentDetails', language)} onClose={onClose}>
      <SandboxNotice gateway={gateway} />
      <PaymentAmountHero
        amount={amountMinor}
        currency={currencyCode}
        status={status}
        createdAt={createdAt}
        reference={reference}
      />
      <CodText muted>{paymentCopy('noltoBeneficiary', language)}</CodText>
      <PaymentMoney compact label={copy.cashDueOnDelivery} value={cashDueMinor} currency={currencyCode} />
      <Instructions collection={collection} gateway={gateway} />
      <CodCard compact title={paymentCopy('paymentActivity', language)}>
        <PaymentTimeline record={collection} />
      </CodCard>
      <Orders collection={collection} />
      {onPlaceHold && (
        <CodButton secondary label={gatewayConsoleCopy[language].placeFinancialHold} onPress={onPlaceHold} />
      )}
      <CodButton secondary icon="refresh" label={paymentCopy('refreshPaymentStatus', language)} onPress={onRefresh} />
      <CodButton secondary label={copy.close} onPress={onClose} />
    </CodSheet>
  );
}

/** The account to pay to, while the payment is open and the wallet can take the money. */
function Instructions({ collection, gateway }: Pick<CollectionDetailsProps, 'collection' | 'gateway'>) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const now = useClock(serverNow, 1000);
  const { status, expiresAt } = collection;
  const { receivingAccount, receivingQrUrl } = gateway.payment;
  if (!needsPaymentInstructions(status)) return null;
  if (!receivingAccount || !centralCheckoutReady(gateway) || !expiresAt || !(Date.parse(expiresAt) > now)) {
    return (
      <PaymentDisclosure
        title={paymentCopy('transferInstructionsAreUnavailable', language)}
        body={
          copy.paymentInstructionsAreShownOnlyWhileTheCentralProviderIsReadyAndThisPaymentIsOpenNeverTransferAgainWhileAPaymentIsAwaitingConfirmation
        }
      />
    );
  }
  return (
    <CodCard compact title={paymentCopy('noltoPlatformReceivingAccount', language)}>
      <CodText>{receivingAccount.holderName}</CodText>
      <CopyableValue action="copyAccountNumber" value={receivingAccount.receivingIdentifier} />
      <CodText muted>{copy.completeTheTransferInTheOfficialShamCashAppThenReturnToRefreshTheStatus}</CodText>
      <ReceivingAccountQr showEmpty url={receivingQrUrl} label={copy.noltoReceivingQr} />
      <CodText>{paymentCopy('paymentDeadline', language)}</CodText>
      <CodText muted>{paymentDate(expiresAt, language)}</CodText>
    </CodCard>
  );
}

function Orders({ collection: { orders, currencyCode } }: { collection: Collection }) {
  const { language } = useCodUI();
  const nameless = paymentCopy('orderReference', language);
  return (
    <CodCard compact title={paymentCopy('relatedOrders', language)}>
      {orders.map(({ orderId, orderNumber, merchantName, electronicMinor, cashMinor }) => (
        <View key={orderId} style={styles.order}>
          <CodText>{merchantName || `${nameless} · ${inOwnDirection(shortPaymentReference(orderId))}`}</CodText>
          {orderNumber && <CodText muted>{inOwnDirection(orderNumber)}</CodText>}
          <PaymentMoney
            compact
            label={paymentCopy('electronicComponent', language)}
            value={electronicMinor}
            currency={currencyCode}
          />
          <PaymentMoney
            compact
            label={paymentCopy('cashComponent', language)}
            value={cashMinor}
            currency={currencyCode}
          />
        </View>
      ))}
    </CodCard>
  );
}

const styles = StyleSheet.create({ order: { gap: 6 } });
