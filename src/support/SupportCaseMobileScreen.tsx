/*
 * Brings the list of cases and the case being worked on together on one page. `useTicketOnView`
 * holds the reads, the shown ticket and the draft, and the screen builds two pieces from it,
 * `queue` and `worked`, which it arranges by the width of the window. A press on a row goes
 * through `choose` to the hook, whose new state then reaches the head, the record and the actions.
 * The list and the details are separate reads, so either can fail or load alone.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { displayFinancialReference } from '@/finance/financialReference';
import { TicketRow } from '@/tickets/TicketRow';
import { priorityLabel, supportActionCopy } from '@/tickets/tickets.copy';
import { UnavailableTicket } from '@/tickets/UnavailableTicket';
import { useTicketOnView } from '@/tickets/useTicketOnView';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { PagedList, Pager, pageOf } from '@/ui/controls/Pager';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { SubjectContext } from '@/ui/page/pressGuard';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { ReadView } from '@/ui/reads/ReadView';
import { CaseActions } from './CaseActions';
import { CaseHead, CaseRecord } from './CaseRecord';
import { caseCopy } from './supportCase.copy';

/** Window width from which the case list stands beside the case instead of below it. */
const TWO_COLUMNS = 840;
/**
 * Cases on one page of the list. With 10 cases there is no pager, with 11 there are two pages.
 */
const ROWS = 10;

/** The screen on which support agents work on cases, one at a time. */
export function SupportCaseMobileScreen() {
  const { language } = useI18n();
  const copy = caseCopy[language];
  const texts = supportActionCopy[language];
  // Read at each render, so turning a tablet or resizing a window rearranges the page. A width of
  // exactly 840 already gives two columns.
  const hasColumns = useWindowDimensions().width >= TWO_COLUMNS;
  const shown = useTicketOnView(copy.saveNote);
  const { tickets, id, press, detail, isUnavailable } = shown;
  // The state holds only the page that was asked for. The rows and the number shown come from
  // `pageOf` at each render and so follow the list when it changes. The state lives here and not
  // in the list, because the list is mounted anew when it moves between the two layouts.
  const [wanted, setPage] = useState(1);
  const { page, rows } = pageOf(tickets.data ?? [], wanted, ROWS);

  function choose(next: string) {
    // Otherwise the notification that led to the last ticket would not lead there again.
    router.setParams({ ticketId: undefined, notificationId: undefined });
    shown.turnTo(next);
  }

  // Built once and placed at one of two spots below. Its rows are off while a save or an upload
  // runs, so that the agent cannot leave the case in the middle of it.
  const queue = (
    <Card title={copy.queue}>
      <PagedList>
        <ReadView
          read={tickets}
          failure={{ title: copy.failed, retry: texts.retry }}
          empty={<EmptyState icon="chatbubbles-outline" title={copy.empty} />}
        >
          {() =>
            rows.map((ticket) => (
              <TicketRow
                key={ticket.id}
                ticket={ticket}
                about={`${priorityLabel(ticket.priority, language)} · ${inOwnDirection(displayFinancialReference(ticket.id))}`}
                isShown={ticket.id === id}
                disabled={shown.isPending || shown.isUploading}
                onPress={() => choose(ticket.id)}
              />
            ))
          }
        </ReadView>
        {tickets.data && tickets.data.length > ROWS && (
          <Pager page={page} total={tickets.data.length} pageSize={ROWS} onPage={setPage} />
        )}
      </PagedList>
    </Card>
  );

  // A ticket that the account cannot open takes the place of the whole case. The way back to the
  // list is offered only if the list has at least one ticket. Otherwise `press` is the key around
  // the head: a new value mounts it again, so it is scrolled to and takes the screen reader's
  // focus, while the record and the editor stay mounted.
  const worked = isUnavailable ? (
    <UnavailableTicket onRetry={detail.refetch}>
      {(tickets.data?.length ?? 0) > 0 && <Button label={texts.allTickets} onPress={() => choose('')} />}
    </UnavailableTicket>
  ) : (
    <ReadView read={detail} failure={{ title: copy.failed, retry: texts.retry }}>
      {(ticket) => (
        <SubjectContext value={ticket.id}>
          <View style={styles.parts}>
            <ScrollIntoView key={press}>
              <CaseHead ticket={ticket} takesFocus={press > 0} />
            </ScrollIntoView>
            <CaseRecord ticket={ticket} />
            <CaseActions ticket={ticket} shown={shown} />
          </View>
        </SubjectContext>
      )}
    </ReadView>
  );

  // On a wide window the list comes before the case, on a narrow one after it. The case keeps its
  // position among the children in both layouts, so crossing the limit moves the list but does not
  // mount the case anew.
  return (
    <Page
      title={texts.caseTitle}
      subtitle={id ? inOwnDirection(displayFinancialReference(id)) : copy.queue}
      width={hasColumns ? 'wide' : 'column'}
      onRefresh={shown.refresh}
    >
      <View style={[styles.parts, hasColumns && styles.columns]}>
        {hasColumns && <View style={styles.side}>{queue}</View>}
        {id !== '' && <View style={hasColumns && styles.main}>{worked}</View>}
        {!hasColumns && queue}
      </View>
    </Page>
  );
}

/**
 * The columns share the width 2 to 3: of 1016, the gap takes 16, the list 400 and the case 600.
 * The `minWidth` of 0 lets long content shrink instead of pushing a column wider.
 */
const styles = StyleSheet.create({
  parts: { gap: 16 },
  columns: { flexDirection: 'row', alignItems: 'flex-start' },
  side: { flex: 2, minWidth: 0 },
  main: { flex: 3, minWidth: 0 },
});
