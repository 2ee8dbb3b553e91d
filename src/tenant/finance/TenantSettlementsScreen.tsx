/*
 * Shows a tenant's settlements under three tabs: a ledger of what each store is owed, and manual
 * payments to stores and to drivers. The screen owns the tab and the period, and the ledger reads
 * the overview for that period. Its totals, store cards and order sheet are all drawn from that
 * one answer. A new period goes up from the period chips through the ledger to the screen, and
 * comes back down as a new read.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { ManualSettlementHub } from '@/finance/manualSettlements/ManualSettlementHub';
import { deliveryFeeIn } from '@/finance/statements/deliveryFee';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { Page } from '@/ui/page/Page';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { DayPair } from '../kit/DayPair';
import { readDays } from '../kit/days';
import { Figures } from '../kit/Figures';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { usePartnerNames } from '../partners/partners.queries';
import { settlementsCopy } from './finance.copy';
import { SettlementFacts, SettlementPdfButton, StoreOrdersSheet } from './StoreOrdersSheet';
import { isActive, type SettlementPeriod, type StoreSettlement, searchStores, settlementRanges } from './settlements';
import { useTenantSettlements } from './settlements.queries';

/**
 * Each value is also the key of its tab's label in the copy, and the last two are passed to
 * ManualSettlementHub as its sourceKind. Renaming one here alone breaks those uses.
 */
const parts = ['ledger', 'MERCHANT', 'DRIVER'] as const;
type Part = (typeof parts)[number];

/** What the operator owes its stores for a period, and manual settlements with stores and drivers. */
export function TenantSettlementsScreen() {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  const partyOf = usePartnerNames();
  const [part, setPart] = useState<Part>('ledger');
  // Kept here and not in StoreLedger, which unmounts when another tab is chosen. Someone who picks
  // 30D, visits the driver payments and comes back still sees 30D, whereas the search text starts
  // empty again.
  const [period, setPeriod] = useState<SettlementPeriod>({ range: '7d' });
  // The tabs are built once and handed to whichever page is shown, because the ledger has to place
  // them inside the head of its list.
  const choice = (
    <TenantFilterGroup role="tablist">
      {parts.map((one) => (
        <Chip key={one} role="tab" label={copy[one]} selected={one === part} onPress={() => setPart(one)} />
      ))}
    </TenantFilterGroup>
  );
  // Past this line the type of part is narrowed to the two kinds of manual settlement, which is
  // what the hub is given.
  if (part === 'ledger') return <StoreLedger choice={choice} period={period} onPeriod={setPeriod} />;
  // The key makes React mount a new page when the tab changes between stores and drivers, so
  // nothing entered for one kind is carried over to the other.
  return (
    <Page key={part} title={copy.title} subtitle={copy.subtitle} home="/(tenant)/finance">
      {choice}
      <ManualSettlementHub sourceKind={part} partyOf={partyOf} />
    </Page>
  );
}

type StoreLedgerProps = {
  choice: ReactNode;
  period: SettlementPeriod;
  onPeriod: (period: SettlementPeriod) => void;
};

function StoreLedger({ choice, period, onPeriod }: StoreLedgerProps) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  const [search, setSearch] = useState('');
  // Holds the id and not the store itself. After a refresh the sheet therefore shows the new
  // figures, and it closes if the store is no longer in the answer.
  const [openedId, setOpenedId] = useState<string>();
  const read = useTenantSettlements(period);
  const overview = read.data;
  // Until the overview has loaded all three amounts are undefined. The figure for the fee is added
  // below only if there is one.
  const fee = deliveryFeeIn(overview?.merchantNet, overview?.grossSales, overview?.tenantShare);
  const opened = overview?.stores.find(({ storeId }) => storeId === openedId);
  // Figures takes a list of amounts for each label, so a single amount is wrapped in an array.
  const money = (amount: Parameters<typeof formatMoney>[0]) => [formatMoney(amount, language)];
  // These are the limits the server reports, not the ones that were chosen: a choice such as "7d"
  // has no dates of its own.
  const { from, to } = overview?.range ?? {};
  const at = (moment?: string) => formatDate(moment, 'dateAndTime', language);
  // Typed days are whole. "30D" ends now and begins at this time of day, so its sums are not those of the whole days.
  const dates = period.range === 'custom' ? displayFinancialPeriod(from, to, language) : `${at(from)} - ${at(to)}`;

  // Closes the sheet before the period changes. Otherwise the same id would be looked up in the
  // new overview, and the sheet would still be open over other figures.
  function show(next: SettlementPeriod) {
    setOpenedId(undefined);
    onPeriod(next);
  }

  // Goes to the button on each card and to the sheet alike, so a PDF is asked for with the chosen
  // period and the channel scope of the answer on screen.
  const printed = { period, channel: overview?.range.channelScope };
  // The search narrows only the rows; the figures in the head remain those of the whole overview.
  // The sheet stands beside the list and not in a row, so a search that hides the store's card
  // does not close it.
  return (
    <>
      <ListPage
        hasFields
        title={copy.title}
        subtitle={copy.subtitle}
        home="/(tenant)/finance"
        read={read}
        failure={{ title: errorText(read.error, language) ?? '' }}
        loading={<EmptyState icon="storefront-outline" title={copy.loading} />}
        empty={<EmptyState icon="storefront-outline" title={copy.noSettlements} />}
        rows={overview && searchStores(overview.stores, search)}
        keyOf={({ storeId }) => storeId}
        renderRow={(store) => (
          <StoreCard store={store} onOpen={() => setOpenedId(store.storeId)}>
            <SettlementPdfButton store={store} {...printed} />
          </StoreCard>
        )}
        head={
          <>
            {choice}
            <PeriodChoice period={period} onChange={show} onRefresh={read.refetch} />
            {overview && (
              <>
                <Line text={`${copy.period}: ${dates}`} />
                <Figures
                  figures={[
                    { label: copy.deliveredOrders, count: overview.deliveredOrders },
                    { label: copy.grossSales, amounts: money(overview.grossSales) },
                    { label: copy.tenantShare, amounts: money(overview.tenantShare) },
                    ...(fee ? [{ label: copy.deliveryFee, amounts: money(fee) }] : []),
                    { label: copy.merchantNet, amounts: money(overview.merchantNet) },
                  ]}
                />
              </>
            )}
            <SearchField text={search} onChange={setSearch} placeholder={copy.search} />
            <View style={styles.ledger}>
              <Line strong text={copy.ledger} />
              <Button
                kind="secondary"
                label={copy.details}
                spokenLabel={`${copy.ledger}: ${copy.details}`}
                onPress={() => openScreen('/(tenant)/store-payouts')}
              />
            </View>
          </>
        }
      />
      {overview && opened && (
        <StoreOrdersSheet overview={overview} store={opened} {...printed} onClose={() => setOpenedId(undefined)} />
      )}
    </>
  );
}

