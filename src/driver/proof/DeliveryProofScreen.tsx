/*
 * Lets a driver give one proof for an order, either a photo or a signature, and send it. Both ways
 * end in the same `record` function of `useDeliveryProof`, which hands the result back as
 * `pending` until there is a `stored` one. The picture taken from these two decides what the page
 * shows: the two method tiles without a picture, a preview with one. Sending also needs the order
 * to be at the hand-over step, so a proof can be prepared and previewed before the send button
 * appears.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import { useOrderHelp } from '@/tickets/orderHelp';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { ProofImage } from '@/ui/proof/ProofImage';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { driverPortalLabel } from '../driver.copy';
import { driverText } from '../kit/driverText';
import { orderFailure } from '../kit/ReadFailure';
import { CashDue } from '../missions/CashDue';
import { driverStepOf } from '../missions/driverStep';
import { GoneNotice, isGone } from '../missions/GoneNotice';
import { missionCardCopy } from '../missions/missionCard.copy';
import { partOfMission } from '../missions/missionModel';
import { deliveryProofCopy } from './deliveryProof.copy';
import { SignaturePad } from './SignaturePad';
import { noSignature } from './signature';
import { useCamera } from './useCamera';
import { useDeliveryProof } from './useDeliveryProof';

/** Records a photo or the customer's signature as proof, and marks the order as delivered. */
export function DeliveryProofScreen() {
  const { language } = useI18n();
  const copy = deliveryProofCopy[language];
  // A route without an order id gives an empty string, so the hooks below still get text to work
  // with. The order card is left out in that case.
  const { orderId = '' } = useLocalSearchParams<{ orderId?: string }>();

  const { mission, pending, record, stored, confirmSubmit, busy } = useDeliveryProof(orderId);
  // The camera hook also looks for a photo left from before a restart and passes it to `record`,
  // so a preview can appear without a tap on a tile.
  const takePhoto = useCamera(orderId, record);
  // The help request carries the last eight characters of the id: `order-12345678` becomes
  // `12345678`. A shorter id is passed whole.
  const help = useOrderHelp(orderId.slice(-8), driverPortalLabel(language, 'nobodyOpens'));
  const signals = useStatusColors();
  const [isSigning, setIsSigning] = useState(false);
  // Confirming does not clear the strokes. If the driver then cancels the preview and opens the
  // pad again, the earlier signature is still there to extend or clear.
  const [signature, setSignature] = useState(noSignature);

  // A stored proof wins over the one held on the phone. With neither, this is undefined and the
  // tiles are shown.
  const picture = stored ?? pending?.uri;
  const status = mission.data?.status;
  // Until the mission has been read there is no status, so this is false and both the send button
  // and the help button stay hidden.
  const isAtDoor = status !== undefined && driverStepOf({ status, accepted: true }) === 'handOver';

  function takeSignature(uri: string) {
    // The upload takes the file name as the intent of its command. The time in milliseconds gives
    // a signature drawn again later a name of its own, such as
    // `customer-signature-1700000000000.png`.
    const fileName = `customer-signature-${Date.now()}.png`;
    // The kind must be `signature`, because the upload uses it to choose which address of the
    // order shows that the proof has arrived.
    record({ kind: 'signature', uri, fileName, fileType: 'image/png' });
    setIsSigning(false);
  }

  // This early return has to stay below all the hooks, since React needs them to run in the same
  // order on each render.
  if (isGone(mission, status)) {
    return (
      <Page title={copy.proof} icon="shield-checkmark-outline">
        <GoneNotice mission={mission} status={status} />
      </Page>
    );
  }

  // The pad is visible only while there is no picture, so a photo that turns up while the customer
  // is signing closes it in favour of the preview.
  return (
    <Page
      title={copy.proof}
      subtitle={copy.choose}
      icon="shield-checkmark-outline"
      footer={
        picture &&
        isAtDoor && <Button icon="cloud-upload-outline" label={copy.send} onPress={confirmSubmit} busy={busy} />
      }
    >
      {orderId !== '' && (
        <ReadView read={mission} failure={orderFailure(mission, language)}>
          {(order) => <OrderCard order={order} />}
        </ReadView>
      )}
      {picture ? (
        <ProofCard picture={picture} isStored={stored !== undefined} onCancel={() => record(undefined)} />
      ) : (
        <View style={styles.methods}>
          <MethodTile icon="camera" label={driverPortalLabel(language, 'takePhoto')} onPress={takePhoto} />
          <MethodTile icon="create" label={copy.signature} onPress={() => setIsSigning(true)} />
        </View>
      )}
      {isAtDoor && <Button {...help} />}
      <SignaturePad
        visible={isSigning && !picture}
        signature={signature}
        onDraw={setSignature}
        onCancel={() => setIsSigning(false)}
        onConfirm={takeSignature}
      />
      {status === 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION' && (
        <Text accessibilityLiveRegion="polite" style={[styles.waiting, { color: signals.warning }]}>
          {driverPortalLabel(language, 'deliveredPending')}
        </Text>
      )}
    </Page>
  );
}

