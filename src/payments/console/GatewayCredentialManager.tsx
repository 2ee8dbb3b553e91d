/*
 * Lists service credentials and lets a permitted user issue, rotate or revoke them. One open state
 * selects the issue or revoke sheet; issuing closes its sheet and puts the answer in a separate
 * secret state, which opens SecretSheet. Leaving the screen, leaving the app or losing the right
 * runs leave, which clears both states and raises a counter. A request compares that counter
 * before and after its wait, so an answer that arrives too late leads to an alert instead of the
 * secret.
 */
import { useFocusEffect } from 'expo-router';
import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { isAnswerMissing } from '@/core/apiError';
import { foreground } from '@/platform/foreground';
import { useIsForeground } from '@/platform/useIsForeground';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { readCount } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { CopyableValue } from '../CopyableValue';
import type { CentralGateway } from '../centralGateway';
import type { NewCredential } from '../centralGatewayActions';
import { useChangeGateway, useIssueCredential } from '../gateway.queries';
import { plainLine } from '../manualAmounts';
import { paymentDate } from '../paymentDisplay';
import { PagedRows } from '../workspace/PagedRows';
import { gatewayConsoleCopy } from './gatewayConsole.copy';
import { gatewayPolicyCopy } from './gatewayPolicies.copy';

/**
 * Derived from the gateway record, so a change to its credentials is checked here too.
 */
type Credential = NonNullable<CentralGateway['credentials']>[number];
type Secret = { secret: string; prefix: string };
/**
 * A single union keeps the two sheets from being open together. An issue with replaced set is a
 * rotation; without it, a new credential is made.
 */
type Open = { kind: 'issue'; replaced?: Credential } | { kind: 'revoke'; credential: Credential };

/**
 * Carries no data. Its type alone sets a missing answer apart from the original error when the
 * outcome is explained.
 */
class SecretLostError extends Error {}

type GatewayCredentialManagerProps = {
  credentials: Credential[] | undefined;
  /** Whether the latest record that could be read gives the right. */
  isAllowed: boolean;
  /** Whether a command can be sent now: the right is there, and no other command runs. */
  canManage: boolean;
  /**
   * A failed refresh is read from isError in the result.
   */
  onRefresh: () => Promise<{ isError: boolean }>;
};

