/*
 * Renders the map and the delivery proof with fixed order data. OrderParts draws a still map with
 * two pins and puts Fleet in a Sample of its own, where a clock moves 200 pins around the same
 * centre. The clock is read inside Fleet, so its ticks re-render that map and not the other
 * samples.
 */
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { LiveMap } from '@/ui/map/LiveMap';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { Sample } from '../Sample';

/**
 * Store and door lie 0.01 degrees from this centre on each axis, well within the 0.05 that a delta
 * of 0.1 gives to each side.
 */
const damascus = { latitude: 33.51, longitude: 36.29, latitudeDelta: 0.1, longitudeDelta: 0.1 };
const store = { latitude: 33.5, longitude: 36.28 };
const door = { latitude: 33.52, longitude: 36.3 };

export function OrderParts({ language }: { language: Language }) {
  const isArabic = language === 'ar';
  return (
    <>
      <Sample name="LiveMap">
        <LiveMap
          label="LiveMap"
          height={250}
          region={damascus}
          pins={[
            { id: 'store', at: store, title: isArabic ? 'المتجر' : 'Store', color: '#A46A15' },
            { id: 'door', at: door, title: isArabic ? 'الباب' : 'Door', color: '#1659DA' },
          ]}
        />
      </Sample>
      <Sample name="LiveMap, 200 drivers at work">
        <Fleet />
      </Sample>
      <Sample name="ProofOfDelivery">
        <ProofOfDelivery
          order={{
            id: 'order',
            deliveryPhotoUrl: '/assets/missing.png',
            deliveredAt: '2026-05-02T10:00Z',
            driverName: isArabic ? 'يوسف درويش' : 'Yousef Darwish',
          }}
        />
      </Sample>
    </>
  );
}

function Fleet() {
  const now = useClock(serverNow, 5_000);
  const recordedAt = new Date(now).toISOString();
  const pins = Array.from({ length: 200 }, (_, number) => {
    // Neighbouring pins are one radian apart, and 5,000 ms add 5,000 / 200,000 = 0.025 radians to
    // each angle, so the pins creep round without any stored position.
    const angle = number + now / 200_000;
    // Runs from 0.005 for number 0 to about 0.0299 for number 199, less than half of the 0.1
    // region, so the outermost pin still lies inside it.
    const distance = 0.005 + number / 8_000;
    return {
      id: `driver-${number}`,
      at: {
        latitude: damascus.latitude + Math.sin(angle) * distance,
        longitude: damascus.longitude + Math.cos(angle) * distance,
        recordedAt,
      },
      title: `${number + 1}`,
      color: '#18836B',
      icon: 'bicycle' as const,
    };
  });
  return <LiveMap label="200" height={320} region={damascus} pins={pins} />;
}
