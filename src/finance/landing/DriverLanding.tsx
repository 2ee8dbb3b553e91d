/*
 * Builds the driver's landing page from two sources: the driver's own finance record, which gives
 * the deliveries and the currency, and the financial account, which gives the balance and payouts.
 * The first is handed to useLanding, and the landing that comes back is passed on to the page
 * frame and to the parts that show the account. Figures that are not known yet appear as a dash or
 * a text, so the layout stands before the data has arrived. The row for a missing delivery is
 * exported and needs only its text.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { localeChevron } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { financeRecordStatus, nextScheduledFinancialPayout } from '../financeLabels';
import { financePresentationCopy } from '../financePresentation.copy';
import { displayFinancialReference } from '../financialReference';
import { ManualSettlementHub } from '../manualSettlements/ManualSettlementHub';
import { latestDeliveries } from '../statements/latestDeliveries';
import { useDriverFinance } from '../statements/roleFinance.queries';
import { type Landing, LandingPage, useLanding } from './LandingPage';
import { LandingRows, PrimaryDestination } from './LandingParts';
import { landingCopy } from './landing.copy';

/** The driver's financial account: earnings, the next payout and the latest deliveries. */
export function DriverLanding() {
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  const shared = financePresentationCopy[language];
  const finance = useDriverFinance();
  // The currency is undefined until the driver's record has been read. Everything below uses the
  // currency that the landing returns, so that balance, hints and next payout agree with each
  // other.
  const landing = useLanding(finance, finance.data?.currency);
  const { balance, account, currency } = landing;
  // Earnings default to an empty list, because the rows below are made from them at every render.
  // The number of deliveries gets no default, as zero would be a statement about the driver.
  const { totalDeliveries, earnings = [] } = finance.data ?? {};
  // Compared with undefined rather than tested for truth: a driver with 0 deliveries sees the
  // count, and only an unknown count becomes a dash.
  const deliveries = totalDeliveries === undefined ? '-' : formatCount(totalDeliveries, language);

  // Pending and available amounts keep their tiles even when unknown, but the transfer tile
  // appears only for an amount other than 0n. A row takes the order number, or the order id if
  // that is missing or empty, and shortens it with the DLV prefix, so a readable number stays as
  // it is. At most three deliveries are asked for, and the link above them leads to the
  // statements. The destination at the end waits for the account.
  return (
    <LandingPage
      role="driver"
      landing={landing}
      part={copy.deliveryEarnings}
      below={<ManualSettlementHub recipient sourceKind="DRIVER" />}
    >
      <V2Hero
        icon="bicycle-outline"
        eyebrow={copy.currentNet}
        amount={formatMoney(balance?.netFinancialPosition, language)}
        subtitle={`${deliveries} ${shared.deliveryEarningRecords}`}
      >
        <View style={styles.track} />
        <Text style={styles.settled}>{`${copy.settledProgress}: ${shared.unavailable}`}</Text>
      </V2Hero>
      <NextPayout landing={landing} />
      <MetricTiles>
        <MetricTile
          color={palette.amber}
          label={copy.pending}
          value={formatMoney(balance?.pending, language)}
          hint={currencyLabel(currency, language)}
        />
        <MetricTile
          color={palette.blue}
          label={shared.ready}
          value={formatMoney(balance?.available, language)}
          hint={copy.eligible}
        />
        {balance?.inTransfer && balance.inTransfer.minor !== 0n && (
          <MetricTile
            color={palette.green}
            label={shared.inTransfer}
            value={formatMoney(balance.inTransfer, language)}
            hint={currencyLabel(currency, language)}
          />
        )}
      </MetricTiles>
      <LandingRows
        title={copy.recentDeliveries}
        landing={landing}
        onViewAll={() => openScreen('/(driver)/statements')}
        rows={latestDeliveries(earnings, 3).map((earning) => ({
          id: earning.id,
          icon: 'bicycle-outline',
          title: displayFinancialReference(earning.orderNumber || earning.orderId, 'DLV'),
          about: [
            earning.tenantName ?? copy.tenant,
            formatDate(earning.deliveredAt, 'dayAndTime', language) || '-',
          ].join(' · '),
          amount: formatMoney(earning.amount, language),
          status: financeRecordStatus(earning.status, language),
        }))}
      />
      <MissingEarning body={copy.missingBody} />
      <V2Button
        icon="wallet-outline"
        label={copy.fullDetails}
        onPress={() => openScreen('/(driver)/earnings?view=all')}
      />
      {account && <PrimaryDestination role="driver" landing={landing} />}
    </LandingPage>
  );
}