/** Credentials with which the platform's own services reach the wallet. The secret of a new one is shown only once. */
export function GatewayCredentialManager({
  credentials = [],
  isAllowed,
  canManage,
  onRefresh,
}: GatewayCredentialManagerProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { issue: askFor, isPending: isIssuing } = useIssueCredential();
  const { mutateAsync: change, isPending: isRevoking } = useChangeGateway();
  // Either operation blocks the buttons that would start another one or refresh the records.
  const isBusy = isIssuing || isRevoking;
  // Shared by issuing, revoking and refreshing, so show() clears it before another sheet opens.
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.internalServiceCredentials,
    unlessForbidden(copy.credentialOperationUnconfirmed),
  );
  const message = <CommandOutcome outcome={outcome} isEdited={false} />;
  const isForeground = useIsForeground();
  // Undefined means that no sheet for issuing or revoking is open.
  const [open, setOpen] = useState<Open>();
  // Kept apart from the list because credential rows carry a prefix but not the secret. Once this
  // is cleared, the component has no other copy to show.
  const [secret, setSecret] = useState<Secret>();
  /**
   * Counts how often the user has left the screen or the app. A secret that was requested before that is never shown.
   */
  const visit = useRef(0);

  // The empty dependency list keeps this function the same across renders. A new one each time
  // would make the effects below run again and close sheets while the user is working in them.
  const leave = useCallback(() => {
    // Invalidates requests still under way. A request that began at count 2 finds 3 when it
    // returns, so its secret is not shown, even if the user is back by then.
    visit.current += 1;
    setSecret(undefined);
    setOpen(undefined);
  }, []);
  // The effect does nothing on focus and returns leave as its cleanup, which runs when the screen
  // loses focus or unmounts. The inner useCallback matters: a changed callback would trigger that
  // cleanup on a render.
  useFocusEffect(useCallback(() => leave, [leave]));
  // Covers what focus does not report: the app going to the background with this screen still on
  // top, and a newer record that no longer gives the right.
  useEffect(() => {
    if (!isForeground || !isAllowed) leave();
  }, [isForeground, isAllowed, leave]);

  // Opens a sheet, or closes the current one when given undefined. Clearing the secret and outcome
  // first means that no sheet starts with the result of an earlier action.
  function show(next: Open | undefined) {
    setSecret(undefined);
    setOutcome(undefined);
    setOpen(next);
  }

  // Sends a new or rotating command and then decides whether its secret may appear. An error
  // leaves the callback before the sheet is closed, so the typed fields and the message stay in
  // view.
  async function issue(command: NewCredential) {
    // Must be read before the wait; read afterwards, it would always match the current count.
    const asked = visit.current;
    await attempt(async () => {
      const issued = await askFor(command).catch((error: unknown) => {
        // A retry issues another secret, and this one is lost. The usual message would wrongly promise that nothing is
        // done twice.
        throw isAnswerMissing(error) ? new SecretLostError() : error;
      });
      // Closes the form before SecretSheet opens, so the two don't overlap.
      setOpen(undefined);
      // Asks for the app state at this moment, because isForeground in this closure is still the
      // value from the render in which the request began. Both tests must pass: the counter
      // catches a user who left and came back, and isActive catches an app that is in the
      // background now.
      if (asked === visit.current && foreground.isActive()) return setSecret(issued);
      // Shown on every screen, since the service cannot work until somebody issues another secret for it.
      return premiumAlert(copy.internalServiceCredentials, copy.credentialSecretUnavailableAfterLeaving, undefined, {
        variant: 'error',
        outlivesScreen: true,
      });
    });
  }

  // Sends the id and uses the prefix just for the success text. When the attempt fails the sheet
  // stays open, with the reason above its button.
  async function revoke({ id, prefix }: Credential) {
    const done = `${copy.revoked} · ${inOwnDirection(prefix)}`;
    if (await attempt(() => change({ action: 'REVOKE_CREDENTIAL', credentialId: id }), done)) setOpen(undefined);
  }

  return (
    <CodCard title={copy.internalServiceCredentials}>
      <CodText muted>{copy.serviceCredentialScopeNotice}</CodText>
      <CodButton label={copy.issueCredential} disabled={!canManage || isBusy} onPress={() => show({ kind: 'issue' })} />
      {!isAllowed && <CodText muted>{copy.credentialPermissionRequired}</CodText>}
      <PagedRows rows={credentials}>
        {(credential) => (
          <CodCard key={credential.id} compact>
            <CodText>{credential.name || credential.prefix}</CodText>
            <CodText selectable>{credential.prefix}</CodText>
            <CodText muted>
              {credential.scopes
                .map((scope) => (scope === 'gateway:worker' ? copy.gatewayWorker : copy.readGateway))
                .join(' · ')}
            </CodText>
            <CodText muted>{paymentDate(credential.expiresAt ?? '', language)}</CodText>
            <CodText muted>{credential.revokedAt ? copy.revoked : copy.notRevoked}</CodText>
            <CodButton
              secondary
              label={copy.rotateCredential}
              disabled={!canManage || isBusy || Boolean(credential.revokedAt)}
              onPress={() => show({ kind: 'issue', replaced: credential })}
            />
            <CodButton
              secondary
              label={copy.revokeCredential}
              disabled={!canManage || isBusy || Boolean(credential.revokedAt)}
              onPress={() => show({ kind: 'revoke', credential })}
            />
          </CodCard>
        )}
      </PagedRows>
      {credentials.length === 0 && <CodText muted>{copy.noInternalServiceCredentials}</CodText>}
      {!open && message}
      <CodButton
        secondary
        icon="refresh"
        label={gatewayConsoleCopy[language].refreshFinancialRecords}
        disabled={isBusy}
        onPress={async () => {
          // A successful refresh removes an earlier message, including one about an unconfirmed
          // operation, because the list now shows the records as read again.
          const { isError } = await onRefresh();
          setOutcome(isError ? { text: copy.credentialOperationUnconfirmed, isDone: false } : undefined);
        }}
      />
      {open?.kind === 'issue' && (
        <IssueSheet
          replaced={open.replaced}
          isBusy={isBusy}
          isAllowed={isAllowed}
          message={message}
          onIssue={issue}
          onClose={() => show(undefined)}
        />
      )}
      {open?.kind === 'revoke' && (
        <CodSheet compact title={copy.revokeCredential} busy={isBusy} onClose={() => show(undefined)}>
          <CodText>{gatewayConsoleCopy[language].revokeThisInternalServiceCredential}</CodText>
          <CodText selectable>{open.credential.prefix}</CodText>
          {message}
          <CodButton
            danger
            agreesTo={open.credential.id}
            label={copy.revokeCredential}
            busy={isBusy}
            disabled={!isAllowed}
            onPress={() => revoke(open.credential)}
          />
        </CodSheet>
      )}
      {secret && isAllowed && <SecretSheet {...secret} onClose={() => setSecret(undefined)} />}
    </CodCard>
  );
}

