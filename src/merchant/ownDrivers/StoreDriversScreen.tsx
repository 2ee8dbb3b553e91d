/*
 * Joins the team list, its three sheets and the commands to the server. The value of opened
 * decides which sheet is visible, so at most one is. Commands given in a sheet go through run,
 * which keeps the sheet open on failure and on success closes it and tells the result in a dialog.
 * Ending a membership takes another path: the sheet closes first, and both the question and its
 * result appear in dialogs.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { isConflict } from '@/core/apiError';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import type { SettlementMode, StoreDriver } from '@/network/ownDrivers/storeDriver';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { EmptyState } from '@/ui/controls/EmptyState';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { LanguageButton } from '@/ui/language/LanguageButton';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { DriverSheet } from './DriverSheet';
import { emptyInvitation, InviteSheet } from './InviteSheet';
import { OwnTeamList } from './OwnTeamList';
import type { Invitation, TeamChange } from './ownDrivers.api';
import { ownTeamCopy } from './ownDrivers.copy';
import { useChangeTeam, useInviteDriver, useOwnTeam } from './ownDrivers.queries';
import { SettlementSheet } from './SettlementSheet';

/**
 * An open driver is held by id and not as an object, so the sheet shows current data after a
 * refetch.
 */
type Opened = 'invitation' | 'settlement' | { driverId: string };