/**
 * Shows the amount and time of the next scheduled payout. It takes the landing from its parent
 * instead of reading the account again. If the account is not there yet, or holds no matching
 * payout, the section stays with a text in place of the time and without the pill.
 */
function NextPayout({ landing: { account, currency } }: { landing: Landing }) {
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  const shared = financePresentationCopy[language];
  // Only payouts with a readable time qualify, so one that is found can be dated. For example, of
  // two scheduled driver payouts in the currency, on 1 May and 8 May, this gives the one on 1 May.
  const payout = nextScheduledFinancialPayout(account?.payouts ?? [], currency, 'DRIVER');
  // Shared by the caption and the time. The colour comes from the palette at render, so it cannot
  // be part of the static styles.
  const quiet = [styles.quiet, { color: palette.muted }];
  return (
    <V2Section>
      <View style={styles.line}>
        <View style={styles.texts}>
          <Text style={quiet}>{copy.nextPayout}</Text>
          <Text fits style={[styles.amount, { color: palette.text }]}>
            {formatMoney(payout?.amount, language)}
          </Text>
          <Text style={quiet}>{formatDate(payout?.scheduledAt, 'dayAndTime', language) || shared.unavailable}</Text>
        </View>
        {payout && (
          <Text style={[styles.pill, { color: palette.blueText, backgroundColor: palette.soft }]}>
            {shared.scheduled}
          </Text>
        )}
      </View>
    </V2Section>
  );
}

/** Leads to support, for a delivery that is missing from the earnings. */
export function MissingEarning({ body }: { body: string }) {
  // The whole row is one button, and its label joins both visible texts. The chevron depends on
  // the language, since Arabic runs from right to left.
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  return (
    <ActionPressable
      label={`${copy.missing} ${body}`}
      onPress={() => openScreen('/(driver)/driver-support')}
      style={[styles.help, { backgroundColor: palette.card, borderColor: palette.border }]}
    >
      <Ionicons name="help-circle-outline" size={26} color={palette.blue} />
      <View style={styles.texts}>
        <Text style={[styles.strong, { color: palette.text }]}>{copy.missing}</Text>
        <Text style={[styles.quiet, { color: palette.muted }]}>{body}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={20} color={palette.muted} />
    </ActionPressable>
  );
}

/**
 * Colours that follow the palette are added where the styles are used; the fixed ones here belong
 * to the content of the hero. The "texts" style takes the remaining width, which keeps the pill or
 * chevron at the end of its line. The pill hides its overflow so that its background follows the
 * rounded corners. The help row has a minimum height, not a fixed one, so longer text can make it
 * grow.
 */
const styles = StyleSheet.create({
  track: { height: 5, marginTop: 4, borderRadius: 3, backgroundColor: 'rgba(255,255,255,0.16)' },
  settled: { ...font.regular, color: '#B8D0EE', fontSize: 12, lineHeight: 20 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  amount: { ...font.bold, fontSize: 22, lineHeight: 34 },
  strong: { ...font.bold, fontSize: 15, lineHeight: 24 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 22 },
  pill: {
    ...font.bold,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 16,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 22,
  },
  help: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 20,
  },
});
