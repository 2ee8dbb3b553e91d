/*
 * Combines two sources about the driver: the tracking record passed in, which may be absent, and
 * the fields on the order itself. A single flag decides whether driver details appear; without it
 * the card still renders, with a label that no driver is assigned. Ratings are read by the order's
 * driver id and shown as a preview that opens the reviews screen.
 */
import { StyleSheet, View } from 'react-native';
import type { CustomerOrderTracking } from '@/business/orders/orderTracking';
import { PublicRatingPreview } from '@/catalogue/ratings/PublicRatingPreview';
import { usePublicDriverRatings } from '@/catalogue/reviews.queries';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { openPhone } from '@/ui/openPhone';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { hasDriver, type TrackedOrder } from './trackedOrder';
import { screenCopy } from './tracking.copy';

type DriverCardProps = { order: TrackedOrder; driver: CustomerOrderTracking['driver'] | undefined };

/** Names the driver, with buttons to call and to write. */
export function DriverCard({ order, driver }: DriverCardProps) {
  const { language, palette } = useV2Look();
  const { theme } = useTheme();
  const { driverId = '', driverPhone } = order;
  // Hooks cannot be called conditionally, so this one runs even without a driver, then with the
  // empty default as id. The preview below is left out in that case.
  const ratings = usePublicDriverRatings(driverId);
  // An assigned driver is not enough: there must also be a tracking record or a name on the order.
  // The vehicle, buttons and ratings all depend on this flag.
  const isShown = hasDriver(order) && Boolean(driver || order.driverName);
  // An empty name counts as missing here, so the next source is tried. With no tracking record and
  // "Sam" on the order, the card shows "Sam".
  const name = (isShown && (driver?.name || order.driverName)) || customerCheckoutLabel(language, 'noDriverAssigned');
  const vehicle = driver?.vehicleType || order.driverVehicle;

  return (
    <V2Section title={customerCheckoutLabel(language, 'driver')} style={styles.card}>
      <Text style={[styles.name, { color: palette.text }]}>{name}</Text>
      {isShown && vehicle && (
        <Text style={[styles.vehicle, { color: palette.muted }]}>{vehicleLabel(vehicle, language, vehicle)}</Text>
      )}
      {isShown && driverPhone && (
        <View style={styles.buttons}>
          <V2Button
            kind="secondary"
            icon="call-outline"
            label={screenCopy[language].call}
            onPress={() => openPhone('tel', driverPhone)}
            style={styles.button}
          />
          <V2Button
            kind="secondary"
            icon="chatbubble-outline"
            label={screenCopy[language].message}
            onPress={() => openPhone('sms', driverPhone)}
            style={styles.button}
          />
        </View>
      )}
      {isShown && driverId !== '' && (
        <PublicRatingPreview
          language={language}
          theme={theme}
          data={ratings.data}
          loading={ratings.isLoading}
          onPress={() => openScreen({ pathname: '/(customer)/driver/[driverId]/reviews', params: { driverId } })}
        />
      )}
    </V2Section>
  );
}

/**
 * Two buttons of at least 120 with a gap of 10 need 250 in width to share a row; on less, the
 * second wraps and grows to fill its own.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  name: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  vehicle: { ...font.regular, fontSize: 13, lineHeight: 21 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1, minWidth: 120 },
});