/** The store's own drivers: invitations, how they are paid, and the end of the cooperation. */
export function StoreDriversScreen() {
  const { language } = useI18n();
  const copy = ownTeamCopy[language];
  const texts = ownDriverCopy[language];
  const { from } = useLocalSearchParams<{ from?: string }>();
  const team = useOwnTeam();
  const { mutateAsync: invite } = useInviteDriver();
  const { mutateAsync: change } = useChangeTeam();
  const tellFailure = useFailureDialog();
  // A conflict gets no text here, which leaves its wording to the receiver of explain. Other
  // refusals read as texts.failed.
  const explain = (refusal: unknown) => (isConflict(refusal) ? undefined : texts.failed);
  const { outcome, setOutcome, attempt } = useOutcome(texts.drivers, explain);
  const [opened, setOpened] = useState<Opened>();
  // Passed as a function, so the first form is made once and not on each render. The form lives
  // here and not in the sheet, so it outlasts closing.
  const [form, setForm] = useState(() => emptyInvitation());

  // The defaults hold until the team has been read.
  const { drivers = [], mode: storeMode = 'DIRECT_TO_DRIVER' } = team.data ?? {};
  /** An invitation has the terms with which its sheet opened, also if a colleague has changed the store's since. */
  const offeredMode = useTypedOver(storeMode, opened !== undefined);
  // The driver's own agreement comes first; offeredMode counts only when that is null or
  // undefined.
  const modeOf = (driver?: StoreDriver) => driver?.driverDeliverySettlementMode ?? offeredMode;
  // Also undefined when a refetch no longer lists the driver.
  const chosen = typeof opened === 'object' ? drivers.find(({ id }) => id === opened.driverId) : undefined;

  // Closes the sheet when given undefined. Clearing the outcome keeps the message of one sheet
  // from appearing in the next.
  function open(sheet: Opened | undefined) {
    setOutcome(undefined);
    setOpened(sheet);
  }

  // The warning is recognised by its text, so a caller must pass texts.notSent itself.
  function tell(done: string) {
    premiumAlert(texts.drivers, done, undefined, { variant: done === texts.notSent ? 'warning' : 'success' });
  }

  /** Runs a command of the open sheet. A failure is shown in the sheet, which stays open with everything typed. */
  const { onPress: run, busy } = useSinglePress(async (command: () => Promise<string>) => {
    // attempt reports only whether the command succeeded, so the text to tell is carried out
    // through this variable.
    let done = '';
    const isDone = await attempt(async () => {
      done = await command();
    });
    if (!isDone) return;
    open(undefined);
    tell(done);
  });

  // formId is given for a new form only; inviting a listed driver again sends none.
  async function sendInvitation(invitation: Invitation, formId?: string): Promise<string> {
    const { isEmailSent } = await invite({ invitation, form: formId, known: drivers });
    // Undefined means that nothing is known about the email. It has to be tested first, as the
    // truth test below would report it as not sent.
    if (isEmailSent === undefined) return texts.saved;
    return isEmailSent ? texts.sent : texts.notSent;
  }

  const inviteNew = () =>
    run(async () => {
      // The default for mode applies when the user has chosen none, and equals what the sheet
      // shows as selected.
      const { id, name, phone, email, language: preferredLanguage, mode = offeredMode } = form;
      const contact = { name: name.trim(), phone: phone.trim(), email: email.trim() };
      const done = await sendInvitation({ ...contact, driverDeliverySettlementMode: mode, preferredLanguage }, id);
      // Reached only after a successful sending, because a rejection leaves the function at the
      // await above. The typed text and the form's id thus survive a failure, and the next press
      // sends the same form again.
      setForm(emptyInvitation(preferredLanguage));
      return done;
    });

  const inviteAgain = (driver: StoreDriver) => {
    const { name, phone, email, preferredLanguage } = driver;
    const contact = { name, phone, email, preferredLanguage };
    return run(() => sendInvitation({ ...contact, driverDeliverySettlementMode: modeOf(driver) }));
  };

  const save = (wanted: TeamChange) =>
    run(async () => {
      await change(wanted);
      return texts.saved;
    });

  function askToRevoke({ id, name }: StoreDriver) {
    // An open sheet would cover the dialog.
    open(undefined);
    premiumAlert(
      texts.revoke,
      copy.revokeHint,
      [
        { text: copy.cancel, style: 'cancel', onPress: () => open({ driverId: id }) },
        {
          text: texts.revoke,
          style: 'destructive',
          // With the sheet closed, a failure is told in a dialog instead of an outcome. The second
          // argument of then handles a rejected change, not an error thrown by tell.
          onPress: () =>
            change({ action: 'revoke', id }).then(
              () => tell(texts.saved),
              (error) => tellFailure(texts.revoke, error, { refused: texts.drivers, explain }),
            ),
        },
      ],
      { detail: name },
    );
  }

  // Spread into all three sheets, which share one outcome and one busy state, as only one command
  // runs at a time.
  const sheet = {
    busy,
    outcome: <CommandOutcome outcome={outcome} isEdited={false} />,
    onClose: () => open(undefined),
  };
  const home = { pathname: '/(merchant)/profile', params: { workspace: 'management' } } as const;
  // SettlementSheet gets storeMode and not offeredMode, because its button compares the choice
  // with what the store has now.
  return (
    <Page
      title={texts.drivers}
      subtitle={copy.intro}
      actions={<LanguageButton />}
      home={from === 'dashboard' ? '/(merchant)' : home}
      onRefresh={team.refetch}
    >
      <ReadView
        read={team}
        failure={{ title: copy.unread, body: copy.checkConnection, retry: copy.retry }}
        loading={<EmptyState icon="bicycle-outline" title={copy.loading} />}
      >
        {(shown) => (
          <OwnTeamList
            team={shown}
            onOpenSettlement={() => open('settlement')}
            onInvite={() => open('invitation')}
            onOpenDriver={({ id }) => open({ driverId: id })}
          />
        )}
      </ReadView>
      <InviteSheet
        {...sheet}
        visible={opened === 'invitation'}
        form={form}
        onChange={setForm}
        mode={form.mode ?? offeredMode}
        onInvite={inviteNew}
      />
      <SettlementSheet
        {...sheet}
        visible={opened === 'settlement'}
        mode={storeMode}
        onSave={(mode: SettlementMode) => save({ action: 'settlement', driverDeliverySettlementMode: mode })}
      />
      <DriverSheet {...sheet} driver={chosen} mode={modeOf(chosen)} onInvite={inviteAgain} onRevoke={askToRevoke} />
    </Page>
  );
}
