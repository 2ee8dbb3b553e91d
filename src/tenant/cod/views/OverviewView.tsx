/*
 * Sums up the cash network on one screen: held amounts per currency, the number of open batches,
 * the number of overdue orders, and shortcuts. The counts are derived anew from the overview on
 * each render and nothing is stored here. Control goes back to the parent through three callbacks:
 * onView changes the view, filter narrows it, and open starts a new batch. The other shortcuts
 * leave for separate screens through openScreen.
 */
import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Text } from '@/ui/controls/Text';
import { CodButton, CodCard, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { formatCount } from '@/ui/locale/formatCount';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import type { NetworkProps } from '../codNetworkViews';
import { codScreenCopy } from '../codScreen.copy';
import { isOverdue } from '../custody';

/**
 * Milliseconds, the unit in which the interval is handed to useClock.
 */
const A_MINUTE = 60_000;
/**
 * Defined by exclusion: a status other than these two counts as open, so a newly added status
 * raises the figure until it is listed here.
 */
const isOpen = (status: string) => status !== 'CLOSED' && status !== 'CANCELLED';

/** How much cash is on its way, and what needs attention. */
export function OverviewView({ overview, canAct, open, onView, filter }: NetworkProps) {
  const { language, palette } = useCodUI();
  const statusColors = useStatusColors();
  const copy = codScreenCopy[language];
  const { heldByCurrency, batches, custodyOrders } = overview;
  // The age of an order is measured against serverNow and not the clock of the device, which may
  // be wrong.
  const now = useClock(serverNow, A_MINUTE);
  // Counts only orders that the overview contains. When isCustodyIncomplete is set, the error text
  // under the figure tells the reader that the list is not whole.
  const alerts = custodyOrders.filter((order) => isOverdue(order, overview, now));
  return (
    <>
      <CodCard title={copy.inCustody}>
        <CodText muted>{copy.inCustodyNote}</CodText>
        {heldByCurrency.length === 0 && <CodText muted>{copy.noCustody}</CodText>}
        <View style={codStyles.row}>
          {heldByCurrency.map((held) => (
            <CodMoney exact key={held.currency} label={currencyLabel(held.currency, language)} amount={held} />
          ))}
        </View>
      </CodCard>
      <View style={codStyles.row}>
        <View style={styles.half}>
          <CodCard title={copy.openHandovers}>
            <Figure count={batches.filter(({ status }) => isOpen(status)).length} color={palette.text} />
            <CodText muted>{copy.latestBatches}</CodText>
            {overview.areBatchesIncomplete && <CodText error>{copy.batchesIncomplete}</CodText>}
            <CodButton secondary label={copy.viewBatches} onPress={() => onView('batches')} />
          </CodCard>
        </View>
        <View style={styles.half}>
          <CodCard title={copy.ageAlerts}>
            <Figure count={alerts.length} color={statusColors.warning} />
            <CodText muted>{copy.ageAlertsNote}</CodText>
            {overview.isCustodyIncomplete && <CodText error>{copy.custodyIncomplete}</CodText>}
            <CodButton
              secondary
              label={copy.reviewCustody}
              onPress={() => {
                // With 3 alerts the custody view opens on those 3; with 0 the flag is set to
                // false, so the reader does not land on a list emptied by the filter. This also
                // clears a flag left from an earlier visit.
                filter({ alertsOnly: alerts.length > 0 });
                onView('custody');
              }}
            />
          </CodCard>
        </View>
      </View>
      <CodCard title={copy.operations}>
        <CodButton
          icon="add-circle-outline"
          label={copy.createRemittance}
          disabled={!canAct}
          onPress={() => open({ kind: 'batch' })}
        />
        <CodButton secondary label={copy.storeSettlements} onPress={() => openScreen('/(tenant)/settlements')} />
        <CodButton secondary label={copy.driverPayouts} onPress={() => openScreen('/(tenant)/driver-payouts')} />
        <CodButton secondary label={copy.receivingAccounts} onPress={() => openScreen('/(tenant)/payout-methods')} />
      </CodCard>
    </>
  );
}

/**
 * Takes the colour from the caller, so that the same large number can look neutral for batches and
 * like a warning for alerts.
 */
function Figure({ count, color }: { count: number; color: string }) {
  const { language } = useCodUI();
  return <Text style={[styles.figure, { color }]}>{formatCount(count, language)}</Text>;
}

/**
 * Both halves start from a width of 220 and grow or shrink at the same rate, which keeps the two
 * cards even.
 */
const styles = StyleSheet.create({
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 220 },
  figure: { ...font.bold, fontSize: 32, lineHeight: 46 },
});
