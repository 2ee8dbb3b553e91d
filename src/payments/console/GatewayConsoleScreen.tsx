/*
 * Draws a wallet console as one page with nine sections and holds the state they share: the open
 * section, the command awaiting confirmation, the last outcome and the hold target. WalletPage
 * hands over a gateway record, shown() turns it into the props that sections take, and OpenSection
 * draws the chosen section plus the payment or payout sheet opened from it. A command passed to
 * confirm waits in ConfirmSheet until operate sends it, while a section may also call operate
 * directly. The outcome message has one source but several places to appear, so the sheet state
 * decides where it is drawn.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { LanguageChoice } from '@/ui/language/LanguageChoice';
import { openScreen } from '@/ui/openScreen';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { useSection } from '@/ui/reads/useSection';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { SignOutButton } from '@/ui/widgets/SignOutButton';
import type { CentralGateway, Collection, Payout } from '../centralGateway';
import { type CentralGatewayAction, isBeyondApproval } from '../centralGatewayActions';
import { useCentralGateway, useGatewayOperation } from '../gateway.queries';
import { gatewaySectionCopy } from '../gatewayLabels';
import { paymentCopy } from '../payment.copy';
import { CollectionDetails } from '../workspace/CollectionDetails';
import { History } from '../workspace/History';
import { PayoutDetails } from '../workspace/PayoutDetails';
import { Refunds } from '../workspace/Refunds';
import { shamCashCopy } from '../workspace/shamCash.copy';
import { SectionBar, useIsWide, WalletPage } from '../workspace/WalletPage';
import { ConfirmSheet } from './ConfirmSheet';
import { type ConsoleProps, explainRefusal } from './consoleProps';
import { GatewayCredentialManager } from './GatewayCredentialManager';
import { GatewayHoldManager, type HoldTarget } from './GatewayHoldManager';
import { gatewayConsoleCopy } from './gatewayConsole.copy';
import { IncomingSection } from './IncomingSection';
import {
  AuditSection,
  ConnectionSection,
  EmergencyControls,
  Readiness,
  ReconciliationSection,
} from './OperationSections';
import { GatewaySecurityPolicyEditor, GatewayTenantPolicyEditor } from './PolicyEditors';
import { WalletSection } from './WalletSection';

/**
 * The order here is the order in the section bar and in the narrow-screen choice. The const
 * assertions keep the literal ids; without them Section would widen to string and a misspelt id
 * would compile.
 */
const sectionIds = [
  ...(['overview', 'wallet', 'connection', 'incoming', 'payouts'] as const),
  ...(['reconciliation', 'refunds', 'security', 'audit'] as const),
];
type Section = (typeof sectionIds)[number];

/**
 * 30,000 ms is 30 seconds.
 */
const POLLING_MS = 30_000;

