/*
 * Lets an operator load the eligible drivers of one order, choose one and assign him. The parent
 * owns the list, the loaded drivers and the choice, so presses go up as callbacks and come back as
 * new props. Those steps are offered only while the order is READY; in another status a notice
 * gives the reason instead. Beside the list, the panel reads the details of the order, and when
 * they are newer it asks the parent to read the list again.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ReactNode, type Ref, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { useJumpTo } from '@/ui/page/pressGuard';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { Fact } from '../kit/Fact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { orderReference } from '../orders/orderList';
import { driverIdOf, type TenantOrderRow } from '../orders/tenantOrders';
import { useTenantOrdersDetails } from '../orders/tenantOrders.queries';
import { useDriverNames } from '../partners/partners.queries';
import { type DispatchCandidate, isTenantDispatchVersion } from './dispatch';
import { aboutCandidate, tenantDispatchCopy, whyNoDriver } from './dispatch.copy';
import { type DriverChoice, destinationOf } from './dispatchOrders';

type DispatchPanelProps = {
  /**
   * The row as the list last read it, which can be older than the details that the panel reads
   * itself.
   */
  order: TenantOrderRow;
  /** Other orders of the same basket that wait for a driver. */
  beside: TenantOrderRow[];
  /** Undefined until the eligible drivers have been loaded. */
  choice: DriverChoice | undefined;
  /**
   * Can be pressed again after a first load, to bring the drivers up to date.
   */
  onLoadDrivers: () => unknown;
  onChooseDriver: (driverId: string) => void;
  /**
   * Gets the driver with the name as displayed, which nameOf may have changed from the loaded one.
   */
  onAssign: (driver: DispatchCandidate) => unknown;
  /** Reads the list of orders again, as this order has changed since. */
  onChanged: () => unknown;
};

/** The selected order, with its eligible drivers and the button that assigns one. */
export function DispatchPanel({ order, beside, choice, ...on }: DispatchPanelProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = tenantDispatchCopy[language];
  // The driver may still decline or let the order lapse, which would make it READY again.
  const isUnanswered = order.status === 'ASSIGNED' && !order.driverAcceptedAt;
  // The flag tells the query that the order is in a state that can end without a press on this
  // screen.
  const details = useTenantOrdersDetails(order.id, isUnanswered);
  // Strictly newer, so equal versions and details older than the list count as unchanged. False as
  // long as the details have not arrived.
  const isChanged = details.data !== undefined && details.data.updatedAt > order.updatedAt;
  // An effect event calls the latest onChanged without being a dependency. As a dependency, a
  // callback that the parent creates anew on each render would run the effect again each time.
  const readList = useEffectEvent(on.onChanged);
  // Depends on the flag alone, so one change asks for the list once. If that read fails, the order
  // keeps its old version, the flag stays true and nothing is asked again, which prevents an
  // endless loop of requests. A read that catches up turns the flag to false and makes the effect
  // ready for the next change.
  useEffect(() => {
    if (isChanged) readList();
  }, [isChanged]);
  // Points at the head of the card, which stays in place when the drivers go.
  const start = useRef<ViewInstance>(null);
  const jumpTo = useJumpTo();
  // Called from the cleanup of the effect below, so it runs when the drivers disappear and not
  // when they appear. If the whole panel is removed, React has already cleared the ref, and there
  // is no jump.
  const returnToOrder = useEffectEvent(() => start.current && jumpTo(start.current));
  // They go with an assignment, also by a colleague.
  const hasDrivers = choice !== undefined && order.status === 'READY';
  // The user stands below a list of drivers that may be long. Once it is gone, there may be nothing in its place.
  useEffect(() => (hasDrivers ? () => void returnToOrder() : undefined), [hasDrivers]);
  // An order whose version does not pass cannot be assigned: the button stays disabled and a hint
  // appears above it.
  const hasVersion = isTenantDispatchVersion(order.updatedAt);
  // Shared by the title and the basket notice, so that an order reads the same in both.
  const nameOfOrder = (one: TenantOrderRow) =>
    `${inOwnDirection(orderReference(one))} · ${one.merchantName ?? copy.notAvailable}`;
  const nameOf = useDriverNames();
  // The driver with whom the user has spoken may have a colleague of the same name.
  const drivers = choice?.drivers.map((driver) => ({ ...driver, name: nameOf(driver.id, driver.name) }));
  // Looked up again on each render among the drivers as loaded now. An id that is no longer there
  // gives undefined, which disables the button, so a driver who has left the list cannot be sent.
  const chosen = drivers?.find(({ id }) => id === choice?.chosenId);

  // The driver's tile tells three cases apart: a name, an id without a name (notAvailable), and
  // neither (noDriver). Below, a choice not loaded yet gives the hint selectDriver, while a loaded
  // but empty one gives noEligible. With one other order in the basket the notice ends in
  // takesBoth, with two or more in takesAll.
  return (
    <PanelCard ref={start} title={nameOfOrder(order)}>
      <View style={styles.tiles}>
        <Fact label={copy.destination} value={destinationOf(order, language) || copy.notAvailable} />
        <Fact label={copy.customer} value={details.data?.customer.name ?? copy.notAvailable} />
        <Fact label={copy.amount} value={formatMoney(order.total, language)} />
        <Fact
          label={copy.currentDriver}
          value={order.driverName ?? (driverIdOf(order) ? copy.notAvailable : copy.noDriver)}
        />
      </View>
      {order.status !== 'READY' ? (
        <NoDriverNow order={order} />
      ) : (
        <>
          <View style={styles.section}>
            <Text style={[styles.heading, { color: theme.text }]}>{copy.eligibleDrivers}</Text>
            <Button kind="secondary" label={copy.loadDrivers} onPress={on.onLoadDrivers} />
          </View>
          {drivers?.map((driver) => (
            <Candidate
              key={driver.id}
              driver={driver}
              isChosen={driver === chosen}
              onChoose={() => on.onChooseDriver(driver.id)}
            />
          ))}
          {!drivers?.length && <Hint text={choice ? copy.noEligible : copy.selectDriver} />}
          {beside.length > 0 && (
            <Notice
              text={[
                copy.sameBasket,
                ...beside.map(nameOfOrder),
                `${copy.eachItsDriver} ${beside.length > 1 ? copy.takesAll : copy.takesBoth}`,
              ].join('\n')}
            />
          )}
          {!hasVersion && <Hint text={copy.refreshOrder} />}
          {/* Enabled whatever the list does: the server refuses to assign an order that is no longer as shown. */}
          <Button label={copy.assign} disabled={!chosen || !hasVersion} onPress={() => chosen && on.onAssign(chosen)} />
        </>
      )}
    </PanelCard>
  );
}

