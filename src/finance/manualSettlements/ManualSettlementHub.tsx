/*
 * Lists the settlement statements of one kind, page by page, with a text search and a status
 * filter over the pages loaded so far. Pressing a card stores its kind and id in the opening
 * state, which brings up a sheet with ManualSettlementPanel for that id. The panel reports back
 * through onBusy whether something is being sent, and closing the sheet clears the opening state
 * and reads again. Several hubs can share one opening state, and each reacts only to an id of its
 * own kind.
 */
import { use, useState } from 'react';
import { IsSeenContext } from '@/core/isSeen';
import { finds } from '@/ui/input/finds';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { ManualSettlementPanel } from './ManualSettlementPanel';
import type { ManualSettlementMethod, ManualStatementPage, SettlementKind } from './manualSettlements';
import { settlementCopy, settlementStatusCopy, settlementsCopy } from './manualSettlements.copy';
import {
  isWithoutSettlements,
  useReadAfterClosing,
  useReadSettlementsAgain,
  useSettlements,
  useUnreported,
} from './manualSettlements.queries';
import { useStatementNames } from './useStatementNames';

type ManualSettlementHubProps = {
  /**
   * True for the recipient of the money, who answers reports. Otherwise the user is the payer, who reports transfers.
   */
  recipient?: boolean;
  sourceKind?: SettlementKind;
  initialMethod?: ManualSettlementMethod;
  /** For the payer: the name of a store or driver, by its id. */
  partyOf?: (id: string) => string;
  /** The open statement, as `useState` gives it. Several lists on one screen share it. */
  opening?: ReturnType<typeof useOpenStatement>;
};

/**
 * Undefined while nothing is open. The kind is stored with the id so that lists of different kinds
 * sharing the state can tell whose statement it is.
 */
export const useOpenStatement = () => useState<{ kind: SettlementKind; id: string }>();