/** The superadmin's home: runs the platform's wallet. */
export function GatewayConsoleScreen() {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  // Takes out the two texts used by themselves and leaves the remaining ones in shared.
  const { noltoCentralWallet, financialControl, ...shared } = shamCashCopy[language];
  const gateway = useCentralGateway(POLLING_MS);
  // isBusy covers operations sent through this hook. It makes can() false for every permission
  // while one is running.
  const { mutateAsync: send, isPending: isBusy } = useGatewayOperation();
  // One outcome serves the whole screen, so it must be cleared whenever the user moves to
  // something else, or an old result would seem to belong to the new step.
  const { attempt, outcome, setOutcome } = useOutcome(noltoCentralWallet, explainRefusal(language));
  const [section, setSection] = useSection<Section>('overview');
  // The command that waits for confirmation. Setting it opens ConfirmSheet, and clearing it closes
  // the sheet.
  const [pending, setPending] = useState<CentralGatewayAction>();
  // Reported by sections through onSheet. While it is true the page leaves out its own copy of the
  // message.
  const [isSheetOpen, setSheetOpen] = useState(false);
  // Survives the switch to the security section, where it becomes the initial target of the hold
  // form.
  const [target, setTarget] = useState<HoldTarget>();
  const [hasPreferences, setPreferences] = useState(false);
  const isWide = useIsWide();
  const sections = sectionIds.map((id) => ({ id, title: gatewaySectionCopy(id, language, 'superadmin') }));
  // The same element goes to the page, to ConfirmSheet and to the sections. The page draws it only
  // when neither a pending command nor a section's sheet is there.
  const message = <CommandOutcome outcome={outcome} isEdited={false} />;

  // Sends a command and resolves to whether it succeeded. On success both kinds of sheet are
  // closed; on failure they stay open, so the user sees the message next to the command and can
  // try again. The optional isOutdated check travels with the command to the gateway operation,
  // which can apply it to a gateway record.
  async function operate(
    command: CentralGatewayAction,
    isOutdated?: (now: CentralGateway) => boolean,
  ): Promise<boolean> {
    const done =
      copy.requestRecordedRefreshTheOperationalStateBelowARecordedRequestDoesNotConfirmAWalletConnectionOrATransfer;
    const isDone = await attempt(() => send({ command, isOutdated }), done);
    if (isDone) {
      setPending(undefined);
      setSheetOpen(false);
    }
    return isDone;
  }

  // Used when the user picks a section. Dropping the target means that a later visit to security
  // opens without the earlier payment or payout, and dropping the outcome keeps a result from
  // following the user into another section.
  function goTo(next: Section) {
    setTarget(undefined);
    setOutcome(undefined);
    setSection(next);
  }

  // Builds the section props anew from the record on each render, so permissions and rows follow
  // the record that WalletPage supplies.
  const shown = (record: CentralGateway): ConsoleProps => ({
    gateway: record,
    // Says whether a command may start now. For example, with manageHolds granted, can gives false
    // during a running operation while may still gives true. Use it to enable buttons.
    can: (permission) => !isBusy && record.permissions?.[permission] === true,
    // Says whether the right exists, whatever is running. Use it to decide if a control appears at
    // all, so that controls don't vanish during an operation. A missing permissions object or
    // entry counts as no right.
    may: (permission) => record.permissions?.[permission] === true,
    isBusy,
    operate,
    message,
    // Sends nothing: it clears the previous outcome, so that the sheet doesn't open with an old
    // message, and stores the command for ConfirmSheet.
    confirm: (command) => {
      setOutcome(undefined);
      setPending(command);
    },
    // The outcome is cleared on opening and on closing, so a failure shown in a section's sheet
    // doesn't reappear on the page afterwards.
    onSheet: (isOpen) => {
      setOutcome(undefined);
      setSheetOpen(isOpen);
    },
    refresh: gateway.refetch,
  });

  return (
    <>
      <WalletPage
        hideBack
        subtitle={noltoCentralWallet}
        right={<HeaderButtons onPreferences={() => setPreferences(true)} />}
        hero={{
          icon: 'shield-checkmark-outline',
          title: financialControl,
          text: shared.configurationVerifiedCapabilitiesAndTraceableOperations,
        }}
        notReady={shared.realMoneyCollectionAndPayoutsRemainDisabled}
        gateway={gateway}
      >
        {(record) => (
          <>
            {isWide ? (
              <SectionBar sections={sections} section={section} onSection={goTo} />
            ) : (
              <CodChoice
                label={shared.exploreYourFinancialWorkspace}
                value={section}
                options={sections.map(({ id, title }) => ({ id, name: title }))}
                onChange={(id) => goTo(sectionIds.find((one) => one === id) ?? section)}
              />
            )}
            {!Object.values(record.permissions ?? {}).includes(true) && (
              <CodText muted>{paymentCopy('viewOnly', language)}</CodText>
            )}
            {!pending && !isSheetOpen && message}
            <OpenSection
              {...shown(record)}
              section={section}
              target={target}
              onHold={(held) => {
                // Sets the section directly because goTo would clear the target again. Both
                // updates land in one render, so the hold form mounts with its initial target
                // already present.
                setTarget(held);
                setSection('security');
              }}
            />
          </>
        )}
      </WalletPage>
      {pending && (
        <ConfirmSheet
          command={pending}
          gateway={gateway.data}
          isBusy={isBusy}
          message={message}
          onConfirm={(isOutdated) => operate(pending, isOutdated)}
          onClose={() => {
            // Without the second reset, a refusal read in the sheet would move to the page, which
            // draws the message once nothing is pending.
            setPending(undefined);
            setOutcome(undefined);
          }}
        />
      )}
      {hasPreferences && <Preferences onRefresh={gateway.refetch} onClose={() => setPreferences(false)} />}
    </>
  );
}

/**
 * Adds to the console props what OpenSection needs to choose a section and to move a payment or
 * payout to the hold form.
 */
type OpenSectionProps = ConsoleProps & {
  section: Section;
  target: HoldTarget | undefined;
  onHold: (target: HoldTarget) => void;
};

/**
 * Draws one section at a time. The payment and payout sheets stand outside the section conditions,
 * because payments can be opened from both the overview and the incoming section.
 */
