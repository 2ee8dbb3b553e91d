/*
 * Lists the assignments of orders to the stores' own drivers, with totals of completed deliveries
 * above them. The merchant id from the route, the chosen tab and the chosen dates together form
 * the scope of one paged query, and since that scope is part of the query key, a change to one of
 * them starts again at the first page. The history joins the rows of the pages loaded so far,
 * while the totals are taken from the first page alone. Pressing a card puts its row into state,
 * which is what the sheet beside the list shows until it is closed.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import type { SettlementMode } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { FeatureTabs } from '@/ui/kits/feature/FeatureTabs';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { ListPage } from '@/ui/page/ListPage';
import type { BadgeProps } from '@/ui/widgets/Badge';
import { DashboardDateRange } from '../dashboard/DashboardDateRange';
import type { DashboardCustomRange } from '../dashboard/ranges';
import { Fact, Facts } from '../kit/Fact';
import { RecordCard } from '../kit/RecordCard';
import { AssignmentSheet } from './AssignmentSheet';
import { MorePages } from './MorePages';
import {
  type AssignmentState,
  assignmentStateOf,
  type OwnDriverReportRow,
  type OwnDriverReportSummary,
} from './ownDriverReports';
import { agreedModeCopy, assignmentStateCopy, modeTabCopy, pagesCopy, reportCopy } from './ownDriverReports.copy';
import { useOwnDriverReport } from './ownDriverReports.queries';

/**
 * The order here is the order of the tabs. Each id is also a key of modeTabCopy, and except for
 * 'all' it is the mode that goes to the server.
 */
const modeTabs = ['all', 'DIRECT_TO_DRIVER', 'MERCHANT_MANAGED'] as const;

/** Deliveries by the stores' own drivers, and who is entitled to the delivery fee of each. */
export function StoreDriverReports() {
  const { language } = useI18n();
  const copy = reportCopy[language];
  const { loading, unread, retry } = pagesCopy[language];
  const { merchantId } = useLocalSearchParams<{ merchantId?: string }>();
  const [tab, setTab] = useState<'all' | SettlementMode>('all');
  // Undefined means no limit on dates. The line with the range and the button that resets it are
  // then left out.
  const [range, setRange] = useState<DashboardCustomRange>();
  // Holds the row itself rather than its id, so the sheet keeps its content even if a refresh or
  // another filter takes the row out of the list.
  const [opened, setOpened] = useState<OwnDriverReportRow>();
  // 'all' is no settlement mode, so it becomes undefined and is dropped from the request.
  // Spreading an undefined range adds nothing: the merchant tab without dates gives just
  // merchantId and mode 'MERCHANT_MANAGED'.
  const pages = useOwnDriverReport({ merchantId, mode: tab === 'all' ? undefined : tab, ...range });
  const at = (moment: string) => formatDate(moment, 'dateAndTime', language);

  return (
    <>
      <ListPage
        title={copy.title}
        subtitle={copy.subtitle}
        home="/(tenant)/store-drivers"
        read={pages}
        failure={{ title: unread, retry }}
        loading={<EmptyState icon="receipt-outline" title={loading} />}
        empty={<EmptyState icon="receipt-outline" title={copy.none} />}
        rows={pages.data?.pages.flatMap(({ rows }) => rows)}
        keyOf={({ id }) => id}
        renderRow={(row) => <AssignmentCard assignment={row} onPress={() => setOpened(row)} />}
        head={
          <>
            <FeatureTabs
              value={tab}
              onChange={setTab}
              tabs={modeTabs.map((id) => ({ id, label: modeTabCopy[language][id] }))}
            />
            <View>
              <FeatureText>{copy.filterByDate}</FeatureText>
              <DashboardDateRange onApply={setRange} />
            </View>
            {range && (
              <>
                <FeatureText>{[range.from, range.to].map(at).join(' — ')}</FeatureText>
                <Button kind="secondary" label={copy.allDates} onPress={() => setRange(undefined)} />
              </>
            )}
            <Button kind="secondary" icon="refresh" label={copy.refresh} onPress={() => pages.refetch()} />
            {pages.data && (
              <>
                <FeatureText strong>{copy.summary}</FeatureText>
                {pages.data.pages[0]?.summary.map((total) => (
                  <TotalCard
                    key={`${total.merchantId} ${total.driverId} ${total.mode} ${total.currencyCode}`}
                    total={total}
                  />
                ))}
                <FeatureText strong>{copy.history}</FeatureText>
              </>
            )}
          </>
        }
        foot={<MorePages pages={pages} />}
      />
      <AssignmentSheet assignment={opened} onClose={() => setOpened(undefined)} />
    </>
  );
}

/**
 * One driver can have several totals at one store, for instance one per mode, so the key in the
 * list joins store, driver, mode and currency. With fewer parts, two cards could share a key.
 */
function TotalCard({ total }: { total: OwnDriverReportSummary }) {
  const { language } = useI18n();
  const copy = reportCopy[language];
  // The mode of a total is optional free text, unlike that of an assignment. A missing or unknown
  // mode therefore takes the direct branch and shows the driver's earning, not the store's fee.
  const isDirect = total.mode !== 'MERCHANT_MANAGED';
  return (
    <Card title={total.merchantName} subtitle={total.driverName ?? '—'}>
      <Facts>
        <Fact label={copy.completed} value={formatCount(total.completedDeliveries, language)} />
        <Fact
          label={isDirect ? copy.driverEarnings : copy.storeEntitlement}
          value={formatMoney(isDirect ? total.driverEarning : total.merchantDeliveryFee, language)}
        />
      </Facts>
      <SettlementNote frozen mode={total.mode} />
    </Card>
  );
}

/**
 * The Record type makes the compiler ask for a variant as soon as a state is added to
 * AssignmentState.
 */
const badgeOf: Record<AssignmentState, BadgeProps['variant']> = {
  earned: 'success',
  open: 'warning',
  previous: 'neutral',
};

function AssignmentCard({ assignment, onPress }: { assignment: OwnDriverReportRow; onPress: () => void }) {
  const { language } = useI18n();
  const { merchantName, driverName, assignedAt, mode, deliveryFee } = assignment;
  // Being earned outranks being current: an earned row gets the success badge whatever
  // currentAssignment says. With both flags false the state is 'previous', which gives the neutral
  // badge.
  const state = assignmentStateOf(assignment);
  const stateLabel = assignmentStateCopy[language][state];
  const at = formatDate(assignedAt, 'dateAndTime', language);
  // A missing driver name is shown as a dash, but the spoken label drops it, so a screen reader
  // goes straight from the store to the date.
  return (
    <RecordCard
      title={merchantName}
      contact={driverName ?? '—'}
      badges={[{ label: stateLabel, variant: badgeOf[state] }]}
      lines={[at, `${agreedModeCopy[language][mode]} · ${formatMoney(deliveryFee, language)}`]}
      spokenLabel={[merchantName, driverName, at, stateLabel].filter(Boolean).join(' · ')}
      onPress={onPress}
    />
  );
}
