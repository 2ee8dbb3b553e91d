import { useState } from 'react';
import { View } from 'react-native';
import { shareText } from '@/platform/sharing';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { useSession } from '@/ui/reads/useSession';
import { type Batch, type CodCurrency, canReceiveBatch } from '../cashNetwork';
import { codLabel } from '../codNetwork.copy';
import { codScreenCopy } from '../codScreen.copy';
import { type BatchFilter, codReportText, filterBatches, isDayRange } from '../custody';
import { type NetworkProps, useDriverNames } from '../network';
import { currencyOptions } from './CustodyView';
import { pageOf } from './pageOf';

const noFilter: BatchFilter = { search: '', currency: '', status: '', from: '', to: '' };

/** What drivers have handed over or are about to, to work with or to share as a report. */
export function BatchesView({ isReport = false, ...network }: NetworkProps & { isReport?: boolean }) {
  const { overview, canAct, open } = network;
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const driverNameOf = useDriverNames();
  const [filter, setFilter] = useState(noFilter);
  const [page, setPage] = useState(1);
  const narrow = (changed: Partial<BatchFilter>) => {
    setFilter((now) => ({ ...now, ...changed }));
    setPage(1);
  };

  const hasDays = isDayRange(filter.from, filter.to);
  const used = hasDays ? filter : { ...filter, from: '', to: '' };
  const found = filterBatches(overview.batches, used, driverNameOf);
  const statuses = [...new Set(overview.batches.map(({ status }) => status))];

  async function shareReport() {
    const report = codReportText(overview, found, language, new Date().toISOString());
    await shareText(report, copy.reportTitle).catch(() => premiumAlert(copy.shareReport, copy.noSharing));
  }

  return (
    <>
      <CodCard title={isReport ? copy.filterReport : copy.remittanceBatches}>
        <CodText muted>{copy.snapshotNote}</CodText>
        <CodField
          label={copy.searchBatches}
          maxLength={160}
          value={filter.search}
          onChange={(search) => narrow({ search })}
        />
        <CodChoice
          label={copy.currency}
          value={filter.currency}
          options={currencyOptions(language)}
          onChange={(currency) => narrow({ currency: currency as '' | CodCurrency })}
        />
        <CodChoice
          label={copy.status}
          value={filter.status}
          options={[
            { id: '', name: copy.allStatuses },
            ...statuses.map((status) => ({ id: status, name: codLabel(status, language) })),
          ]}
          onChange={(status) => narrow({ status })}
        />
        <CodField label={copy.from} maxLength={10} value={filter.from} onChange={(from) => narrow({ from })} />
        <CodField label={copy.to} maxLength={10} value={filter.to} onChange={(to) => narrow({ to })} />
        {!hasDays && <CodText error>{copy.badDates}</CodText>}
        {isReport ? (
          <CodButton icon="share-outline" label={copy.shareReport} disabled={!hasDays} onPress={shareReport} />
        ) : (
          <CodButton icon="add" label={copy.createBatch} disabled={!canAct} onPress={() => open({ kind: 'batch' })} />
        )}
      </CodCard>
      {found.length === 0 && (
        <CodCard>
          <CodText muted>{copy.noBatches}</CodText>
        </CodCard>
      )}
      {pageOf(found, page).map((batch) => (
        <BatchCard key={batch.id} batch={batch} driver={driverNameOf(batch.driverId)} {...network} />
      ))}
      <CodPager page={page} total={found.length} onPage={setPage} />
    </>
  );
}

type BatchCardProps = NetworkProps & { batch: Batch; driver: string };

function BatchCard({ batch, driver, canAct, open, showDetails }: BatchCardProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const user = useSession('tenant');
  const { id, status, cashPoint, destinationType, expected, actual, difference } = batch;
  return (
    <CodCard title={cashPoint?.name ?? codLabel(destinationType, language)}>
      <CodText selectable>{id}</CodText>
      <CodText>{`${codLabel(status, language)} · ${driver}`}</CodText>
      <View style={codStyles.row}>
        <CodMoney compact label={copy.expected} amount={expected} />
        <CodMoney compact label={copy.actualReceipt} amount={actual} />
        <CodMoney compact label={copy.difference} amount={difference} />
      </View>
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
          onPress={() => open({ kind: 'receive', batch })}
        />
      )}
    </CodCard>
  );
}
