/*
 * Puts a filtered, searchable list of tickets beside or below the one ticket on view, with figures
 * above them. The filter drives the list and the figures; the search narrows the loaded list on
 * the device. From the result, the chosen ticket and the begun answers, each render works out one
 * `shownId`, which the detail, the answer form and the escalation sheet share. Answers are kept
 * per ticket in the desk, so turning to another ticket leaves a touched one in place.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { hasStatus } from '@/core/apiError';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { PagedList, Pager, pageOf } from '@/ui/controls/Pager';
import { SearchField } from '@/ui/controls/SearchField';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { SubjectContext } from '@/ui/page/pressGuard';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { isForbidden, ReadPlaceholder, ReadView } from '@/ui/reads/ReadView';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { Figures } from '../kit/Figures';
import { deskCopy, rangeLabels, sourceLabels } from './desk.copy';
import { EscalationSheet } from './EscalationSheet';
import { goOn, isTouched } from './review';
import { useTenantSupportStats } from './supportStats.queries';
import { TenantSupportRequest } from './TenantSupportRequest';
import { TicketCard } from './TicketCard';
import { TicketDetail } from './TicketDetail';
import { TicketReview } from './TicketReview';
import {
  canEscalate,
  isDraft,
  periods,
  searchTickets,
  sources,
  type TenantSupportFilter,
  type TenantSupportTicket,
} from './tickets';
import { isUpdated, useTenantSupportTicket, useTenantSupportTickets } from './tickets.queries';
import { useTicketDesk } from './useTicketDesk';

/** Window width from which the ticket stands beside the list instead of below it. */
const TWO_COLUMNS = 840;
/**
 * Rows on one page of the list. Ten found tickets need no pager; the eleventh brings it up.
 */
const ROWS = 10;

type Chosen = {
  id: string;
  /** Counts the presses on tickets: each one scrolls to the ticket, also when it is already on view. */
  press: number;
  /** Stays on view although the filtered list may not contain it: a notification opened it, or it was just created. */
  isAskedFor?: boolean;
};

/**
 * The operator's support desk: tickets of drivers, customers and stores, and the operator's own requests to the
 * platform.
 */
