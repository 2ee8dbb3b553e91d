/*
 * Shows the operator's cash network in one of several views and opens the forms that change it.
 * The network is read here and handed down, together with two ways to work on it: open reads it
 * again before a form appears, and act sends a change and closes the form once it has succeeded.
 * If a change stays without an answer, the screen is locked, and refresh must read the network
 * before anything else can be changed. Filters, the open form and the last outcome are kept in the
 * screen, so they outlast a switch of views.
 */
import { type ReactNode, useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { beforeSending } from '@/core/apiError';
import { ManualReceivingAccounts } from '@/payments/receivingAccounts/ManualReceivingAccounts';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles } from '@/ui/kits/cod/useCodUI';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadView } from '@/ui/reads/ReadView';
import { useSection } from '@/ui/reads/useSection';
import { useSession } from '@/ui/reads/useSession';
import { awaitsCode, type CodOverview, canReceiveBatch, codRoleCapabilities } from './cashNetwork';
import {
  type CodChange,
  useChangeCodNetwork,
  useCodNetwork,
  useCreatedBatch,
  useUnconfirmedChange,
} from './cashNetwork.queries';
import { codErrorCopy } from './codNetwork.copy';
import {
  type CodEditorState,
  type CodNetworkView,
  codNetworkViews,
  collectionMethods,
  type NetworkProps,
  noFilters,
} from './codNetworkViews';
import { codScreenCopy } from './codScreen.copy';
import { BatchDetails } from './editors/BatchDetails';
import { BatchEditor } from './editors/BatchEditor';
import { CashPointEditor } from './editors/CashPointEditor';
import { HandoverSheet } from './editors/HandoverSheet';
import { PolicyEditor } from './editors/PolicyEditor';
import { ReceiveEditor } from './editors/ReceiveEditor';
import { BatchesView } from './views/BatchesView';
import { CustodyView } from './views/CustodyView';
import { HandoverView } from './views/HandoverView';
import { OverviewView } from './views/OverviewView';
import { PointsView } from './views/PointsView';
import { PolicyView } from './views/PolicyView';

/**
 * act looks up the text by the kind of the change, so each kind needs an entry here in both
 * languages.
 */
const doneCopy = copyByLanguage({
  'batch-create': {
    ar: 'أُنشئت الدفعة. لم تُصفَّ العهدة النقدية بعد.',
    en: 'Batch created. Cash custody has not been cleared.',
  },
  receive: {
    ar: 'سُجّل الاستلام. يبقى تأكيد السائق مطلوبًا.',
    en: 'Receipt recorded. Driver confirmation remains required.',
  },
  policy: { ar: 'تم حفظ التغييرات.', en: 'Changes saved.' },
  'point-create': { ar: 'تم حفظ التغييرات.', en: 'Changes saved.' },
  'point-edit': { ar: 'تم حفظ التغييرات.', en: 'Changes saved.' },
});

