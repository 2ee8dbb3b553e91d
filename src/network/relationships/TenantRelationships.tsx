/*
 * Shows the links and requests between stores and operators and lets either side act on them. The
 * page reads one overview and hands it to the component for the role, together with `run`, which
 * carries out a step and reports its result in a dialog or a toast. Decisions on a request do not
 * pass through `run`, because the review sheet shows its own messages. The `requestId` in the
 * address is shared state: it narrows the history to one request and moves it to the top.
 */
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { unlessChanged } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Text } from '@/ui/controls/Text';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { backTo } from '@/ui/workspace/tabHistory';
import { switchMerchantWorkspace } from '../workspace/merchantWorkspace.queries';
import { LinkedStoreCard, LinkedTenantCard, RequestCard, TenantOffer } from './RelationshipCards';
import { RequestReview } from './RequestReview';
import {
  offeredTenants,
  type RelationshipOverview,
  requestName,
  type TenantRelationshipRequest,
} from './relationships';
import { relationshipsCopy } from './relationships.copy';
import { type RelationshipRole, useRelationshipCommands, useRelationships } from './relationships.queries';

type Step = {
  /** Label of the pressed button, which is also the title of a failure message. */
  title: string;
  /** Name of the store or operator that the step is about, for the messages. */
  subject?: string;
  /**
   * Has to reject when the step fails, since `run` takes every normal return for success.
   */
  command: () => Promise<unknown>;
  /** Text of the toast after success. */
  done?: string;
};

/**
 * The links between stores and operators, for both sides: a store sends requests here, and an operator reviews them.
 */
export function TenantRelationships({ role }: { role: RelationshipRole }) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  const read = useRelationships(role);
  const tell = useFailureDialog();
  // One `run` serves the whole page, so `busy` disables the buttons of all cards while any single
  // step is under way.
  const { onPress: run, busy } = useSinglePress(async ({ title, subject, command, done }: Step) => {
    try {
      await command();
    } catch (error) {
      // Leaves before the toast, so a failed step is never announced as done.
      return tell(title, error, { detail: subject, explain: unlessChanged(copy.failed) });
    }
    if (done) premiumToast(subject ? `${inOwnDirection(subject)}: ${done}` : done);
  });
  // Each side is a component of its own, because each calls different hooks. Both are defined at
  // module level, so this choice gives the same component on every render and its state is kept.
  const Content = role === 'merchant' ? MerchantRelationships : OperatorRelationships;

  return (
    <Page title={copy.title} home={`/(${role})`} onRefresh={read.refetch}>
      <CodText muted>{copy.intro}</CodText>
      <ReadView read={read} failure={{ title: copy.unread, retry: copy.reload }}>
        {(overview) => <Content overview={overview} run={run} busy={busy} onRefresh={read.refetch} />}
      </ReadView>
    </Page>
  );
}

type SideProps = {
  overview: RelationshipOverview;
  /** Runs one step at a time; presses during a step are ignored. */
  run: (step: Step) => Promise<void>;
  busy: boolean;
  /**
   * Reads the overview again. Only the operator's side uses it, when a review opens.
   */
  onRefresh: () => Promise<unknown>;
};

/**
 * The store's side: open the workspace of a linked operator, or tick further operators and ask
 * them all in one request.
 */
function MerchantRelationships({ overview, run, busy }: SideProps) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  const { user } = useAuth();
  const navigation = useNavigation();
  const { request } = useRelationshipCommands('merchant');
  // May still hold ids that are no longer offered, so everything below works with `ticked`. If "a"
  // and "b" were chosen and "a" has gone, `ticked` is "b" alone, and ticking "c" stores "b" and
  // "c". Operators that have just been asked drop out in the same way, without a reset.
  const [chosen, setChosen] = useState<string[]>([]);
  const offered = offeredTenants(overview);
  // An operator that was asked from another device meanwhile is no longer offered.
  const ticked = chosen.filter((tenantId) => offered.some(({ id }) => id === tenantId));

  // A failed switch throws before any navigation, so the user stays here and `run` shows the
  // dialog. There is no toast after success, as the user is taken to the first tab.
  async function openWorkspace(tenantId: string) {
    const hasSwitched = await switchMerchantWorkspace(requireUser(user), tenantId);
    // A user who has opened another screen meanwhile stays there.
    if (navigation.isFocused()) navigation.dispatch(backTo('index'));
    // Advanced only after a real switch. When the call reports none, the user is still led back,
    // but the revision stays as it is.
    if (hasSwitched) advanceMerchantWorkspaceRevision();
  }

  const { requestId } = useLocalSearchParams<{ requestId?: string }>();
  // Built once and placed in one of two spots below. The conditions exclude each other, so the
  // history appears exactly once: on top when the address names a request, at the end otherwise.
  const history = <History overview={overview} />;
  return (
    <>
      {requestId && history}
      {overview.relationships.map((link) => (
        <LinkedTenantCard
          key={link.id}
          link={link}
          busy={busy}
          onPress={() =>
            run({
              title: copy.openWorkspace,
              subject: link.tenant.name,
              command: () => openWorkspace(link.tenantId),
            })
          }
        />
      ))}
      <TenantOffer
        tenants={offered}
        ticked={ticked}
        busy={busy}
        onTick={(id) => setChosen(ticked.includes(id) ? ticked.filter((one) => one !== id) : [...ticked, id])}
        onRequest={() => run({ title: copy.request, command: () => request(ticked), done: copy.saved })}
      />
      {!requestId && history}
    </>
  );
}