/**
 * Shows what the driver compares at the door: shop, address, cash due and total. An empty shop
 * name falls back to the pickup label, as `||` treats empty text like a missing one.
 */
function OrderCard({ order }: { order: Order }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  const quiet = [driverText.body, { color: theme.textSecondary }];
  return (
    <Card style={styles.order}>
      <Text role="heading" style={[driverText.title, { color: theme.text }]}>
        {order.merchantName || driverPortalLabel(language, 'pickup')}
      </Text>
      <Text style={quiet}>{localizedOrderAddress(order, language)}</Text>
      <CashDue order={partOfMission(order, order.id)} />
      <Text style={quiet}>{`${copy.orderTotal}: ${formatMoney(order.total, language)}`}</Text>
    </Card>
  );
}

type ProofCardProps = { picture: string; isStored: boolean; onCancel: () => void };

/**
 * The picture's address is also its key, so a change from the local file to the stored address
 * mounts a fresh image instead of carrying over the state of the old one. Cancelling is offered
 * only before the proof is stored.
 */
function ProofCard({ picture, isStored, onCancel }: ProofCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = deliveryProofCopy[language];
  return (
    <Card>
      <View style={styles.picture}>
        <ProofImage key={picture} uri={picture} label={copy.proof} />
      </View>
      <View style={styles.line}>
        <Ionicons name={isStored ? 'checkmark-circle' : 'eye'} size={24} color={baseColors.success} />
        <Text accessibilityLiveRegion="polite" style={[driverText.body, styles.rest, { color: theme.text }]}>
          {isStored ? copy.stored : copy.ready}
        </Text>
      </View>
      {!isStored && <Button kind="secondary" label={copy.cancel} onPress={onCancel} />}
    </Card>
  );
}

/**
 * The result of `onPress` is `unknown` because one tile starts the camera and returns a promise,
 * while the other just sets state.
 */
type MethodTileProps = { icon: IconName; label: string; onPress: () => unknown };

function MethodTile({ icon, label, onPress }: MethodTileProps) {
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      style={[styles.method, { backgroundColor: theme.card, borderColor: theme.border }]}
    >
      <Ionicons name={icon} size={40} color={baseColors.info} />
      <Text style={[styles.methodLabel, { color: theme.text }]}>{label}</Text>
    </ActionPressable>
  );
}

/**
 * The tiles start at 130 wide with a gap of 12, so they stand side by side from 272 upwards and
 * wrap below that. Growing then fills the row. `rest` gives the text beside the icon the remaining
 * width, so that long text wraps inside the card.
 */
const styles = StyleSheet.create({
  order: { gap: 10 },
  picture: { overflow: 'hidden', borderRadius: 18 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
  methods: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  method: {
    flexGrow: 1,
    flexBasis: 130,
    minHeight: 110,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 14,
    borderWidth: 1.5,
    borderRadius: 24,
  },
  methodLabel: { ...font.bold, fontSize: 18, lineHeight: 29, textAlign: 'center' },
  waiting: { ...font.bold, fontSize: 18, lineHeight: 29, textAlign: 'center' },
});