type PeriodChoiceProps = {
  period: SettlementPeriod;
  onChange: (period: SettlementPeriod) => void;
  /**
   * The result is unknown so that refetch fits as it is; its promise is not used here.
   */
  onRefresh: () => unknown;
};

/** Choice of the period. A custom period applies as soon as both days are valid. */
function PeriodChoice({ period, onChange, onRefresh }: PeriodChoiceProps) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  // Not derived from the period, because "Custom" can be selected while no valid days are typed.
  // The earlier period, say 7d, then stays in force. The first value comes from the period, so a
  // custom one is restored when the ledger mounts again.
  const [isCustom, setIsCustom] = useState(period.range === 'custom');
  const [days, setDays] = useState(period.range === 'custom' ? period : { from: '', to: '' });

  // Runs for each change of a field and for a press on "Custom". With from "2026-12-01" and an
  // empty to, only the fields change; once to is "2026-12-05" the period changes as well. Days
  // that are already valid apply at once when "Custom" is pressed.
  function choose(changed: typeof days) {
    setIsCustom(true);
    setDays(changed);
    // The fields keep the text as typed, while the period gets the days as readDays returns them,
    // with spaces removed and Arabic digits converted.
    const read = readDays(changed);
    if (read) onChange({ range: 'custom', ...read });
  }

  return (
    <>
      <TenantFilterGroup>
        {settlementRanges.map((range) => (
          <Chip
            key={range}
            label={range.toUpperCase()}
            selected={!isCustom && range === period.range}
            onPress={() => {
              // Only hides the fields. The typed days stay in the state, so "Custom" can bring
              // them back.
              setIsCustom(false);
              onChange({ range });
            }}
          />
        ))}
        <Chip label={copy.custom} selected={isCustom} onPress={() => choose(days)} />
      </TenantFilterGroup>
      {isCustom && <DayPair days={days} labels={copy} onChange={(changed) => choose({ ...days, ...changed })} />}
      <Button kind="secondary" icon="refresh" label={copy.refresh} onPress={onRefresh} />
    </>
  );
}

/**
 * The PDF button comes in as children, so the card needs to know neither the period nor the
 * channel.
 */
type StoreCardProps = { store: StoreSettlement; onOpen: () => void; children: ReactNode };

/**
 * A store without a name is titled by its id. The details button uses the same inButtonRow(2) as
 * SettlementPdfButton next to it, so change the two together.
 */
function StoreCard({ store, onOpen, children }: StoreCardProps) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  return (
    <Card
      title={inOwnDirection(store.storeName || store.storeId)}
      subtitle={`${copy.deliveredOrders}: ${formatCount(store.deliveredOrders, language)}`}
      action={
        <Badge
          size="md"
          label={isActive(store) ? copy.statusActive : copy.statusInactive}
          variant={isActive(store) ? 'success' : 'warning'}
        />
      }
      style={styles.card}
    >
      <SettlementFacts store={store} />
      <View style={buttonRow}>
        <Button
          kind="secondary"
          label={copy.details}
          spokenLabel={`${copy.details} · ${store.storeName}`}
          onPress={onOpen}
          style={inButtonRow(2)}
        />
        {children}
      </View>
    </Card>
  );
}

/**
 * A strong line is also a heading for screen readers, not just a different look.
 */
function Line({ strong = false, text }: { strong?: boolean; text: string }) {
  const { theme } = useTheme();
  const look = strong ? tenantPresentation.sectionTitle : tenantPresentation.body;
  return (
    <Text role={strong ? 'heading' : undefined} style={[look, styles.line, { color: theme.text }]}>
      {text}
    </Text>
  );
}

/**
 * flexShrink lets a long text wrap beside the button in the ledger row instead of pushing it out.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  line: { flexShrink: 1 },
  ledger: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
});
