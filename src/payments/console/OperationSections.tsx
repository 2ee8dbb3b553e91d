import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { centralCheckoutReady } from '../centralGateway';
import { gatewayReason, gatewayStatus } from '../gatewayLabels';
import { PaymentDisclosure } from '../PaymentProgress';
import { paymentCopy } from '../payment.copy';
import { paymentDate } from '../paymentDisplay';
import { genuineReceivingQr } from '../receivingQr';
import { PagedRows } from '../workspace/PagedRows';
import { StatusChip } from '../workspace/StatusChip';
import type { ConsoleProps } from './consoleProps';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

const figures = [
  ['recentCollections', 'collections', 'blue'],
  ['unmatchedIncoming', 'incomingUnmatched', 'amber'],
  ['payoutsWithUnknownOutcome', 'payoutsUnknown', 'red'],
  ['pendingJobs', 'pendingJobs', 'blue'],
] as const;
const flags = [
  ['walletConfiguration', 'walletConfigured'],
  ['providerConnection', 'connectionAvailable'],
  ['incomingVerification', 'incomingVerificationReady'],
  ['checkout', 'checkoutAvailable'],
  ['outgoingTransfers', 'outgoingPayoutReady'],
  ['realMoneyAuthorization', 'realMoneyAuthorized'],
] as const;