function OpenSection({ section, target, onHold, ...props }: OpenSectionProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const { gateway, can, may, confirm, refresh } = props;
  // Holds the row as it was when pressed. It is looked up again by id before it is drawn, so the
  // open sheet follows refreshed data.
  const [payment, setPayment] = useState<Collection>();
  const [payout, setPayout] = useState<Payout>();
  // Finds the current version of an opened row. If a payout was opened as one status and a refresh
  // brings another, the sheet shows the new one; if its id is no longer in the list, the opened
  // copy remains and the sheet stays filled.
  const latest = <Row extends { id: string }>(rows: Row[], row: Row) => rows.find(({ id }) => id === row.id) ?? row;

  // Built once because the security section places it either plain or inside ScrollIntoView.
  const holds = (
    <GatewayHoldManager
      holds={gateway.holds}
      isAllowed={may('manageHolds')}
      canManage={can('manageHolds')}
      initialTarget={target}
      onRefresh={refresh}
    />
  );

  // Closes whichever details sheet is open before the screen moves to security. Otherwise the
  // sheet would remain over the hold form, since it doesn't depend on the section.
  function hold(held: HoldTarget) {
    setPayment(undefined);
    setPayout(undefined);
    onHold(held);
  }

  return (
    <>
      {section === 'overview' && (
        <>
          <Readiness gateway={gateway} />
          <History
            key="payments"
            title="paymentHistory"
            rows={gateway.collections}
            onOpen={setPayment}
            onRefresh={refresh}
          />
        </>
      )}
      {section === 'wallet' && <WalletSection {...props} />}
      {section === 'connection' && <ConnectionSection {...props} />}
      {section === 'incoming' && <IncomingSection {...props} onPayment={setPayment} />}
      {section === 'payouts' && (
        <History key="payouts" title="payoutHistory" rows={gateway.payouts} onOpen={setPayout} onRefresh={refresh} />
      )}
      {section === 'reconciliation' && <ReconciliationSection {...props} />}
      {section === 'refunds' && (
        <Refunds
          refunds={gateway.refunds}
          action={({ id, status }) =>
            may('approveRefund') && (
              <CodButton
                secondary
                label={copy.approveRefundReview}
                disabled={!can('approveRefund') || isBeyondApproval(status)}
                onPress={() => confirm({ action: 'APPROVE_REFUND', refundId: id })}
              />
            )
          }
        />
      )}
      {section === 'security' && (
        <>
          <GatewaySecurityPolicyEditor {...props} />
          <GatewayTenantPolicyEditor {...props} />
          <EmergencyControls {...props} />
          <GatewayCredentialManager
            credentials={gateway.credentials}
            isAllowed={may('manageCredentials')}
            canManage={can('manageCredentials')}
            onRefresh={refresh}
          />
          {/* Scrolls to the hold form when the user has pressed "Place financial hold" on a payment or payout. */}
          {target ? <ScrollIntoView>{holds}</ScrollIntoView> : holds}
        </>
      )}
      {section === 'audit' && <AuditSection gateway={gateway} />}
      {payment && (
        <CollectionDetails
          collection={latest(gateway.collections, payment)}
          gateway={gateway}
          onRefresh={refresh}
          onClose={() => setPayment(undefined)}
          onPlaceHold={can('manageHolds') ? () => hold({ entityType: 'COLLECTION', entityId: payment.id }) : undefined}
        />
      )}
      {payout && (
        <PayoutDetails
          payout={latest(gateway.payouts, payout)}
          onRefresh={refresh}
          onClose={() => setPayout(undefined)}
        >
          {can('approvePayout') ? (
            <CodButton
              label={copy.approvePayout}
              disabled={isBeyondApproval(latest(gateway.payouts, payout).status)}
              onPress={() => {
                // The details sheet goes away first, so ConfirmSheet doesn't open on top of it.
                // The payout constant in this closure still holds the row, so its id remains
                // readable on the next line.
                setPayout(undefined);
                confirm({ action: 'APPROVE_PAYOUT', payoutId: payout.id });
              }}
            />
          ) : (
            <CodText muted>{copy.payoutApprovalIsUnavailableWhileTheGatewayIsBlocked}</CodText>
          )}
          {can('manageHolds') && (
            <CodButton
              secondary
              label={copy.placeFinancialHold}
              onPress={() => hold({ entityType: 'PAYOUT', entityId: payout.id })}
            />
          )}
        </PayoutDetails>
      )}
    </>
  );
}

/**
 * The preferences sheet belongs to the screen, so this header only reports the press.
 */
function HeaderButtons({ onPreferences }: { onPreferences: () => void }) {
  const { palette, language } = useCodUI();
  return (
    <View style={styles.buttons}>
      <ActionPressable
        label={shamCashCopy[language].notifications}
        onPress={() => openScreen('/superadmin/notifications')}
        style={styles.button}
      >
        <Ionicons name="notifications-outline" size={21} color={palette.text} />
      </ActionPressable>
      <ActionPressable
        label={gatewayConsoleCopy[language].appPreferences}
        onPress={onPreferences}
        style={styles.button}
      >
        <Ionicons name="options-outline" size={21} color={palette.text} />
      </ActionPressable>
    </View>
  );
}

/**
 * Theme, language and sign-out controls work on their own; only the refresh needs something from
 * the screen.
 */
function Preferences({ onRefresh, onClose }: { onRefresh: () => unknown; onClose: () => void }) {
  const { palette, language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  return (
    <CodSheet compact title={copy.appPreferences} onClose={onClose}>
      <ThemePreferenceSelector />
      <LanguageChoice />
      <CodButton
        secondary
        icon="refresh"
        label={copy.refreshFinancialRecords}
        onPress={() => {
          // The sheet closes at once instead of waiting for the refresh, whose result is not read
          // here.
          onClose();
          void onRefresh();
        }}
      />
      <SignOutButton color={palette.red} style={styles.signOut} />
    </CodSheet>
  );
}

/**
 * The 21-point icons sit centred in 44 by 44 boxes, which gives them a larger area to press.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row' },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  signOut: { minHeight: 48 },
});
