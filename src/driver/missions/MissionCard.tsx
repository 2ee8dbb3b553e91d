/*
 * Shows a mission as one of three cards: a notice that it was declined, the driver's own mission,
 * or an offer to answer. The `declined` flag decides first, then `missionState` tells an accepted
 * mission from an offered one. An offer gets its state and its commands from one `useMissionOffer`
 * call, which the card shares with the `OfferSheet` it renders, so both show the same choice and
 * the same progress of an answer. An own mission has a single button, which opens the order picked
 * by `orderToOpen`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeArrow } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { finalButtonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { localizeDriverMissionStatus } from '../driverLabels';
import { MissionSummary } from './MissionSummary';
import { missionCardCopy } from './missionCard.copy';
import { isHandedOver, missionState, missionStatus, orderToOpen } from './missionModel';
import { OfferSheet } from './OfferSheet';
import { openMission, useMissionOffer } from './useMissionOffer';

type DriverMissionCardProps = {
  order: Order;
  /** The driver has declined the mission. */
  declined?: boolean;
};

/** Card of a mission in the driver's lists: offered, accepted or declined. */
export function DriverMissionCard({ order, declined = false }: DriverMissionCardProps) {
  // The flag wins over the state of the order, which is not even read then. The declined card
  // therefore shows no customer, address or buttons, whatever the order says.
  if (declined) return <DeclinedCard />;
  // The two cards are different component types, so React unmounts `Offer` as soon as the order
  // counts as accepted. An open sheet goes with it, as it is rendered inside that card.
  return missionState(order).accepted ? <OwnMission order={order} /> : <Offer order={order} />;
}

function Offer({ order }: { order: Order }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  // Call this once per card and pass the result on. A second call inside the sheet would have its
  // own open flag and choice, so "View details" here would not open the sheet there.
  const offer = useMissionOffer(order);
  const { isBusy, canAccept, canDecline, isAccepting, isDeclining } = offer;

  // The same mission may be offered again with other terms, and the buttons of the sheet may appear where "Accept
  // Order" has just been pressed.
  const answers = (
    <View style={finalButtonRow}>
      <Button
        kind="danger"
        label={isDeclining ? copy.declining : copy.decline}
        onPress={offer.decline}
        disabled={!canDecline}
        busy={isDeclining}
        agreesTo={offer.version}
        style={[inButtonRow(2), styles.answer]}
      />
      <Button
        label={isAccepting ? copy.accepting : copy.accept}
        onPress={offer.accept}
        disabled={!canAccept}
        busy={isAccepting}
        endIcon={localeArrow(language)}
        agreesTo={offer.version}
        style={[inButtonRow(2), styles.answer]}
      />
    </View>
  );

  // This is `false` unless `isBusy` is set, and React renders nothing for `false`, so it can stand
  // in the tree without a condition. It appears both on the card and in the footer of the sheet,
  // because the open sheet covers the card.
  const notice = isBusy && <Text style={[styles.notice, { color: theme.text }]}>{copy.busy}</Text>;

  return (
    <Card>
      <MissionSummary order={order} status={copy.newOffer} />
      {notice}
      <Button
        kind="secondary"
        label={copy.viewDetails}
        onPress={() => offer.setIsOpen(true)}
        style={styles.aboveAnswers}
      />
      {answers}
      <OfferSheet
        order={order}
        offer={offer}
        footer={
          <View style={styles.footer}>
            {notice}
            {answers}
          </View>
        }
      />
    </Card>
  );
}

function OwnMission({ order }: { order: Order }) {
  const { language } = useI18n();
  const copy = missionCardCopy[language];
  // A mission that was handed over stays readable: the button still opens it, but as a secondary
  // "view details" instead of the primary "continue". The status changes as well, from the fixed
  // text for work in progress to the label of the actual mission status.
  const isOver = isHandedOver(order);
  return (
    <Card>
      <MissionSummary
        order={order}
        status={isOver ? localizeDriverMissionStatus(missionStatus(order), language) : copy.inProgress}
      />
      <Button
        kind={isOver ? 'secondary' : 'primary'}
        label={isOver ? copy.viewDetails : copy.continue}
        onPress={() => openMission(orderToOpen(order))}
        endIcon={localeArrow(language)}
      />
    </Card>
  );
}

function DeclinedCard() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  return (
    <Card>
      <View style={styles.declined}>
        <Ionicons name="close-circle-outline" size={30} color={baseColors.error} />
        <Text style={[styles.title, { color: theme.text }]}>{copy.declined}</Text>
      </View>
      <Text style={[styles.body, { color: theme.textSecondary }]}>{copy.declinedBody}</Text>
    </Card>
  );
}

/**
 * These styles are created once, when the module loads. Colors that depend on the theme are
 * therefore added where each text is rendered.
 */
const styles = StyleSheet.create({
  notice: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  footer: { gap: 10 },
  // Both fit into one row of a small phone.
  answer: { minWidth: '25%', paddingHorizontal: 8 },
  // With the gap of the card, as much room as between the answers.
  aboveAnswers: { marginBottom: 10 },
  declined: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { ...font.bold, flexShrink: 1, fontSize: 18, lineHeight: 28 },
  body: { ...font.regular, fontSize: 16, lineHeight: 26 },
});
