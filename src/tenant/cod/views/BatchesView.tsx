/*
 * Lists the batches of the overview, narrowed by search, currency, status and days. The filters
 * belong to the parent and change through `filter`; from them each render derives the matching
 * batches and then the page to show. With `isReport` the same list offers sharing and links to the
 * finance screens in place of creating a batch. `BatchCard` draws one batch and opens its details
 * or its receipt.
 */
import { View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { shareText } from '@/platform/sharing';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { useSession } from '@/ui/reads/useSession';
import { useDriverNames } from '../../partners/partners.queries';
import { type Batch, type CodCurrency, canReceiveBatch } from '../cashNetwork';
import { batchHelp, codLabel } from '../codNetwork.copy';
import type { NetworkFilters, NetworkProps } from '../codNetworkViews';
import { codScreenCopy } from '../codScreen.copy';
import { codReportText, filterBatches, isDayRange } from '../custody';
import { currencyOptions } from './CustodyView';

/** The drivers' batches, to create and receive them or to share them as a report. */
export function BatchesView({ isReport = false, ...network }: NetworkProps & { isReport?: boolean }) {
  // Everything but `isReport` is kept together in `network`, because it is passed on to each card
  // as a whole.
  const { overview, canAct, open, filters, filter } = network;
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const driverNameOf = useDriverNames();
  // A changed filter can leave fewer pages, so the list goes back to the first. The pager calls
  // `filter` itself, as it must keep the page it sets.
  const narrow = (changed: Partial<NetworkFilters>) => filter({ ...changed, batchPage: 1 });

  const { batch: search, currency, status, batchPage } = filters;
  // Converted for the comparison alone: the fields below show `filters.from` and `filters.to`, so
  // the digits stay as they were typed.
  const from = toLatinDigits(filters.from);
  const to = toLatinDigits(filters.to);
  const hasDays = isDayRange(from, to);
  // Days that form no valid range are passed on as empty texts, so a half-typed date does not
  // reach the filter. Meanwhile an error is shown and the report cannot be shared.
  const days = hasDays ? { from, to } : { from: '', to: '' };
  const found = filterBatches(overview.batches, { search, currency, status, ...days }, driverNameOf);
  // The pager is given the page that `pageOf` returns together with the rows, not the requested
  // `batchPage`, so the two agree.
  const { page, rows } = pageOf(found, batchPage);
  // Taken from all batches rather than from `found`; otherwise choosing one status would remove
  // the others from the options. The set lists a status once, however many batches have it.
  const statuses = [...new Set(overview.batches.map((batch) => batch.status))];

  // The report covers all batches that match the filters, not just the page on screen. It is
  // stamped with the server's time, in UTC.
  async function shareReport() {
    const report = codReportText(overview, found, language, new Date(serverNow()).toISOString());
    // A failed share ends in an alert here, so the rejection does not reach the button.
    await shareText(report, copy.reportTitle).catch(() => premiumAlert(copy.shareReport, copy.noSharing));
  }

  // The empty list has two texts: one for an overview without any batches, the other for filters
  // that match none.
  return (
    <>
      <CodCard title={isReport ? copy.filterReport : copy.remittanceBatches}>
        <CodText muted>{copy.snapshotNote}</CodText>
        {overview.areBatchesIncomplete && <CodText error>{copy.batchesIncomplete}</CodText>}
        <CodField label={copy.searchBatches} maxLength={160} value={search} onChange={(batch) => narrow({ batch })} />
        <CodChoice
          label={copy.currency}
          value={currency}
          options={currencyOptions(language)}
          onChange={(code) => narrow({ currency: code as '' | CodCurrency })}
        />
        <CodChoice
          label={copy.status}
          value={status}
          options={[
            { id: '', name: copy.allStatuses },
            ...statuses.map((code) => ({ id: code, name: codLabel(code, language) })),
          ]}
          onChange={(code) => narrow({ status: code })}
        />
        <CodField label={copy.from} value={filters.from} onChange={(day) => narrow({ from: day })} />
        <CodField label={copy.to} value={filters.to} onChange={(day) => narrow({ to: day })} />
        {!hasDays && <CodText error>{copy.badDates}</CodText>}
        {isReport ? (
          <>
            <CodButton icon="share-outline" label={copy.shareReport} disabled={!hasDays} onPress={shareReport} />
            <CodButton secondary label={copy.balances} onPress={() => openScreen('/(tenant)/finance')} />
            <CodButton
              secondary
              label={copy.financialReports}
              onPress={() => openScreen('/(tenant)/reports/finance-report')}
            />
          </>
        ) : (
          <CodButton icon="add" label={copy.createBatch} disabled={!canAct} onPress={() => open({ kind: 'batch' })} />
        )}
      </CodCard>
      {found.length === 0 && (
        <CodCard>
          <CodText muted>{overview.batches.length === 0 ? copy.noBatchesYet : copy.noBatches}</CodText>
        </CodCard>
      )}
      <PagedList>
        {rows.map((batch) => (
          <BatchCard key={batch.id} batch={batch} driver={driverNameOf(batch.driverId)} {...network} />
        ))}
        <CodPager page={page} total={found.length} onPage={(next) => filter({ batchPage: next })} />
      </PagedList>
    </>
  );
}

type BatchCardProps = NetworkProps & { batch: Batch; driver: string };

function BatchCard({ batch, driver, canAct, open, showDetails }: BatchCardProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const user = useSession('tenant');
  // A batch without a cash point is titled by the type of its destination instead.
  const { id, status, cashPoint, destinationType, expected, actual, difference } = batch;
  const help = batchHelp(batch, language, user);
  // Whether the receipt button appears depends on the batch and the user; `canAct` just disables
  // it for the time being. The spoken labels carry the id, since the visible ones are the same on
  // all cards.
  return (
    <CodCard title={cashPoint?.name ?? codLabel(destinationType, language)}>
      <CodText selectable>{id}</CodText>
      <CodText>{`${codLabel(status, language)} · ${driver}`}</CodText>
      <View style={codStyles.row}>
        <CodMoney exact compact label={copy.expected} amount={expected} />
        <CodMoney exact compact label={copy.actualReceipt} amount={actual} />
        <CodMoney exact compact label={copy.difference} amount={difference} />
      </View>
      {help && <CodText muted>{help}</CodText>}
      <CodButton
        secondary
        label={copy.details}
        spokenLabel={`${copy.details} ${id}`}
        onPress={() => showDetails(batch)}
      />
      {canReceiveBatch(batch, user) && (
        <CodButton
          label={copy.confirmReceipt}
          spokenLabel={`${copy.confirmReceipt} ${id}`}
          disabled={!canAct}
          onPress={() => open({ kind: 'receive', id })}
        />
      )}
    </CodCard>
  );
}