export function TenantSupportScreen() {
  const { language } = useI18n();
  const copy = deskCopy[language];
  // Follows the window: at 840 the ticket stands beside the list, at 839 below it.
  const hasColumns = useWindowDimensions().width >= TWO_COLUMNS;
  const { ticketId } = useLocalSearchParams<{ ticketId?: string }>();

  const [{ sourceType, ...scope }, setScope] = useState<TenantSupportFilter>({
    direction: 'INCOMING',
    range: '30d',
    sourceType: 'ALL',
  });
  const [search, setSearch] = useState('');
  const [wantedPage, setPage] = useState(1);
  // A ticket named in the route is on view from the start, before the list has loaded and whether
  // or not the filter lets it through.
  const [chosen, setChosen] = useState<Chosen | undefined>(
    ticketId ? { id: ticketId, press: 0, isAskedFor: true } : undefined,
  );
  // While files upload, the rows of the list are blocked, as they are while the desk is busy.
  const [isUploading, setIsUploading] = useState(false);
  const desk = useTicketDesk();
  // `reviews` holds the begun answers by ticket id; `escalating` is the ticket for which the sheet
  // was opened, as it was at that moment.
  const { reviews, escalating, setEscalating } = desk;

  const isIncoming = scope.direction === 'INCOMING';
  // The operator's own requests have no choice of source. The chosen one stays in the state and
  // applies again on return to the incoming tickets.
  const source = isIncoming ? sourceType : 'ALL';
  const tickets = useTenantSupportTickets({ ...scope, sourceType: source });
  const stats = useTenantSupportStats({ range: scope.range }, source);

  // Until the list has loaded this is empty, so no first ticket can be chosen yet.
  const found = searchTickets(tickets.data ?? [], search);
  const { page, rows } = pageOf(found, wantedPage, ROWS);
  // A ticket with an unsent answer stays on view when a filter removes it from the list.
  const isChosen =
    chosen && (chosen.isAskedFor || reviews[chosen.id] !== undefined || found.some(({ id }) => id === chosen.id));
  // The first ticket stays on view when others arrive above it in the list.
  if (!isChosen && found[0]) setChosen({ id: found[0].id, press: 0 });
  // An open escalation sheet comes first, so a new arrival cannot swap the ticket under it. Then
  // comes the chosen ticket, if it may still be shown, then the first one found, and '' when there
  // is none. The `setChosen` just above runs during render and cannot loop: the id it stores is in
  // `found`, so `isChosen` holds in the next pass.
  const shownId = escalating?.id ?? (isChosen ? chosen.id : found[0]?.id) ?? '';
  const detail = useTenantSupportTicket(shownId);
  // The row from the list stands in until the detail has been read, so a press on a ticket shows
  // something at once.
  const shown = detail.data ?? tickets.data?.find(({ id }) => id === shownId);
  const review = shown && reviews[shownId] && goOn(reviews[shownId], shown);
  // An answer has been sent and the ticket, as now read, shows it: the review can be finished even
  // if the reply to the save never came. While the desk is busy, the running command is left to
  // end by itself.
  useLateArrival(
    !desk.isBusy && shown !== undefined && review?.sent !== undefined && isUpdated(shown, review.base, review.sent),
    () => desk.finish(shownId),
  );
  // The ticket was escalated meanwhile, by a colleague or by this user's request whose answer was lost.
  useLateArrival(!desk.isBusy && escalating !== undefined && shown?.isEscalated === true, () =>
    setEscalating(undefined),
  );
  // Refused or not found: the ticket gives way to a notice, even if the list still has a row for
  // it.
  const isGone = hasStatus(detail.error, 403, 404);
  const counts = stats.data?.[isIncoming ? 'incoming' : 'escalation'];

  // Without a ticket on view `shownId` is '', which `Promise.all` takes as a plain value, and no
  // detail is read.
  const refresh = () => Promise.all([tickets.refetch(), stats.refetch(), shownId && detail.refetch()]);

  const narrow = (changed: Partial<TenantSupportFilter>) => {
    setScope((last) => ({ ...last, ...changed }));
    // A page number belongs to the list it was chosen in: page 3 of all sources means nothing
    // after switching to one of them.
    setPage(1);
  };

  /** Opens another ticket. An answer that has been begun stays with its own ticket. */
  function turnTo(ticket: TenantSupportTicket, begins: boolean) {
    // Has to come before `desk.change`: the edit button passes the ticket already on view, and
    // ending its review afterwards would discard the one just begun.
    if (review && !isTouched(review)) desk.end(shownId);
    if (begins) desk.change(ticket);
    // Leaves out `isAskedFor`, so a ticket pressed in the list gives way again when a filter
    // removes it, unless it has an answer. From { id: A, press: 0 } a press on B makes { id: B,
    // press: 1 }, and a second press on B makes 2.
    setChosen((last) => ({ id: ticket.id, press: (last?.press ?? 0) + 1 }));
  }
  function cancel() {
    // Only an answer with something in it needs the question; an untouched one closes at once.
    if (review && isTouched(review)) confirmDiscard(language, () => desk.end(shownId));
    else desk.end(shownId);
  }
  const remove = (ticket: TenantSupportTicket) =>
    desk.askToDelete(ticket, () => setChosen((last) => (last?.id === ticket.id ? undefined : last)));

  function showCreated({ id }: TenantSupportTicket) {
    narrow({ direction: 'ESCALATION' });
    setSearch('');
    // The new request is listed either way, but a touched answer keeps its ticket on view.
    if (review && isTouched(review)) return;
    desk.end(shownId);
    // `isAskedFor` holds the new ticket on view even while the list has no row for it, and the
    // raised `press` scrolls to it.
    setChosen((last) => ({ id, press: (last?.press ?? 0) + 1, isAskedFor: true }));
  }

  const queue = (
    <Card title={copy.queue}>
      <ChipRow>
        {(['INCOMING', 'ESCALATION'] as const).map((direction) => (
          <Chip
            key={direction}
            role="tab"
            label={direction === 'INCOMING' ? copy.incoming : copy.escalation}
            selected={direction === scope.direction}
            onPress={() => narrow({ direction })}
          />
        ))}
      </ChipRow>
      {isIncoming && (
        <ChipRow label={copy.source}>
          {sources.map((offered) => (
            <Chip
              key={offered}
              role="radio"
              label={sourceLabels[language][offered]}
              selected={offered === sourceType}
              onPress={() => narrow({ sourceType: offered })}
            />
          ))}
        </ChipRow>
      )}
      <SearchField
        text={search}
        placeholder={copy.searchPlaceholder}
        onChange={(typed) => {
          setSearch(typed);
          // Goes back to the first page, because the matches may not reach as far as the page that
          // was open.
          setPage(1);
        }}
      />
      <PagedList>
        <ReadView
          read={{ ...tickets, data: tickets.data && found }}
          failure={{ title: copy.listError, body: errorText(tickets.error, language) }}
          empty={<EmptyState icon="help-buoy-outline" title={copy.noTickets} />}
        >
          {() =>
            rows.map((ticket) => (
              <SubjectContext key={ticket.id} value={ticket.id}>
                <TicketCard
                  ticket={ticket}
                  isShown={ticket.id === shownId}
                  hasUnsentAnswer={reviews[ticket.id] !== undefined}
                  isBlocked={desk.isBusy || isUploading}
                  onShow={() => turnTo(ticket, false)}
                  onReview={() => turnTo(ticket, true)}
                  onDelete={remove}
                />
              </SubjectContext>
            ))
          }
        </ReadView>
        {found.length > ROWS && <Pager page={page} total={found.length} pageSize={ROWS} onPage={setPage} />}
      </PagedList>
    </Card>
  );

  // Shows the answer form if a review has begun, otherwise the buttons. The form counts as
  // outdated when the version it was based on differs from the ticket's; taking over makes the
  // current ticket its new base and passes no other change. The key makes a new press mount the
  // form again and scroll to it.
  const actions = (ticket: TenantSupportTicket) =>
    review ? (
      <ScrollIntoView key={chosen?.press}>
        <TicketReview
          review={review}
          onChange={(changed) => desk.change(ticket, changed)}
          isOutdated={!desk.isBusy && review.base.updatedAt !== ticket.updatedAt}
          onTakeOver={() => desk.change(ticket, { base: ticket })}
          isBusy={desk.isBusy}
          isUploading={isUploading}
          onUploading={setIsUploading}
          onSave={() => desk.save(review)}
          onCancel={cancel}
        />
      </ScrollIntoView>
    ) : (
      <View style={buttonRow}>
        <Button label={copy.edit} disabled={desk.isBusy} onPress={() => turnTo(ticket, true)} style={inButtonRow(2)} />
        {canEscalate(ticket) && (
          <Button
            kind="secondary"
            label={copy.escalate}
            disabled={desk.isBusy}
            onPress={() => setEscalating(ticket)}
            style={inButtonRow(2)}
          />
        )}
        {isDraft(ticket) && (
          <Button
            kind="danger"
            label={copy.delete}
            disabled={desk.isBusy}
            onPress={() => remove(ticket)}
            style={inButtonRow(2)}
          />
        )}
      </View>
    );

  // Three cases: nothing on view leaves the place empty, a ticket that is gone shows a notice, and
  // otherwise the ticket is shown with its read state.
  const ticket =
    shownId === '' || isGone ? (
      isGone && <EmptyState icon="document-text-outline" title={copy.gone} />
    ) : (
      <ReadView
        read={{ ...detail, data: shown }}
        failure={{ title: copy.ticketError, body: errorText(detail.error, language) }}
      >
        {(read) => {
          // The first ticket, chosen without a press, has `press` 0 and no `isAskedFor`, so
          // loading the page does not scroll. With a review open, the form does the scrolling
          // instead. Id and press together form the key, so pressing the same row again scrolls
          // again.
          const card = (
            <SubjectContext value={read.id}>
              <TicketDetail ticket={read}>{actions(read)}</TicketDetail>
            </SubjectContext>
          );
          // A ticket that somebody has asked for scrolls into view.
          return chosen && (chosen.press > 0 || chosen.isAskedFor) && !review ? (
            <ScrollIntoView key={`${read.id} ${chosen.press}`}>{card}</ScrollIntoView>
          ) : (
            card
          );
        }}
      </ReadView>
    );

  // Shared by both returns below, so title and refresh stay in place when the list is forbidden.
  const frame = {
    title: copy.title,
    subtitle: copy.subtitle,
    width: 'wide',
    actions: <RefreshButton label={copy.refresh} onPress={refresh} />,
    onRefresh: refresh,
  } as const;

  // Stands below all the hooks, which React needs to run in the same order on every render.
  if (isForbidden(tickets)) {
    return (
      <Page {...frame}>
        <ReadPlaceholder read={tickets} failure={{ title: copy.listError }} />
      </Page>
    );
  }
  // Missing figures become {}, so their labels appear without counts. The sheet stays mounted and
  // gets `shownId`, which is the escalated ticket's id while it is open, so its draft belongs to
  // the right ticket.
  return (
    <>
      <Page {...frame}>
        <TenantSupportRequest onCreated={showCreated} />
        <ChipRow label={copy.period}>
          {periods.map((range) => (
            <Chip
              key={range}
              role="radio"
              label={rangeLabels[language][range]}
              selected={range === scope.range}
              onPress={() => narrow({ range })}
            />
          ))}
        </ChipRow>
        <ReadView read={{ ...stats, data: stats.data ?? {} }} failure={{ title: copy.statsError }}>
          {() => (
            <Figures
              figures={[
                { label: copy.total, count: counts?.total },
                { label: copy.newRequests, count: counts?.new },
                { label: copy.underReview, count: counts?.underReview },
                { label: copy.inProgress, count: counts?.inProgress },
                { label: copy.resolved, count: counts?.resolved },
              ]}
            />
          )}
        </ReadView>
        <View style={[styles.parts, hasColumns && styles.columns]}>
          <View style={hasColumns && styles.column}>{queue}</View>
          <View style={hasColumns && styles.column}>{ticket}</View>
        </View>
      </Page>
      <EscalationSheet
        ticketId={shownId}
        visible={escalating !== undefined}
        isBusy={desk.isBusy}
        onClose={() => setEscalating(undefined)}
        onEscalate={desk.escalate}
      />
    </>
  );
}

/**
 * `flex-start` lets the columns differ in height, and `minWidth: 0` lets them shrink below the
 * width of their content, so that a long text does not push the other one aside.
 */
const styles = StyleSheet.create({
  parts: { gap: 16 },
  columns: { flexDirection: 'row', alignItems: 'flex-start' },
  column: { flex: 1, minWidth: 0 },
});