/**
 * The parent owns the request and its outcome; the sheet owns the typed values.
 */
type IssueSheetProps = {
  /**
   * The credential to rotate, or undefined for a new one. It sets the title, the starting values
   * and the id sent along.
   */
  replaced: Credential | undefined;
  isBusy: boolean;
  isAllowed: boolean;
  message: ReactNode;
  onIssue: (command: NewCredential) => unknown;
  onClose: () => void;
};

/**
 * Applied twice: by the field while typing and by plainLine on submission.
 */
const LONGEST_NAME = 80;
/**
 * 720 hours is 30 days.
 */
const MOST_HOURS = 720;

/**
 * The fields take their starting values when the sheet mounts. Closing unmounts it, so the next
 * opening starts afresh from the credential it is given.
 */
function IssueSheet({ replaced, isBusy, isAllowed, message, onIssue, onClose }: IssueSheetProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const [name, setName] = useState(replaced?.name ?? '');
  // Starts at the worker scope if the replaced credential includes it, and at the read scope
  // otherwise, which covers a new credential as well.
  const [scope, setScope] = useState(replaced?.scopes.includes('gateway:worker') ? 'gateway:worker' : 'gateway:read');
  // Stays text while it is edited and is turned into a number on submission.
  const [hours, setHours] = useState('24');
  const [isInvalid, setInvalid] = useState(false);
  const title = replaced ? copy.rotateCredential : copy.issueCredential;

  // Checks the fields and hands a complete command to the parent; invalid input sends nothing and
  // shows the field error in place of the last outcome.
  function submit() {
    const service = plainLine(name, LONGEST_NAME);
    // When readCount gives no number, 0 stands in and fails the lower limit. With the limits
    // below, 1 and 720 pass while 0 and 721 are refused.
    const expiresInHours = readCount(hours) ?? 0;
    const isValid = Boolean(service) && expiresInHours >= 1 && expiresInHours <= MOST_HOURS;
    // Set on each submission, so a corrected form loses its error and the outcome message can
    // appear again.
    setInvalid(!isValid);
    // isValid already covers the name, but testing service here lets TypeScript treat it as
    // present in the command.
    if (!service || !isValid) return undefined;
    // Both cases use this action. Adding rotateCredentialId is what names the credential to
    // replace.
    const command: NewCredential = { action: 'ROTATE_CREDENTIAL', name: service, scopes: [scope], expiresInHours };
    return onIssue(replaced ? { ...command, rotateCredentialId: replaced.id } : command);
  }

  return (
    <CodSheet compact title={title} busy={isBusy} onClose={onClose}>
      <CodText muted>{copy.serviceCredentialScopeNotice}</CodText>
      <CodField
        label={copy.credentialServiceName}
        value={name}
        maxLength={LONGEST_NAME}
        disabled={isBusy}
        onChange={setName}
      />
      <CodChoice
        label={copy.credentialScope}
        value={scope}
        options={[
          { id: 'gateway:read', name: copy.readGateway },
          { id: 'gateway:worker', name: copy.gatewayWorker },
        ]}
        disabled={isBusy}
        onChange={setScope}
      />
      <CodField numeric label={copy.credentialExpiresHours} value={hours} disabled={isBusy} onChange={setHours} />
      {isInvalid ? <CodText error>{copy.invalidCredentialFields}</CodText> : message}
      <CodButton agreesTo={replaced?.id} label={title} busy={isBusy} disabled={!isAllowed} onPress={submit} />
    </CodSheet>
  );
}

/**
 * Shows the prefix at once and the secret after a press. Closing clears the parent's copy, so this
 * sheet can't be reopened for the same secret.
 */
function SecretSheet({ secret, prefix, onClose }: Secret & { onClose: () => void }) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  // Starts hidden on each mount, and nothing in the sheet hides the secret again short of closing
  // it.
  const [isRevealed, setRevealed] = useState(false);
  return (
    <CodSheet compact title={copy.oneTimeCredential} onClose={onClose}>
      <CodText muted>{copy.oneTimeCredentialInstructions}</CodText>
      <CodText selectable>{prefix}</CodText>
      {isRevealed ? (
        <CopyableValue value={secret} action="copySecret" />
      ) : (
        <CodButton secondary label={copy.revealOneTimeCredential} onPress={() => setRevealed(true)} />
      )}
    </CodSheet>
  );
}
