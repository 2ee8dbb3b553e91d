/*
 * Combines the order, its details and its tracking answer into a map with up to three pins: store,
 * delivery address and driver. The live position is polled only while the delivery is live and the
 * customer is looking at the screen. What comes back decides the sentence above the map, the pins
 * and the region, and a small camera hook moves the map along until the customer drags it. Where
 * no map is configured, a placeholder with the same sentence takes its place.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { UseQueryResult } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  type CustomerLiveLocation,
  customerMapPresentation,
  isLiveTrackingStatus,
} from '@/business/orders/liveLocation';
import type { CustomerOrderTracking } from '@/business/orders/orderTracking';
import { build } from '@/platform/build';
import type { MapHandle, MapPin, MapPoint, MapRegion } from '@/platform/MapView';
import { useIsForeground } from '@/platform/useIsForeground';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { LiveMap } from '@/ui/map/LiveMap';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useCustomerLiveLocation } from './liveLocation.queries';
import type { TrackedOrder } from './trackedOrder';
import { liveMapCopy } from './tracking.copy';

type TrackingMapCardProps = {
  order: TrackedOrder;
  details: UseQueryResult<CustomerOrder>;
  tracking: UseQueryResult<CustomerOrderTracking>;
};

/**
 * Window width from which the map gets taller: at 759 it is 250 high, at 760 it is 320.
 */
const WIDE = 760;
const DESTINATION_COLOR = '#1659DA';

/** Map with the delivery address, and with the driver's position during the delivery. */
export function TrackingMapCard({ order, details, tracking }: TrackingMapCardProps) {
  const { language, palette } = useV2Look();
  const copy = liveMapCopy[language];
  const { width } = useWindowDimensions();
  const isFocused = useIsFocused();
  const isForeground = useIsForeground();

  // The order and its details may disagree for a while. Both must have a live status, so as soon
  // as one of them says the delivery is over, polling stops and the store pin goes.
  const isLive = isLiveTrackingStatus(order.status) && isLiveTrackingStatus(details.data?.status);
  // Leaving the screen or the app stops the requests. The hook then returns no position, so the
  // driver's pin disappears until asking is allowed again, and the refresh button is disabled.
  const canAsk = isFocused && isForeground && isLive;
  // The time of assignment serves as the assignment's id, so even the same driver, when assigned
  // anew, starts with a fresh query.
  const { live, isError, isFetching, refetch } = useCustomerLiveLocation(
    { orderId: order.id, driverId: expectedDriver(details, tracking), assignmentId: details.data?.assignedAt },
    canAsk,
  );

  const route = tracking.data?.route;
  const points = customerMapPresentation(order.status, route?.dropoff, live?.location);
  // The store is pinned only during a live delivery whose route has both a phase and a pickup
  // point; afterwards the address matters alone.
  const store = isLive && route?.phase && route.pickup ? asPoint(route.pickup) : undefined;
  const region = regionAround(points.center);
  const { map, follow, letGo } = useCamera(region);

  // Without an answer the order decides: a live one is waiting for a position, any other has
  // ended.
  const state = live?.trackingState ?? (isLive ? 'WAITING_FOR_LOCATION' : 'ENDED');
  // A failed read is told first, even if the last position is still on the map. The missing map
  // comes next, and only then the state of the delivery.
  const sentence = isError
    ? copy.error
    : build.liveTrackingMapConfigured
      ? copy[sentenceOf(state, points)]
      : copy.unavailable;
  const stateColor = state === 'ACTIVE' ? palette.blue : state === 'STALE' ? palette.amber : palette.muted;

  const pins: MapPin[] = [];
  if (store) pins.push({ id: 'store', at: store, title: order.merchantName ?? order.storeId, color: palette.amber });
  if (points.customer) {
    pins.push({ id: 'door', at: points.customer, title: copy.destination, color: DESTINATION_COLOR });
  }
  // The driver and the position may be missing independently, and a pin needs both. Its id
  // contains the driver's id, so a new driver gets a pin of their own. An empty name falls back to
  // the general word, which ?? would not do.
  if (live?.driver && live.location) {
    pins.push({
      id: `driver ${live.driver.id}`,
      at: live.location,
      title: live.driver.name || copy.driver,
      description: sentence,
      color: commerceBrand.success,
      icon: 'bicycle',
    });
  }

  return (
    <V2Section style={styles.card}>
      <View style={styles.head}>
        <View style={[styles.texts, isLive && styles.liveTexts]}>
          <Text role="heading" style={[styles.title, { color: palette.text }]}>
            {isLive ? copy.title : copy.destination}
          </Text>
          <Text accessibilityLiveRegion="polite" style={[styles.sentence, { color: stateColor }]}>
            {sentence}
          </Text>
          {live?.location && (
            <Text style={[styles.small, { color: palette.muted }]}>
              {`${copy.lastUpdate}: ${inOwnDirection(formatDate(live.location.recordedAt, 'toTheSecond', language))}`}
            </Text>
          )}
        </View>
        <RoundButton label={copy.recenter} icon="locate" onPress={follow} />
        <RoundButton label={copy.refresh} icon="refresh" loading={isFetching} disabled={!canAsk} onPress={refetch} />
      </View>
      {build.liveTrackingMapConfigured ? (
        <LiveMap
          ref={map}
          label={copy.title}
          height={width >= WIDE ? 320 : 250}
          region={region}
          pins={pins}
          onMovedByHand={letGo}
        />
      ) : (
        <View style={[styles.noMap, { backgroundColor: palette.soft, borderColor: palette.border }]}>
          <Ionicons name="map-outline" size={32} color={palette.blue} />
          <Text style={[styles.notice, { color: palette.muted }]}>{sentence}</Text>
        </View>
      )}
      <View style={styles.foot}>
        <Ionicons name="shield-checkmark-outline" size={15} color={palette.muted} />
        <Text style={[styles.small, { color: palette.muted }]}>{copy.foreground}</Text>
      </View>
    </V2Section>
  );
}

