/*
 * Reads the location details of one ticket and shows them in a card, as lines of text and, where
 * possible, a map. The outer component chooses between loading, failure, empty and content, and
 * Places draws the content. Each place goes through pinAt, which returns a list of one pin or
 * none, so Places can spread the three results together and derive the region from what is left.
 * Text does not depend on pins: a place without a usable position can still have its lines.
 */
import { ActivityIndicator } from 'react-native';
import { addressSnapshotGeographyNames, snapshotGeographyLine } from '@/business/orders/addressNames';
import { placeOnEarth } from '@/core/fields';
import { build } from '@/platform/build';
import type { MapPin } from '@/platform/MapView';
import { Card } from '@/ui/controls/Card';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { LiveMap } from '@/ui/map/LiveMap';
import { regionOver } from '@/ui/map/region';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { baseColors } from '@/ui/theme/palettes';
import { TicketLine } from './TicketLine';
import { getSupportTicketGeography, type SupportTicketGeography } from './ticketLocation.api';

const copy = copyByLanguage({
  title: { ar: 'سياق الموقع المصرح به', en: 'Authorized location context' },
  unavailable: {
    ar: 'سياق الموقع غير متاح ضمن صلاحياتك الحالية.',
    en: 'Location context is unavailable within your current access.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  destination: { ar: 'وجهة الطلب', en: 'Order destination' },
  merchant: { ar: 'استلام التاجر', en: 'Merchant pickup' },
  driver: { ar: 'السائق المسند', en: 'Assigned driver' },
  nothing: {
    ar: 'لا يوجد سياق موقع طلب مرتبط بهذه الحالة.',
    en: 'No order location context is linked to this case.',
  },
});

/** The least height of the map, in degrees: a few streets. */
const NEAR = 0.018;

/** The card with the destination, store and driver of a ticket's order, on a map where positions are known. */
export function SupportGeographyContext({ ticketId }: { ticketId: string }) {
  const { language } = useI18n();
  const text = copy[language];
  // The ticket's id in the key keeps the locations of two tickets apart.
  const location = useSessionQuery({
    key: ['support', 'location', ticketId],
    read: (user) => getSupportTicketGeography(user, ticketId),
  });
  // One known place is enough to draw Places; the empty text needs all three to be missing.
  return (
    <Card small title={text.title}>
      <ReadView
        read={location}
        failure={{ title: text.unavailable, retry: text.retry, Notice: FailureNotice }}
        loading={<ActivityIndicator />}
        isEmpty={({ destination, merchant, driver }) => !destination && !merchant && !driver}
        empty={<TicketLine quiet text={text.nothing} />}
      >
        {(known) => <Places {...known} />}
      </ReadView>
    </Card>
  );
}

/**
 * The second line of the destination prefers the names from the address snapshot in the user's
 * language. When that gives an empty line, locationLine takes its place.
 */
function Places({ destination, merchant, driver }: SupportTicketGeography) {
  const { language } = useI18n();
  const text = copy[language];
  // If only the store and the driver have valid positions, the destination adds an empty list and
  // pins holds two entries, store and driver. An empty name falls back to the general label,
  // because || also replaces an empty string.
  const pins = [
    ...pinAt(merchant, { id: 'store', title: merchant?.name || text.merchant, color: baseColors.warning }),
    ...pinAt(destination, { id: 'door', title: text.destination, color: baseColors.info }),
    ...pinAt(driver, { id: 'driver', title: driver?.name || text.driver, color: baseColors.success, icon: 'bicycle' }),
  ];
  // With no pins, first is undefined and the map is left out, so regionOver is given at least one
  // position. With a single pin, others is empty and there is no distance to measure, so the
  // height comes from NEAR, 0.018 degrees.
  const [first, ...others] = pins.map(({ at }) => at);
  return (
    <>
      {destination && (
        <>
          <TicketLine text={`${text.destination}: ${inOwnDirection(destination.addressLine)}`} />
          <TicketLine
            quiet
            text={
              snapshotGeographyLine(addressSnapshotGeographyNames(destination), language) || destination.locationLine
            }
          />
        </>
      )}
      {merchant && (
        <>
          <TicketLine text={`${text.merchant}: ${inOwnDirection(merchant.name)}`} />
          <TicketLine quiet text={[merchant.address, merchant.city].filter(Boolean).join(' · ')} />
        </>
      )}
      {driver?.name && <TicketLine text={`${text.driver}: ${inOwnDirection(driver.name)}`} />}
      {first && build.liveTrackingMapConfigured && (
        <LiveMap label={text.title} height={220} region={regionOver([first, ...others], NEAR)} pins={pins} />
      )}
    </>
  );
}

/** No pin for a missing position, or for one outside the range of coordinates, which would crash the map. */
function pinAt(place: unknown, pin: Omit<MapPin, 'at'>): MapPin[] {
  const { data: at } = placeOnEarth.safeParse(place);
  return at ? [{ ...pin, at }] : [];
}