/**
 * The operator's side: suspend or reactivate linked stores and review their requests in a sheet.
 */
function OperatorRelationships({ overview, run, busy, onRefresh }: SideProps) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  const { changeStatus, review } = useRelationshipCommands('tenant');
  // The request under review and a count of the openings. The count is the key of the sheet, so
  // opening it again, even for the same request, mounts it anew with an empty reason and the
  // default markup. The sheet shows the request from the latest overview; the copy kept here steps
  // in when the overview no longer contains it.
  const [reviewed, setReviewed] = useState<{ request: TenantRelationshipRequest; opening: number }>();
  // Separate from `reviewed`, so that closing only hides the sheet and its content does not vanish
  // at the same moment.
  const [isOpen, setIsOpen] = useState(false);
  const { requestId } = useLocalSearchParams<{ requestId?: string }>();
  /**
   * Whether the requests stand above the linked stores, which may fill many screens: a store is waiting for an answer.
   */
  const isAsked = requestId !== undefined || overview.requests.some(({ status }) => status === 'PENDING');

  const history = (
    <History
      overview={overview}
      onReview={(request) => {
        // Counts up from the previous state: 1 for the first opening, 2 for the next.
        setReviewed((last) => ({ request, opening: (last?.opening ?? 0) + 1 }));
        setIsOpen(true);
        // Not awaited: the sheet opens at once with the known state, and a decision made meanwhile
        // by a colleague shows up when the new overview arrives.
        void onRefresh();
      }}
    />
  );
  return (
    <>
      {isAsked && history}
      {overview.relationships.length > 0 && <Heading>{copy.linkedStores}</Heading>}
      {overview.relationships.map((link) => (
        <LinkedStoreCard
          key={link.id}
          link={link}
          busy={busy}
          onPress={() => {
            // An active link is suspended; one in any other state becomes active. The title
            // follows the same test, so a failure message names the button that was pressed.
            const isActive = link.status === 'ACTIVE';
            return run({
              title: isActive ? copy.suspend : copy.reactivate,
              subject: link.merchant?.name,
              command: () => changeStatus(link, isActive ? 'SUSPENDED' : 'ACTIVE'),
              done: copy.saved,
            });
          }}
        />
      ))}
      {!isAsked && history}
      {reviewed && (
        <RequestReview
          key={reviewed.opening}
          request={overview.requests.find(({ id }) => id === reviewed.request.id) ?? reviewed.request}
          visible={isOpen}
          onDecide={(decision) => review(reviewed.request.id, decision)}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
}

/**
 * Without `onReview`, as on the store's side, the cards have no review button.
 */
type HistoryProps = { overview: RelationshipOverview; onReview?: (request: TenantRelationshipRequest) => unknown };

/** All requests, or only the one that a notification has opened. */
function History({ overview, onReview }: HistoryProps) {
  const { language } = useI18n();
  const { requestId } = useLocalSearchParams<{ requestId?: string }>();
  const copy = relationshipsCopy[language];
  // A missing or empty id lets every request through. An id that matches none leaves the list
  // empty, which brings up the note that the request is unavailable. The button that clears the id
  // from the address restores the full list.
  const shown = overview.requests.filter(({ id }) => !requestId || id === requestId);

  return (
    <>
      <Heading>{copy.history}</Heading>
      {overview.requests.length === 0 && <CodText muted>{copy.noRequest}</CodText>}
      {requestId && (
        <CodButton secondary label={copy.showAll} onPress={() => router.setParams({ requestId: undefined })} />
      )}
      {requestId && shown.length === 0 && <CodText>{copy.unavailable}</CodText>}
      {shown.map((request) => (
        <RequestCard
          key={request.id}
          request={request}
          name={requestName(request, overview)}
          onReview={onReview && (() => onReview(request))}
        />
      ))}
    </>
  );
}

/**
 * The colour is set here and not in `styles`, which are created once at load and cannot follow a
 * change of theme.
 */
function Heading({ children }: { children: string }) {
  const { theme } = useTheme();
  return (
    <Text role="heading" style={[styles.heading, { color: theme.text }]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  heading: { ...font.bold, fontSize: 18, lineHeight: 28 },
});
