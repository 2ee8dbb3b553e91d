import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { useSection } from '@/ui/reads/useSection';
import type { CentralGateway, Collection, Payout } from '../centralGateway';
import { useCentralGateway } from '../gateway.queries';
import { gatewaySectionCopy } from '../gatewayLabels';
import { PaymentHelpButton } from '../PaymentHelpButton';
import { paymentCopy } from '../payment.copy';
import { ManualReceivingAccounts } from '../receivingAccounts/ManualReceivingAccounts';
import { CollectionDetails } from './CollectionDetails';
import { History } from './History';
import { PayoutDetails } from './PayoutDetails';
import { Refunds } from './Refunds';
import { shamCashCopy } from './shamCash.copy';
import { TenantCollectionPolicy } from './TenantCollectionPolicy';
import { SectionBar, WalletPage } from './WalletPage';

const openPayment = (collectionId: string) =>
  openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } });

/** A customer's payments by wallet, and their refunds. */
export function CustomerShamCashScreen() {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const { orderId } = useLocalSearchParams<{ orderId?: string }>();
  const gateway = useCentralGateway();
  const [section, setSection] = useSection<'overview' | 'refunds'>('overview');
  const [isOneOrder, setIsOneOrder] = useState(typeof orderId === 'string');
  return (
    <WalletPage
      subtitle={copy.onePlatformClearPayments}
      notificationRoute="/(customer)/notifications"
      hero={{
        icon: 'qr-code-outline',
        title: copy.payNoltoDirectly,
        text: copy.aSingleCentralReceiverForYourEligibleOrdersCashOnDeliveryRemainsAvailable,
      }}
      notReady={copy.theGenuineWalletAndProviderVerificationAreNotReadyYouCanContinueWithCashOnDelivery}
      gateway={gateway}
    >
      {({ collections, refunds }) => (
        <>
          <SectionBar
            sections={(['overview', 'refunds'] as const).map((id) => ({
              id,
              title: gatewaySectionCopy(id, language, 'customer'),
            }))}
            section={section}
            onSection={(next) => {
              setSection(next);
              // Whoever looks at something else has done with the order of the link. The link itself stays as it is: another
              // one would be another visit, which begins with the payments.
              setIsOneOrder(false);
            }}
          />
          {section === 'overview' ? (
            <>
              <History
                title="paymentHistory"
                rows={collections}
                search={isOneOrder ? orderId : undefined}
                onOpen={({ id }) => openPayment(id)}
                onRefresh={gateway.refetch}
              />
              <PaymentHelpButton />
            </>
          ) : (
            <Refunds
              refunds={refunds}
              action={({ collectionId }) => (
                <CodButton
                  secondary
                  label={paymentCopy('viewPayment', language)}
                  onPress={() => openPayment(collectionId)}
                />
              )}
            />
          )}
        </>
      )}
    </WalletPage>
  );
}

type Recipient = 'driver' | 'merchant' | 'tenant';
const sections = ['overview', 'payouts', 'account', 'refunds'] as const;

/**
 * The wallet of a store, driver or operator: what customers have paid for their orders, and what is paid out to them.
 */
export function RecipientShamCashScreen({ role }: { role: Recipient }) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const gateway = useCentralGateway();
  const [section, setSection] = useSection<(typeof sections)[number]>('overview');
  const [payment, setPayment] = useState<Collection>();
  const [payout, setPayout] = useState<Payout>();
  const latest = <Row extends { id: string }>(rows: Row[], row: Row) => rows.find(({ id }) => id === row.id) ?? row;

  return (
    <WalletPage
      subtitle={copy.onePlatformClearPayments}
      notificationRoute={`/(${role})/notifications`}
      hero={{
        icon: 'wallet-outline',
        title: copy.yourPayoutDestination,
        text: copy.registerReceivingDetailsOnlyYourWalletIsNeverLinkedToNolto,
      }}
      notReady={copy.realMoneyCollectionAndPayoutsRemainDisabled}
      gateway={gateway}
    >
      {(record) => (
        <>
          <SectionBar
            sections={sections.map((id) => ({ id, title: gatewaySectionCopy(id, language, 'recipient') }))}
            section={section}
            onSection={setSection}
          />
          {section === 'overview' && (
            <>
              <Preferences record={record} onRefresh={gateway.refetch} />
              <Earnings role={role} />
              <History
                key="payments"
                title="paidByCustomers"
                rows={record.collections}
                onOpen={setPayment}
                onRefresh={gateway.refetch}
              />
            </>
          )}
          {section === 'payouts' && (
            <History
              key="payouts"
              title="payoutHistory"
              rows={record.payouts}
              onOpen={setPayout}
              onRefresh={gateway.refetch}
            />
          )}
          {section === 'account' && <ManualReceivingAccounts methodFilter="SHAM_CASH" />}
          {section === 'refunds' && <Refunds refunds={record.refunds} />}
          {payment && (
            <CollectionDetails
              collection={latest(record.collections, payment)}
              gateway={record}
              onRefresh={gateway.refetch}
              onClose={() => setPayment(undefined)}
            />
          )}
          {payout && (
            <PayoutDetails
              payout={latest(record.payouts, payout)}
              onRefresh={gateway.refetch}
              onClose={() => setPayout(undefined)}
            />
          )}
        </>
      )}
    </WalletPage>
  );
}

type PreferencesProps = { record: CentralGateway; onRefresh: () => unknown };

/** Shown only to operators: other roles have no collection policy. */
function Preferences({ record: { collectionPolicy, permissions }, onRefresh }: PreferencesProps) {
  if (!collectionPolicy) return null;
  const canManage = permissions?.manageCollectionModes === true;
  return <TenantCollectionPolicy policy={collectionPolicy} canManage={canManage} onRefresh={onRefresh} />;
}

function Earnings({ role }: { role: Recipient }) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  return (
    <CodCard title={copy.earningsAndSettlement}>
      <CodText muted>
        {
          copy.yourExistingFinancialCenterRemainsTheSourceForEarningsCommissionDeductionsLiabilitiesCashCustodyAndStatements
        }
      </CodText>
      <CodButton
        secondary
        label={copy.openFinancialCenter}
        onPress={() => openScreen(`/(${role})/financial-accounts`)}
      />
    </CodCard>
  );
}
