/*
 * Shows an operator's driver statements as a searchable list with figures above it, and opens the
 * sheets that act on them. The statements and the payments made by hand are two separate reads,
 * joined by id as each card is drawn. Cards do not change anything themselves: they report which
 * view to open, and the sheets, which lie beside the list, find the statement by its id.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { useSettlements } from '@/finance/manualSettlements/manualSettlements.queries';
import { Button } from '@/ui/controls/Button';
import { SearchField } from '@/ui/controls/SearchField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { ListPage } from '@/ui/page/ListPage';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Figures } from '../kit/Figures';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { countPayouts, searchPayouts, tellDriversApart } from './driverPayouts';
import { driverPayoutsCopy } from './driverPayouts.copy';
import { useTenantDriverPayouts } from './driverPayouts.queries';
import { NewStatementSheet } from './NewStatementSheet';
import { PayoutCard } from './PayoutCard';
import { type OpenedPayout, PayoutSheets } from './PayoutSheets';

/** An operator's statements for its drivers: creates them, and reports and follows their payment. */
export function TenantDriverPayoutsScreen() {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const read = useTenantDriverPayouts();
  // One read serves all cards. A card gets its entry if it is on the page read, `{}` if a further
  // page may hold it, and undefined if there is no further page or none is known yet.
  const { data: byHand = [], hasNextPage } = useSettlements('DRIVER');
  const [search, setSearch] = useState('');
  // Holds the id and the view rather than the statement, so that an open sheet shows the statement
  // as last read.
  const [opened, setOpened] = useState<OpenedPayout>();
  const [isMaking, setIsMaking] = useState(false);

  function make() {
    // Otherwise an old search could hide the new statement.
    setSearch('');
    setIsMaking(true);
  }

  // Gives the same object until new data arrives, so typing in the search field does not repeat
  // the work.
  const named = useMemo(() => read.data && tellDriversApart(read.data), [read.data]);
  // Counted over all statements and not over those found, so the figures stay put during a search.
  // Undefined until the first read succeeds.
  const counts = read.data && countPayouts(read.data.payouts);
  // May hold several sums. An empty list stands both for nothing due and for nothing read, and the
  // figure then shows a dash.
  const due = counts?.due.map((sum) => formatMoney(sum, language)) ?? [];
  return (
    <>
      <ListPage
        hasFields
        title={copy.title}
        subtitle={copy.subtitle}
        home="/(tenant)/finance"
        read={read}
        failure={{ title: queryErrorCopy(language) }}
        loading={<EmptyState icon="car-sport-outline" title={copy.loading} />}
        empty={<EmptyState icon="car-sport-outline" title={copy.noRows} />}
        rows={named && searchPayouts(named.payouts, search)}
        keyOf={({ id }) => id}
        renderRow={(payout) => (
          <PayoutCard
            payout={payout}
            // An old one may be on a further page. Its card then reads it by itself.
            byHand={byHand.find(({ id }) => id === payout.id) ?? (hasNextPage ? {} : undefined)}
            onOpen={(view) => setOpened({ id: payout.id, view })}
          />
        )}
        head={
          <>
            <View style={buttonRow}>
              <Button
                kind="secondary"
                icon="refresh"
                label={copy.refresh}
                onPress={() => read.refetch()}
                style={inButtonRow(2)}
              />
              <Button icon="add" label={copy.create} disabled={!read.data} onPress={make} style={inButtonRow(2)} />
            </View>
            <Figures
              figures={[
                { label: copy.statsDue, amounts: due.length > 0 ? due : ['-'], note: copy.amountDue },
                { label: copy.statsDraft, count: counts?.drafts, note: copy.statement },
                { label: copy.statsWaiting, count: counts?.waiting, note: copy.pending },
                { label: copy.statsSettled, count: counts?.settled, note: copy.paid },
              ]}
            />
            <SearchField text={search} onChange={setSearch} placeholder={copy.search} />
          </>
        }
      />
      <PayoutSheets payouts={named?.payouts ?? []} opened={opened} onOpen={setOpened} />
      <NewStatementSheet visible={isMaking} drivers={named?.drivers ?? []} onClose={() => setIsMaking(false)} />
    </>
  );
}
