/*
 * Tells the customer how an order ended without a delivery: the status as heading, one sentence of
 * explanation and, where there is one, a note on the payment. Three buttons follow only when the
 * store let its time to accept run out. Two of them navigate away, and the third hands the whole
 * order to the reorder hook. The card itself loads nothing and does not check that the order has
 * ended.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { isMerchantAcceptanceTimedOut } from '@/business/orders/orderStatus';
import { customerCheckoutLabel, describeCustomerOrderStatus } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useCustomerReorder } from '../reorder';
import type { TrackedOrder } from './trackedOrder';
import { screenCopy } from './tracking.copy';
import { timeoutPaymentNote } from './trackingSteps';

/** Says why the order will not arrive, and what the customer can do instead. */
export function OutcomeCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  // pending puts only the reorder button into its loading state; the two navigation buttons stay
  // usable meanwhile.
  const { reorder, pending } = useCustomerReorder();
  // This one flag picks both the sentence and the buttons, so an order that ended in another way
  // gets the general text and no buttons.
  const timedOut = isMerchantAcceptanceTimedOut(order);
  const note = timeoutPaymentNote(order, language);

  return (
    <V2Section title={describeCustomerOrderStatus(order.status, language)} style={styles.card}>
      <Text style={[styles.text, { color: palette.text }]}>
        {timedOut ? customerCheckoutLabel(language, 'storeConfirmationExpired') : screenCopy[language].notDelivered}
      </Text>
      {note !== '' && <Text style={[styles.text, { color: palette.muted }]}>{note}</Text>}
      {timedOut && (
        <View style={styles.buttons}>
          <V2Button
            kind="secondary"
            icon="storefront-outline"
            label={customerCheckoutLabel(language, 'returnMarketplace')}
            onPress={() => router.replace('/(customer)')}
            style={styles.button}
          />
          <V2Button
            kind="secondary"
            icon="search-outline"
            label={customerCheckoutLabel(language, 'chooseAnotherStore')}
            onPress={() =>
              openScreen({ pathname: '/(customer)/stores/[collection]', params: { collection: 'available' } })
            }
            style={styles.button}
          />
          <V2Button
            icon="refresh"
            label={customerCheckoutLabel(language, 'reorder')}
            loading={pending}
            onPress={() => reorder(order)}
            style={styles.button}
          />
        </View>
      )}
    </V2Section>
  );
}

/**
 * The buttons share a row while each keeps 150 points: three need 3 × 150 + 2 × 10 = 470, two need
 * 310. In a narrower card they wrap, and flexGrow fills the row.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1, minWidth: 150 },
});