/** Takes the place of the panel when a link leads to an order that no driver can be assigned to now. */
export function NotReadyPanel({ order }: { order: TenantOrderRow | undefined }) {
  // The order may be undefined, and then the card has no heading and the notice falls back to its
  // general sentence.
  return (
    <PanelCard title={order && inOwnDirection(orderReference(order))}>
      <NoDriverNow order={order} />
    </PanelCard>
  );
}

/**
 * The ref sits on the view around the heading and not on the card, so a jump leads to the text
 * that names the order.
 */
function PanelCard({ ref, title, children }: { ref?: Ref<ViewInstance>; title?: string; children: ReactNode }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Card>
      <View ref={ref}>
        <Text style={[styles.small, { color: theme.textSecondary }]}>{tenantDispatchCopy[language].selectOrder}</Text>
        {title && (
          <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
            {title}
          </Text>
        )}
      </View>
      {children}
    </Card>
  );
}

function NoDriverNow({ order }: { order: TenantOrderRow | undefined }) {
  const { language } = useI18n();
  // Without an order, && yields undefined and ?? takes the general sentence. The same happens when
  // whyNoDriver returns null or undefined.
  return <Notice text={(order && whyNoDriver(order, language)) ?? tenantDispatchCopy[language].readyOnly} />;
}

/**
 * The text may span several lines: the basket notice arrives as one string joined by line breaks.
 */
function Notice({ text }: { text: string }) {
  const { theme } = useTheme();
  return (
    <View style={[tenantPresentation.inset, styles.notice, { backgroundColor: theme.surfaceSecondary }]}>
      <Ionicons name="information-circle-outline" size={22} color={theme.tint} />
      <Text style={[tenantPresentation.body, styles.rest, { color: theme.text }]}>{text}</Text>
    </View>
  );
}

function Hint({ text }: { text: string }) {
  const { theme } = useTheme();
  return <Text style={[tenantPresentation.body, styles.hint, { color: theme.textSecondary }]}>{text}</Text>;
}

type CandidateProps = { driver: DispatchCandidate; isChosen: boolean; onChoose: () => void };

/**
 * A press only reports the choice. The radio changes when the parent passes down the new id, so at
 * most the one matching driver is marked.
 */
function Candidate({ driver, isChosen, onChoose }: CandidateProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = tenantDispatchCopy[language];
  // Both cases set a border color, because the border is one unit wide either way. Choosing a
  // driver therefore does not shift the layout.
  const colors = isChosen
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}18` }
    : { borderColor: theme.cardBorder, backgroundColor: theme.card };
  return (
    <ActionPressable
      role="radio"
      label={driver.name}
      checked={isChosen}
      onPress={onChoose}
      style={[tenantPresentation.inset, styles.candidate, colors]}
    >
      <View style={[styles.person, { backgroundColor: `${theme.tint}18` }]}>
        <Ionicons name="person" size={18} color={theme.tint} />
      </View>
      <View style={styles.rest}>
        <DottedText style={[styles.value, { color: theme.text }]}>{driver.name}</DottedText>
        <View style={styles.about}>
          <Text style={[styles.small, { color: theme.textSecondary }]}>{aboutCandidate(driver, language)}</Text>
          <Badge label={copy.active} variant="success" />
        </View>
      </View>
      <Ionicons
        name={isChosen ? 'radio-button-on' : 'radio-button-off'}
        size={22}
        color={isChosen ? theme.tint : theme.textTertiary}
      />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  heading: { ...font.semibold, flexShrink: 1, fontSize: 14, lineHeight: 23 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  value: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  notice: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
  section: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  hint: { textAlign: 'center' },
  candidate: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 10, borderWidth: 1 },
  about: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10 },
  person: { width: 38, height: 38, alignItems: 'center', justifyContent: 'center', borderRadius: 13 },
});