/** The list of statements that are paid outside the app. Each opens in a sheet. */
export function ManualSettlementHub({
  recipient,
  sourceKind = 'MERCHANT',
  initialMethod,
  partyOf,
  opening,
}: ManualSettlementHubProps) {
  const { language } = useCodUI();
  const { t } = useI18n();
  const copy = settlementsCopy[language];
  // Holds the pages read so far. Search, status choices and the empty texts below all work on
  // these, so a statement on a later page is not found until it has been loaded.
  const list = useSettlements(sourceKind);
  const readAgain = useReadSettlementsAgain(sourceKind);
  const readAfterClosing = useReadAfterClosing();
  const nameOf = useStatementNames(partyOf);
  const [search, setSearch] = useState('');
  const [status, setStatus] = useState('');
  // Called even when a shared opening is passed in, because hooks must run in the same order on
  // every render. Its state then simply goes unused.
  const ownOpening = useOpenStatement();
  const [open, setOpen] = opening ?? ownOpening;
  // With { kind: 'MERCHANT', id: 'a' } open, the MERCHANT list gets 'a' and a list of another kind
  // gets undefined, so a shared state brings up one sheet and not one per list.
  const openId = open?.kind === sourceKind ? open.id : undefined;
  const [isBusy, setBusy] = useState(false);
  // Passed on to the cards as false while a statement is open. The test below is on open and not
  // on openId, so the cards also give way to a statement opened from another list that shares the
  // state.
  const isSeen = use(IsSeenContext);

  // Used twice: for a failed read of the list, and for a failed further page, where the rows
  // already loaded stay visible above the notice.
  const failure = {
    title: isWithoutSettlements(list.error) ? copy.disabled : copy.unavailable,
    retry: t('common.retry'),
  };
  const readOn = () => list.fetchNextPage();
  // The sheet goes away at once; the reading that follows is deliberately not awaited.
  const close = () => {
    setOpen(undefined);
    void readAfterClosing();
  };
  // The result of nameOf is spread last, so it wins over fields of the same name in the statement.
  // Search, cards and sheet all use these merged rows.
  const loaded = (list.data ?? []).map((one) => ({ ...one, ...nameOf(one) }));
  // Looked up among the loaded rows, not the filtered ones, so changing the filter does not take
  // the heading from an open sheet. If the id is on no loaded page, the sheet still opens, without
  // that heading.
  const opened = loaded.find(({ id }) => id === openId);
  // A status code without a text is shown as it is, so it can still be recognised and chosen in
  // the filter.
  const statusText = (code: string) => knownText(settlementStatusCopy[language], code) ?? code;
  // An empty status lets all rows through. Otherwise a row must match both the status and the
  // search.
  const shown = loaded.filter(
    (one) => (!status || one.status === status) && finds(search, [one.id, one.reference, one.about, one.merchantId]),
  );

  return (
    <>
      <CodCard title={copy[sourceKind]}>
        <CodText muted>{copy.ledgerOnly}</CodText>
        <CodButton secondary icon="refresh" label={copy.refresh} onPress={readAgain} />
        <CodField label={copy.search} value={search} onChange={setSearch} />
        <CodChoice
          label={copy.status}
          value={status}
          options={[
            { id: '', name: copy.allStatuses },
            ...[...new Set(loaded.map((one) => one.status))].map((code) => ({ id: code, name: statusText(code) })),
          ]}
          onChange={setStatus}
        />
      </CodCard>
      <ReadView read={list} failure={{ ...failure, Notice: FailureNotice }}>
        {() =>
          shown.length === 0 ? (
            <CodText muted>{loaded.length === 0 ? copy.noneYet : copy.none}</CodText>
          ) : (
            // On a slow line, the opened statement would wait for what the cards behind it read.
            <IsSeenContext value={isSeen && !open}>
              {shown.map((one) => (
                <Statement
                  key={one.id}
                  kind={sourceKind}
                  statement={one}
                  status={statusText(one.status)}
                  isOpen={one.id === openId}
                  isPayer={!recipient}
                  onOpen={() => setOpen({ kind: sourceKind, id: one.id })}
                />
              ))}
            </IsSeenContext>
          )
        }
      </ReadView>
      {list.isFetchNextPageError && <FailureNotice {...failure} onRetry={readOn} />}
      {list.hasNextPage && <CodButton secondary label={copy.more} onPress={readOn} />}
      {openId && (
        <CodSheet title={copy.details} busy={isBusy} onClose={close}>
          {opened && <CodText>{opened.about || inOwnDirection(opened.reference)}</CodText>}
          <ManualSettlementPanel
            statementId={openId}
            recipient={recipient}
            sourceKind={sourceKind}
            initialMethod={initialMethod}
            onBusy={setBusy}
          />
        </CodSheet>
      )}
    </>
  );
}

type Named = ManualStatementPage['statements'][number] & ReturnType<ReturnType<typeof useStatementNames>>;

type StatementProps = {
  kind: SettlementKind;
  statement: Named;
  status: string;
  isOpen: boolean;
  isPayer: boolean;
  onOpen: () => void;
};

/**
 * One card of the list. Its button is highlighted while its own statement is open, and its spoken
 * label includes the id, since the visible label is the same on all cards.
 */
function Statement({ kind, statement, status, isOpen, isPayer, onOpen }: StatementProps) {
  const { language } = useCodUI();
  const { open } = settlementsCopy[language];
  // A hook cannot be called conditionally, so the condition sits in its argument: the recipient's
  // card passes undefined, as the amount still to transfer concerns the payer.
  const toTransfer = useUnreported(kind, isPayer ? statement : undefined);
  return (
    <CodCard compact>
      {statement.about !== '' && <CodText>{statement.about}</CodText>}
      <CodText>
        {[inOwnDirection(statement.reference), currencyLabel(statement.currency, language), status].join(' · ')}
      </CodText>
      {toTransfer && <CodMoney exact compact label={settlementCopy[language].toTransfer} amount={toTransfer} />}
      <CodText muted selectable>
        {inOwnDirection(statement.id)}
      </CodText>
      <CodButton secondary={!isOpen} label={open} spokenLabel={`${open} ${statement.id}`} onPress={onOpen} />
    </CodCard>
  );
}
