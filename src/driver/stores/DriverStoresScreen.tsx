/*
 * Lists the driver's store memberships in three tabs and lets the driver accept or decline an
 * invitation. One paged list feeds all the tabs, which are filtered on the phone. Pressing a card
 * keeps that row in `opened`, which fills the sheet, and an answer from the sheet goes through
 * `respond`, directly when accepting and after a question when declining. Both outcomes close the
 * sheet before a dialog tells the result.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isOutdated } from '@/core/apiError';
import { membershipStatusLabel } from '@/network/memberships/membershipStatus';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { FeatureCard, FeatureState, FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { FeatureTabs } from '@/ui/kits/feature/FeatureTabs';
import { featureCopy, ui } from '@/ui/kits/feature/featureStyles';
import { RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { backTo } from '@/ui/workspace/tabHistory';
import { MembershipSheet } from './MembershipSheet';
import {
  type DriverStoreMembership,
  type InvitationAnswer,
  type MembershipTab,
  membershipTab,
  membershipTabs,
} from './memberships';
import { useRespondToInvitation, useStoreMemberships } from './memberships.queries';
import { noStoresCopy, storesCopy } from './stores.copy';

/** The stores that the user delivers for as their own driver, and those that have invited them to. */
export function DriverStoresScreen() {
  const { language } = useI18n();
  const navigation = useNavigation();
  const copy = storesCopy[language];
  const list = useStoreMemberships();
  const { mutateAsync } = useRespondToInvitation();
  const tellFailure = useFailureDialog();
  const [tab, setTab] = useState<MembershipTab>('invited');
  /** As it was when its sheet opened, so that the server refuses an answer if the store has changed its terms since. */
  const [opened, setOpened] = useState<DriverStoreMembership>();
  const { failed, retry } = featureCopy[language];
  const failure = { title: failed, retry };

  // Both answers share this one press handler, so `busy` covers accepting and declining alike, and
  // a second press has no effect while an answer is being sent. Errors are caught here and told in
  // a dialog, so callers need not handle a rejected promise.
  const { onPress: respond, busy } = useSinglePress(
    async (invitation: DriverStoreMembership, action: InvitationAnswer) => {
      try {
        await mutateAsync({ invitation, action });
        // An open sheet would cover the message.
        setOpened(undefined);
        // An accepted store leaves the invitations for the "active" tab, so the screen follows it
        // there. A declined one moves to the history, and the driver stays with the remaining
        // invitations.
        if (action === 'accept') setTab('active');
        const outcome = action === 'accept' ? copy.accepted : copy.declined;
        premiumAlert(copy.answered, outcome, undefined, { variant: 'success' });
      } catch (error) {
        // The sheet holds the terms as they were when it opened. Closing it makes the driver open
        // the row again, and so read the current terms, before another attempt.
        setOpened(undefined);
        // `copy` has a text under each action's own name, so `copy[action]` names the command that
        // failed, such as "Accept invitation".
        tellFailure(copy[action], error, {
          refused: copy.failed,
          // Only an outdated invitation gets this text, which asks for a refresh. For other errors
          // `undefined` leaves the explanation to the dialog.
          explain: () => (isOutdated(error) ? copy.failedMessage : undefined),
        });
      }
    },
  );

  // The sheet makes way for the question. Keeping the invitation puts the very same object back
  // into `opened`, so its revision and terms are still those that the driver had read.
  function askToDecline(invitation: DriverStoreMembership) {
    setOpened(undefined);
    premiumAlert(
      copy.declineQuestion,
      copy.declineMessage,
      [
        { text: copy.keep, style: 'cancel', onPress: () => setOpened(invitation) },
        // The dialog closes at once. What became of the answer is told afterwards.
        { text: copy.decline, style: 'destructive', onPress: () => void respond(invitation, 'decline') },
      ],
      { detail: invitation.merchantName },
    );
  }

  // The sheet gets `opened` only while the loaded list still has a row with that id, so it closes
  // by itself when the membership disappears. What it shows is the kept snapshot and not the fresh
  // row: after a refresh that raises the revision from 1 to 2, an open sheet still answers with 1.
  // A failed further page adds a notice below the rows instead of replacing them.
  return (
    <Page
      icon="storefront-outline"
      title={copy.title}
      subtitle={copy.subtitle}
      onBack={() => navigation.dispatch(backTo('profile'))}
    >
      <FeatureTabs value={tab} onChange={setTab} tabs={membershipTabs.map((id) => ({ id, label: copy[id] }))} />
      <ReadView read={list} failure={failure} loading={<FeatureState loading error={null} empty="" />}>
        {(memberships) => {
          // Filters only the pages loaded so far. A tab can therefore be empty although a later
          // page has rows for it.
          const rows = memberships.filter((membership) => membershipTab(membership) === tab);
          // The empty message waits for the last page. Until then an empty tab shows just the
          // button that loads more, since "No connected stores yet" might be untrue.
          if (rows.length === 0 && !list.hasNextPage)
            return <FeatureState loading={false} error={null} empty={noStoresCopy[language][tab]} />;
          // Opening stores the whole row and not its id, which is what fixes the terms for the
          // answer.
          return rows.map((row) => <StoreCard key={row.id} membership={row} onOpen={() => setOpened(row)} />);
        }}
      </ReadView>
      {list.isFetchNextPageError && <FailureNotice {...failure} onRetry={() => list.fetchNextPage()} />}
      {list.hasNextPage && (
        <RegistrationButton
          secondary
          label={copy.loadMore}
          loading={list.isFetchingNextPage}
          onPress={() => list.fetchNextPage()}
        />
      )}
      <RegistrationButton secondary label={copy.refresh} onPress={() => list.refetch()} />
      <MembershipSheet
        membership={list.data?.some(({ id }) => id === opened?.id) ? opened : undefined}
        busy={busy}
        onClose={() => setOpened(undefined)}
        onAccept={(invitation) => respond(invitation, 'accept')}
        onDecline={askToDecline}
      />
    </Page>
  );
}

type StoreCardProps = { membership: DriverStoreMembership; onOpen: () => void };

/**
 * The whole card is one button, labelled with the store's name alone for screen readers. The
 * address is optional and leaves no gap when it is missing. The settlement terms are shown here
 * already, before the sheet is opened.
 */
function StoreCard({ membership, onOpen }: StoreCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { merchantName, status, address, mode } = membership;
  return (
    <ActionPressable label={merchantName} onPress={onOpen}>
      <FeatureCard>
        <View style={styles.head}>
          <View style={[ui.icon, { backgroundColor: theme.surfaceSecondary }]}>
            <Ionicons name="storefront-outline" size={24} color={theme.tint} />
          </View>
          <View style={styles.names}>
            <FeatureText strong>{merchantName}</FeatureText>
            <FeatureText>{membershipStatusLabel(status, language)}</FeatureText>
          </View>
          <Ionicons name={localeChevron(language)} size={20} color={theme.textTertiary} />
        </View>
        {address && <FeatureText>{address}</FeatureText>}
        <SettlementNote mode={mode} />
        <Text style={[styles.link, { color: theme.tint }]}>{storesCopy[language].view}</Text>
      </FeatureCard>
    </ActionPressable>
  );
}

/**
 * `names` takes the width that the icon and the chevron leave, which keeps the chevron at the far
 * edge and lets long store names wrap.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  names: { flex: 1 },
  link: { ...font.semibold, fontSize: 14, lineHeight: 24 },
});
