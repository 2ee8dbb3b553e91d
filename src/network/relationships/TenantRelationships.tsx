import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { type Explain, unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Text } from '@/ui/controls/Text';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { backTo } from '@/ui/workspace/tabHistory';
import { enterMerchantWorkspace } from '../workspace/merchantWorkspace.queries';
import { LinkedStoreCard, LinkedTenantCard, RequestCard, TenantOffer } from './RelationshipCards';
import { RequestReview } from './RequestReview';
import {
  offeredTenants,
  type RelationshipOverview,
  requestName,
  type TenantRelationshipRequest,
} from './relationships';
import { relationshipsCopy, reviewCopy } from './relationships.copy';
import { type RelationshipRole, useRelationshipCommands, useRelationships } from './relationships.queries';

/** With whom a store works: it asks operators here, and they answer. */
export function TenantRelationships({ role }: { role: RelationshipRole }) {
  const look = useV2Look();
  const { language } = look;
  const copy = relationshipsCopy[language];
  const read = useRelationships(role);
  const page = useRef<ScrollViewInstance>(null);
  const { outcome, setOutcome, attempt } = useOutcome(copy.title);
  const { onPress: run, busy } = useSinglePress<Parameters<SideProps['run']>>(
    async (command, refused = copy.failed) => {
      const explain: Explain = (refusal) => (isConflict(refusal) ? undefined : unlessForbidden(refused)(refusal));
      await attempt(command, copy.saved, explain);
      // What was pressed may stand far below the message.
      page.current?.scrollTo({ y: 0 });
    },
  );
  const forgetFailure = () => setOutcome((last) => (last?.isDone ? last : undefined));
  const Sides = role === 'merchant' ? OfStore : OfTenant;

  return (
    <Page ref={page} title={copy.title} home={`/(${role})`} onRefresh={read.refetch}>
      <CodText muted>{copy.intro}</CodText>
      {outcome && (
        <View role="alert" accessibilityLiveRegion="polite">
          <V2Notice {...look} tone={outcome.isDone ? 'success' : 'danger'} title={outcome.text} />
        </View>
      )}
      <ReadView read={read} failure={{ title: copy.unread, retry: copy.reload }}>
        {(overview) => (
          <Sides
            {...{ overview, run, busy }}
            failure={outcome?.isDone ? undefined : outcome?.text}
            onForgetFailure={forgetFailure}
          />
        )}
      </ReadView>
    </Page>
  );
}

type SideProps = {
  overview: RelationshipOverview;
  /** One command at a time; the page tells what has come of it. A refusal may need words of its own. */
  run: (command: () => Promise<unknown>, refused?: string) => Promise<void>;
  busy: boolean;
  failure: string | undefined;
  onForgetFailure: () => void;
};

function OfStore({ overview, run, busy }: SideProps) {
  const { user } = useAuth();
  const navigation = useNavigation();
  const { request } = useRelationshipCommands('merchant');
  const [chosen, setChosen] = useState<string[]>([]);
  const offered = offeredTenants(overview);
  // Somebody may have asked from another device meanwhile.
  const ticked = chosen.filter((tenantId) => offered.some(({ id }) => id === tenantId));

  async function openWorkspace(tenantId: string) {
    await enterMerchantWorkspace(requireUser(user), tenantId);
    // Whoever has gone on meanwhile stays there.
    if (navigation.isFocused()) navigation.dispatch(backTo('index'));
    advanceMerchantWorkspaceRevision();
  }

  return (
    <>
      {overview.relationships.map((link) => (
        <LinkedTenantCard
          key={link.id}
          link={link}
          busy={busy}
          onPress={() => run(() => openWorkspace(link.tenantId))}
        />
      ))}
      <TenantOffer
        tenants={offered}
        ticked={ticked}
        busy={busy}
        onTick={(id) => setChosen(ticked.includes(id) ? ticked.filter((one) => one !== id) : [...ticked, id])}
        onRequest={() => run(() => request(ticked))}
      />
      <History overview={overview} />
    </>
  );
}

function OfTenant({ overview, run, busy, failure, onForgetFailure }: SideProps) {
  const { language } = useI18n();
  const { changeStatus, review } = useRelationshipCommands('tenant');
  const [reviewed, setReviewed] = useState<{ request: TenantRelationshipRequest; opening: number }>();
  const [isOpen, setIsOpen] = useState(false);
  const { requestId } = useLocalSearchParams<{ requestId?: string }>();
  /** A store waits for an answer, and the linked ones fill many screens. */
  const isAsked = requestId !== undefined || overview.requests.some(({ status }) => status === 'PENDING');

  const history = (
    <History
      overview={overview}
      onReview={(request) => {
        onForgetFailure();
        setReviewed((last) => ({ request, opening: (last?.opening ?? 0) + 1 }));
        setIsOpen(true);
      }}
    />
  );
  return (
    <>
      {isAsked && history}
      {overview.relationships.length > 0 && <Heading>{relationshipsCopy[language].linkedStores}</Heading>}
      {overview.relationships.map((link) => (
        <LinkedStoreCard
          key={link.id}
          link={link}
          busy={busy}
          onPress={() => run(() => changeStatus(link, link.status === 'ACTIVE' ? 'SUSPENDED' : 'ACTIVE'))}
        />
      ))}
      {!isAsked && history}
      {reviewed && (
        <RequestReview
          key={reviewed.opening}
          request={reviewed.request}
          visible={isOpen}
          busy={busy}
          failure={failure}
          onDecide={(decision) =>
            run(async () => {
              await review(reviewed.request.id, decision);
              setIsOpen(false);
            }, reviewCopy[language].failed)
          }
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
}

type HistoryProps = { overview: RelationshipOverview; onReview?: (request: TenantRelationshipRequest) => unknown };

/** All requests, or the one that a notification has led to. */
function History({ overview, onReview }: HistoryProps) {
  const { language } = useI18n();
  const { requestId } = useLocalSearchParams<{ requestId?: string }>();
  const copy = relationshipsCopy[language];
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

function Heading({ children }: { children: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text role="heading" style={[styles.heading, localeText(language), { color: theme.text }]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  heading: { ...font.bold, fontSize: 18, lineHeight: 28 },
});