/** Key figures of the wallet, and what it still needs before it can handle real money. */
export function Readiness({ gateway }: Pick<ConsoleProps, 'gateway'>) {
  const { palette, language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const { summary, readiness, payment, wallet } = gateway;
  const word = (isReady: boolean) => (isReady ? copy.ready : copy.pending);
  const canPay = payment.available && Boolean(payment.receivingAccount?.receivingIdentifier);
  const ready = { ...readiness, checkoutAvailable: readiness.checkoutAvailable && canPay };
  // While nobody can pay, the server may keep the code from payers although the wallet has one.
  const code = genuineReceivingQr(canPay ? payment.receivingQrUrl : wallet?.receivingQrUrl);
  const rows = [
    ...flags.map(([label, name]) => ({ label: copy[label], isReady: ready[name] })),
    { label: paymentCopy('publicReceivingQr', language), isReady: code !== null },
  ];
  return (
    <>
      <View style={styles.figures}>
        {figures.map(([label, name, color]) => (
          <View key={name} style={[styles.figure, { backgroundColor: palette.card, borderTopColor: palette[color] }]}>
            <CodText muted>{copy[label]}</CodText>
            <Text style={[styles.count, { color: palette.text }]}>{formatCount(summary[name], language)}</Text>
          </View>
        ))}
      </View>
      <PaymentDisclosure title={`${copy.integrationReadiness} · ${word(centralCheckoutReady(gateway))}`}>
        {rows.map(({ label, isReady }) => (
          <View key={label} style={styles.flag}>
            <Ionicons
              name={isReady ? 'checkmark-circle' : 'time-outline'}
              size={20}
              color={isReady ? palette.green : palette.amber}
            />
            <CodText>{`${label} · ${word(isReady)}`}</CodText>
          </View>
        ))}
        {readiness.reasons.map((reason) => (
          <CodText key={reason} muted>
            {gatewayReason(reason, language)}
          </CodText>
        ))}
      </PaymentDisclosure>
    </>
  );
}

export function ConnectionSection({ gateway, can, confirm }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const { wallet, readiness, connections = [] } = gateway;
  const disabled = !can('manageConnection') || !wallet;
  return (
    <CodCard title={copy.authorizedConnection}>
      <CodText>{wallet ? gatewayStatus(wallet.connectionStatus, language) : copy.noWalletConfigured}</CodText>
      <CodText muted>
        {
          copy.aLinkedDevicesAuthenticationQrIsDifferentFromThePublicReceivingQrNoLinkingQrCanBeShownUntilARealAuthorizedProviderIssuesAShortLivedChallenge
        }
      </CodText>
      {readiness.reasons.map((reason) => (
        <CodText key={reason} muted>
          {gatewayReason(reason, language)}
        </CodText>
      ))}
      <CodButton
        label={copy.requestWalletConnection}
        disabled={disabled}
        onPress={() => confirm({ action: 'REQUEST_CONNECTION' })}
      />
      <CodButton
        secondary
        label={copy.disconnectRevokeAuthorization}
        disabled={disabled}
        onPress={() => confirm({ action: 'DISCONNECT' })}
      />
      <PagedRows rows={connections}>
        {({ id, status, expiresAt }) => (
          <CodCard key={id} compact>
            <CodText selectable>{id}</CodText>
            <StatusChip status={status} />
            <CodText muted>{paymentDate(expiresAt ?? '', language)}</CodText>
          </CodCard>
        )}
      </PagedRows>
    </CodCard>
  );
}

export function ReconciliationSection({ gateway: { jobs = [] }, can, confirm }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  return (
    <CodCard title={copy.reconciliationAndRecovery}>
      <CodText muted>
        {
          copy.unknownTransferOutcomesMustBeReconciledBeforeAnyRetryQueueingReconciliationNeverConfirmsOrResubmitsAPayout
        }
      </CodText>
      <CodButton
        label={copy.queueReconciliation}
        disabled={!can('reconcile')}
        onPress={() => confirm({ action: 'ENQUEUE_RECONCILIATION' })}
      />
      <PagedRows rows={jobs}>
        {(job) => (
          <CodCard key={job.id} compact>
            <CodText>{job.kind.replaceAll('_', ' ')}</CodText>
            <StatusChip status={job.status} />
            <CodText muted>{`${copy.attempts} · ${formatCount(job.attempts, language)}`}</CodText>
            <CodText muted>{paymentDate(job.availableAt, language)}</CodText>
            {job.lastError && <CodText error>{gatewayReason(job.lastError, language)}</CodText>}
          </CodCard>
        )}
      </PagedRows>
      {jobs.length === 0 && <CodText muted>{copy.noQueuedJobs}</CodText>}
    </CodCard>
  );
}

const stops = [
  ['electronicCollection', 'paymentsStopped'],
  ['automaticPayouts', 'payoutsStopped'],
] as const;

export function EmergencyControls({ gateway: { wallet }, can, confirm }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  return (
    <CodCard title={copy.emergencyControls}>
      <CodText muted>
        {
          copy.stopElectronicCollectionAndAutomaticPayoutsWhileRetainingTheAuditTrailUseDisconnectSeparatelyToRevokeWalletAuthorization
        }
      </CodText>
      {stops.map(
        ([label, name]) =>
          wallet?.[name] !== undefined && (
            <CodText key={name}>{`${copy[label]} · ${wallet[name] ? copy.stopped : copy.notStopped}`}</CodText>
          ),
      )}
      <CodButton
        danger
        label={copy.emergencyStop}
        disabled={!can('emergencyStop')}
        onPress={() => confirm({ action: 'EMERGENCY_STOP' })}
      />
    </CodCard>
  );
}

export function AuditSection({ gateway: { audit = [] } }: Pick<ConsoleProps, 'gateway'>) {
  const { language, t } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  return (
    <CodCard title={copy.operatorAuditTrail}>
      <PagedRows rows={audit}>
        {({ id, eventType, createdAt, actorId, entityId }) => (
          <CodCard key={id} compact>
            <CodText>{t(eventType.replaceAll('_', ' '), 'حدث مالي مسجّل')}</CodText>
            <CodText selectable>{eventType}</CodText>
            <CodText muted>{paymentDate(createdAt, language)}</CodText>
            <CodText selectable>{`${copy.actor} · ${inOwnDirection(actorId ?? '—')}`}</CodText>
            <CodText selectable>{`${copy.record} · ${inOwnDirection(entityId ?? '—')}`}</CodText>
          </CodCard>
        )}
      </PagedRows>
      {audit.length === 0 && <CodText muted>{copy.noAuditEvents}</CodText>}
    </CodCard>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  figure: { width: '48%', minHeight: 116, padding: 16, borderTopWidth: 3, borderRadius: 16 },
  count: { ...font.bold, fontSize: 28, lineHeight: 42 },
  flag: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