/** The operator's cash: who holds it, how it comes in, and by which rules. */
export function CodNetworkScreen() {
  const { language } = useI18n();
  const copy = codScreenCopy[language];
  const user = useSession('tenant');
  const rights = codRoleCapabilities(user?.backendRole);
  const network = useCodNetwork();
  const unconfirmed = useUnconfirmedChange();
  // While it is unknown whether the last change was made, nothing else may be sent: a second
  // attempt could create the same batch twice.
  const isLocked = unconfirmed.value !== null;
  const { change: send, isPending } = useChangeCodNetwork();
  // A read under way does not count, so a refresh in the background leaves the buttons usable. The
  // handover view stands outside ReadView and therefore checks in addition that the network has
  // arrived.
  const canAct = rights.canRead && !isLocked && !isPending;
  const { attempt, outcome, setOutcome } = useOutcome(copy.title, codErrorCopy(language));
  const [view, setView] = useSection<CodNetworkView>('overview');
  const [editor, setEditor] = useState<CodEditorState>();
  // Closing the form during rendering is allowed for a component's own state: React renders again
  // at once, and as the editor is gone by then, the condition no longer holds and nothing loops.
  const { value: created } = useCreatedBatch();
  // The handover code takes the place of the form, which would wait until the network has been read.
  if (created && editor?.kind === 'batch') setEditor(undefined);
  // Only the id is kept. The batch is looked up in the overview with each rendering, so the
  // details follow every new read and find nothing once the batch is gone.
  const [details, setDetails] = useState<string>();
  // Shared by the views, so that a currency chosen for the custody also holds for the batches, and
  // a receipt leaves the list on its page.
  const [filters, setFilters] = useState(noFilters);
  // Merges into the latest filters, so two changes in a row do not undo each other.
  const filter = (changed: Partial<typeof filters>) => setFilters((now) => ({ ...now, ...changed }));

  const page = useRef<ScrollViewInstance>(null);

  /** Opens another view at its top. The button may be far down the page. */
  function turnTo(next: CodNetworkView) {
    // The rows of buttons at the top call setView directly, because there the user is already near
    // the top.
    setView(next);
    page.current?.scrollTo({ y: 0, animated: true });
  }

  /** Whether the record of an open editor still exists. A colleague may have received the batch meanwhile. */
  function isStillWanted(wanted: CodEditorState, { cashPoints, batches }: CodOverview): boolean {
    // A point without an id is a new one, so there is no record that could have disappeared.
    if (wanted.kind === 'point') return !wanted.id || cashPoints.some(({ id }) => id === wanted.id);
    // For a receipt it is not enough that the batch exists: this user must still be able to
    // receive it. The forms for the policy and for a new batch depend on no single record.
    return wanted.kind !== 'receive' || batches.some((batch) => batch.id === wanted.id && canReceiveBatch(batch, user));
  }

  /** Reads the network again. After a change without an answer, this is needed before anything else can be changed. */
  async function refresh() {
    // Works with the result of this read, because network.data in this closure is still the one
    // from before. If the read fails, lock, form and message stay as they are, since nothing new
    // is known.
    const { data, isError } = await network.refetch();
    if (isError || !data) return;
    // Needs the driver of the unconfirmed change, so it is asked before that change is forgotten
    // below.
    const isCodeLost = awaitsCode(data, unconfirmed.value?.driverId);
    setOutcome(isCodeLost ? { text: copy.codeLost, isDone: false } : undefined);
    // The form's change may have been made after all, so the user has to start it anew.
    if (isLocked || (editor && !isStillWanted(editor, data))) setEditor(undefined);
    // Comes after the form has been closed. If the editor were kept, it would reappear as soon as
    // the lock is gone.
    if (isLocked) unconfirmed.keep(null);
  }

  // After a failure the form stays open with what was typed, and the outcome is shown in it. For a
  // new batch or a cash point, the network is read again as well; cancelRefetch: false joins a
  // read that is already running instead of starting over.
  async function act(change: CodChange) {
    const isDone = await attempt(() => send(change), doneCopy[language][change.kind]);
    if (isDone) {
      setEditor(undefined);
      // The list begins with the new batch.
      if (change.kind === 'batch-create') filter({ batchPage: 1 });
    } else if (change.kind !== 'receive' && change.kind !== 'policy') {
      // The pressed button stays busy until it can say what holds now. A wrong PIN can be corrected at once, and a
      // refused policy has put the new one on view.
      await network.refetch({ cancelRefetch: false });
    }
  }

  /** Opens an editor with the latest state of the network, which a colleague may have changed. */
  async function open(next: CodEditorState) {
    await attempt(async () => {
      // By default, refetch resolves even when the read fails, and may still carry the former
      // data. With throwOnError the failure reaches attempt, which reports it, and no form opens
      // on an old state. If the record is no longer wanted, no form opens either, and the page
      // shows what has become of it.
      const { data } = await beforeSending(network.refetch({ throwOnError: true }));
      if (data && isStillWanted(next, data)) setEditor(next);
    });
  }

  const shown = (overview: CodOverview): NetworkProps => ({
    overview,
    rights,
    canAct,
    act,
    open,
    showDetails: ({ id }) => setDetails(id),
    onView: turnTo,
    filters,
    filter,
  });
  // Appears in one place at a time: inside the open form, or on the page if there is none. While
  // the screen is locked, the card with the refresh button replaces it.
  const message = <CommandOutcome outcome={outcome} isEdited={false} onRefresh={refresh} />;
  // The lock hides the form at once, although the editor is dropped only when refresh has
  // succeeded.
  const openEditor = isLocked ? undefined : editor;

  return (
    <V2Page ref={page} title={copy.title} subtitle={copy.subtitle} width="wide" onRefresh={refresh}>
      <MethodChoice view={view} onView={setView} />
      <ViewChoice view={view} onView={setView} />
      {isLocked && (
        <ScrollIntoView>
          <CodCard>
            <CodText>{copy.notConfirmed}</CodText>
            <CodText error>{copy.checkFirst}</CodText>
            <CodButton icon="refresh" label={copy.refreshStatus} onPress={refresh} />
          </CodCard>
        </ScrollIntoView>
      )}
      {!openEditor && !isLocked && message}
      {view === 'sham' && <ManualReceivingAccounts review methodFilter="SHAM_CASH" />}
      {view === 'bank' && <ManualReceivingAccounts review methodFilter="BANK_TRANSFER" />}
      {view === 'handover' && (
        <HandoverView canAct={canAct && network.data !== undefined} onBatch={() => open({ kind: 'batch' })} />
      )}
      <ReadView
        read={{ ...network, refetch: refresh }}
        failure={{ title: codErrorCopy(language)(network.error) ?? '' }}
      >
        {(overview) => (
          <>
            <SelectedView view={view} network={shown(overview)} />
            <OpenEditor
              editor={openEditor}
              overview={overview}
              busy={isPending}
              message={message}
              isOutdated={outcome?.isOutdated === true}
              onClose={() => setEditor(undefined)}
              onPoints={() => {
                // The form lies over the page, so it has to close before the cash points can be
                // seen.
                setEditor(undefined);
                turnTo('points');
              }}
              act={act}
            />
            <BatchDetails
              batch={overview.batches.find(({ id }) => id === details)}
              onClose={() => setDetails(undefined)}
            />
          </>
        )}
      </ReadView>
      <HandoverSheet onDone={() => turnTo('batches')} />
    </V2Page>
  );
}