/** Keeps the map on the region until the customer moves it by hand. */
function useCamera(region: MapRegion) {
  const map = useRef<MapHandle>(null);
  const [follows, setFollows] = useState(true);
  const { latitude, longitude, latitudeDelta, longitudeDelta } = region;

  // Depends on the four numbers and not on region, because regionAround builds a new object at
  // each render. With the object as dependency, every render would start the 450 ms movement
  // again.
  useEffect(() => {
    if (follows) map.current?.moveTo({ latitude, longitude, latitudeDelta, longitudeDelta }, 450);
  }, [follows, latitude, longitude, latitudeDelta, longitudeDelta]);

  return {
    map,
    // From here on new positions still move the pins, but no longer the camera, until follow is
    // called.
    letGo: () => setFollows(false),
    // Moves the map itself, because setFollows(true) changes nothing when the map is already
    // following, and then the effect would not run. Without a mounted map the call does nothing.
    follow: () => {
      setFollows(true);
      map.current?.moveTo(region, 300);
    },
  };
}

/**
 * Returns a key of liveMapCopy. The first three states speak of the driver; what remains is an
 * ended or not yet live delivery, where the address counts. A missing address wins over delivered:
 * with no customer point the result is 'noDestination' in either case.
 */
function sentenceOf(
  state: CustomerLiveLocation['trackingState'],
  { customer, delivered }: ReturnType<typeof customerMapPresentation>,
) {
  if (state === 'ACTIVE') return 'active';
  if (state === 'STALE') return 'stale';
  if (state === 'WAITING_FOR_LOCATION') return 'waiting';
  if (!customer) return 'noDestination';
  return delivered ? 'delivered' : 'destination';
}

type RoundButtonProps = {
  label: string;
  icon: IconName;
  loading?: boolean;
  disabled?: boolean;
  /**
   * May return anything, as refetch gives a promise and follow gives nothing. The button calls it
   * without arguments, so the press event never reaches refetch as its options.
   */
  onPress: () => unknown;
};

function RoundButton({ label, icon, loading, disabled, onPress }: RoundButtonProps) {
  const { palette } = useV2Look();
  return (
    <ActionPressable
      label={label}
      onPress={() => void onPress()}
      disabled={disabled}
      style={[styles.button, { borderColor: palette.border }]}
      blockedStyle={styles.blocked}
    >
      {loading ? (
        <ActivityIndicator size="small" color={palette.blue} />
      ) : (
        <Ionicons name={icon} size={20} color={palette.text} />
      )}
    </ActionPressable>
  );
}

/**
 * Id of the driver whose position may be shown: the one whom the newer of the two answers names, or else the other, as
 * one of them may leave the driver out. Null if none may be shown.
 */
function expectedDriver(
  details: TrackingMapCardProps['details'],
  tracking: TrackingMapCardProps['tracking'],
): string | null {
  // The tracking answer goes first, also when both are equally old. If tracking arrived at 1000
  // and details at 2000, the list is reversed and details.driverId is tried first. A query without
  // data has the time 0 and so counts as older.
  const ids = [tracking.data?.driver?.id, details.data?.driverId];
  if (tracking.dataUpdatedAt < details.dataUpdatedAt) ids.reverse();
  // find(Boolean) skips undefined, null and empty ids alike, which lets the older answer step in.
  return ids.find(Boolean) ?? null;
}

const asPoint = ({ lat, lng }: { lat: number; lng: number }): MapPoint => ({ latitude: lat, longitude: lng });

/** The map region around a point, or the whole country if there is none. */
function regionAround(center: MapPoint | null): MapRegion {
  // In degrees: 0.012 of latitude is about 1.3 km, a few streets around the point, while 6 is
  // roughly 670 km.
  const span = center ? 0.012 : 6;
  const { latitude, longitude } = center ?? { latitude: 35, longitude: 38 };
  return { latitude, longitude, latitudeDelta: span, longitudeDelta: span };
}

/**
 * The 66 of liveTexts is the sum of the line heights of title, sentence and small: 26 + 21 + 19.
 * Change them together.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  texts: { flex: 1 },
  // Room for three lines of text, so that the map does not move when a position arrives.
  liveTexts: { minHeight: 66 },
  title: { ...font.bold, fontSize: 17, lineHeight: 26 },
  sentence: { ...font.medium, fontSize: 13, lineHeight: 21 },
  small: { ...font.regular, flexShrink: 1, fontSize: 12, lineHeight: 19 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 22 },
  blocked: { opacity: 0.5 },
  noMap: {
    minHeight: 190,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 20,
    borderWidth: 1,
    borderRadius: 20,
  },
  notice: { ...font.medium, maxWidth: 360, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