/**
 * A collection method is itself one of the views, so choosing it turns the page to it, and no
 * button is selected while another view is shown. The cash points have a label of their own here,
 * to name them as a way of paying.
 */
function MethodChoice({ view, onView }: { view: CodNetworkView; onView: (view: CodNetworkView) => void }) {
  const { language } = useI18n();
  const copy = codScreenCopy[language];
  return (
    <CodCard title={copy.methods}>
      <CodText muted>{copy.methodsNote}</CodText>
      <View style={codStyles.row}>
        {collectionMethods.map((method) => (
          <CodButton
            key={method}
            label={method === 'points' ? copy.physicalPoint : copy[method]}
            selected={method === view}
            onPress={() => onView(method)}
          />
        ))}
      </View>
    </CodCard>
  );
}

/**
 * Has more buttons than a narrow screen can hold, so the row scrolls sideways instead of wrapping.
 */
function ViewChoice({ view, onView }: { view: CodNetworkView; onView: (view: CodNetworkView) => void }) {
  const { language } = useI18n();
  return (
    <SteadyScroll
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.choice}
      contentContainerStyle={[codStyles.row, styles.views]}
    >
      {codNetworkViews.map((one) => (
        <CodButton key={one} label={codScreenCopy[language][one]} selected={one === view} onPress={() => onView(one)} />
      ))}
    </SteadyScroll>
  );
}

function SelectedView({ view, network }: { view: CodNetworkView; network: NetworkProps }) {
  switch (view) {
    case 'overview':
      return <OverviewView {...network} />;
    case 'custody':
      return <CustodyView {...network} />;
    case 'batches':
      // Batches and reports share component, key and position, so React keeps the same instance
      // when the user switches between them, and only isReport changes.
      return <BatchesView key="batches" {...network} />;
    case 'reports':
      return <BatchesView key="batches" isReport {...network} />;
    case 'points':
      return <PointsView {...network} />;
    case 'policy':
      return <PolicyView {...network} />;
    // These views need no data of the network. The screen shows them above this one.
    case 'sham':
    case 'bank':
    case 'handover':
      return null;
  }
}

type OpenEditorProps = {
  editor: CodEditorState | undefined;
  overview: CodOverview;
  busy: boolean;
  /** Outcome of the last attempt to save. */
  message: ReactNode;
  /**
   * Goes to the cash point form alone, which then has to tell that the point has changed since it
   * was read.
   */
  isOutdated: boolean;
  onClose: () => void;
  onPoints: () => void;
  act: (change: CodChange) => Promise<void>;
};

/**
 * What remains in sheet (busy, message and onClose) goes to every form; the props taken out by
 * name are passed only where they are needed.
 */
function OpenEditor({ editor, overview, act, onPoints, isOutdated, ...sheet }: OpenEditorProps) {
  // Looked up with each rendering, so the form follows the latest read. If the batch has vanished,
  // there is nothing to receive and the form is not rendered.
  const received = editor?.kind === 'receive' && overview.batches.find(({ id }) => id === editor.id);
  switch (editor?.kind) {
    case undefined:
      return null;
    // The policy on view is sent along with the changes, so that a newer one is noticed. If a
    // colleague has just set 600, the first save of 720 still carries the former policy and is
    // refused; the next one carries the 600 that the user has seen by then.
    case 'policy':
      return (
        <PolicyEditor
          {...sheet}
          policy={overview.policy}
          onSave={(changes) => act({ kind: 'policy', shown: overview.policy, changes })}
        />
      );
    // For a new point the editor has no id, so no point is found and the form starts without one.
    // Creating and changing are separate kinds of change, because only the latter has an id to
    // send.
    case 'point':
      return (
        <CashPointEditor
          {...sheet}
          isOutdated={isOutdated}
          point={overview.cashPoints.find(({ id }) => id === editor.id)}
          onCreate={(body) => act({ kind: 'point-create', body })}
          onChange={(id, body) => act({ kind: 'point-edit', id, body })}
        />
      );
    case 'batch':
      return (
        <BatchEditor
          {...sheet}
          overview={overview}
          onPoints={onPoints}
          onSave={(body) => act({ kind: 'batch-create', body })}
        />
      );
    case 'receive':
      return (
        received && (
          <ReceiveEditor
            {...sheet}
            batch={received}
            onSave={(body) => act({ kind: 'receive', id: received.id, body })}
          />
        )
      );
  }
}

/**
 * Without flexGrow: 0, the horizontal list could take up free height of the page. nowrap comes
 * after the shared row style and so overrides its wrapping, which keeps the buttons in one line.
 */
const styles = StyleSheet.create({ choice: { flexGrow: 0 }, views: { flexWrap: 'nowrap' } });
