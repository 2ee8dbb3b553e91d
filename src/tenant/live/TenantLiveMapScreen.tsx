/*
 * Shows one polled read of the drivers as a map, a row of figures and a list of cards. The chosen
 * filter narrows the pins and the cards, while the figures and the area of the map are worked out
 * from the drivers before filtering. State sits where it is used: the filter in the screen, the
 * number of rows in the list, and the memory of a hand movement in the map. Pins and cards open a
 * driver through the same function.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Language } from '@/core/market';
import { build } from '@/platform/build';
import type { MapHandle, MapPin } from '@/platform/MapView';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { LiveMap } from '@/ui/map/LiveMap';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/baseTokens';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { Figures } from '../kit/Figures';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { DriverCard } from './DriverCard';
import {
  buildRegion,
  FLEET_FILTERS,
  type FleetFilter,
  isLocated,
  type LocatedDriver,
  matchesTenantFleetFilter,
  tenantFleetCounts,
} from './fleet';
import type { TenantLiveGridDriver } from './liveGrid';
import { useTenantLiveGrid } from './liveGrid.queries';
import { driverStatusLabel, fleetCountCopy, fleetFilterCopy, liveMapCopy } from './liveMap.copy';

/**
 * From this window width on, cards stand two abreast, the map is taller and the filter chips drop
 * their fixed share of the row.
 */
const WIDE = 760;
/**
 * Both the first number of rows and the step by which the list grows.
 */
const ROWS_AT_ONCE = 50;
/**
 * Drivers beyond this number get no pin, but the line above the map still counts them.
 */
const MOST_PINS = 200;

/** The live positions of the operator's drivers, with the orders that they carry. */
export function TenantLiveMapScreen() {
  const { language } = useI18n();
  const { menu, common } = tenantMobileCopy(language);
  const copy = liveMapCopy[language];

  const liveGrid = useTenantLiveGrid();
  const [filter, setFilter] = useState<FleetFilter>('all');
  const isWide = useWindowDimensions().width >= WIDE;

  return (
    <Page title={menu.liveMap} subtitle={copy.subtitle} width="wide" onRefresh={liveGrid.refetch}>
      <TenantFilterGroup role="group" aria-label={copy.filters}>
        {FLEET_FILTERS.map((key) => (
          <CommerceFilterChip
            key={key}
            label={fleetFilterCopy[language][key]}
            selected={key === filter}
            onPress={() => setFilter(key)}
            style={!isWide && styles.third}
          />
        ))}
      </TenantFilterGroup>
      <ReadView
        read={liveGrid}
        failure={{ title: common.error, body: queryErrorCopy(language), retry: common.refresh }}
      >
        {({ drivers }) => {
          // Drivers without a position stay in this list and in the figures; only the map leaves
          // them out.
          const matching = drivers.filter((driver) => matchesTenantFleetFilter(driver, filter));
          // The key makes React build a new list for each filter, which puts the number of rows
          // back to the first fifty. The text for an empty list depends on all drivers, so it
          // tells a filter without matches from a team without drivers.
          return (
            <>
              <FleetMap everybody={drivers.filter(isLocated)} drivers={matching.filter(isLocated)} />
              <Figures figures={countsOf(drivers, language)} />
              <DriverList key={filter} drivers={matching} none={drivers.length > 0 ? copy.noDrivers : copy.noneYet} />
            </>
          );
        }}
      </ReadView>
    </Page>
  );
}

type FleetMapProps = {
  /**
   * Drivers with a position, whatever the filter. They decide the area of the map and when it
   * moves.
   */
  everybody: LocatedDriver[];
  /** Those who pass the filter. */
  drivers: LocatedDriver[];
};

/**
 * Moves to show everybody when a driver comes, leaves or gets another order, until it is moved by hand. It has room for
 * those whom the filter hides, as it does not move when the filter changes.
 */
function FleetMap({ everybody, drivers }: FleetMapProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { width } = useWindowDimensions();
  const { menu, common } = tenantMobileCopy(language);

  const map = useRef<MapHandle>(null);
  // A ref, as only the effect reads it and a change needs no new render.
  const isMovedByHand = useRef(false);

  // Undefined when the map is not configured or the filter leaves nobody to pin. The area still
  // comes from everybody, who include the filtered drivers, so one driver who passes is enough to
  // give a region.
  const region = build.liveTrackingMapConfigured && drivers.length > 0 ? buildRegion(everybody) : undefined;
  // One entry for each driver and order, such as "d1 o1", or "d1 undefined" without an order.
  // Coordinates are left out, so driving alone does not change it.
  const missions = everybody.map(({ id, currentOrder }) => `${id} ${currentOrder?.id}`);
  // Sorted, so that the same drivers in another order give the same text. It is undefined without
  // a region, so the effect also runs when the map appears or disappears.
  const team = region && missions.sort().join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the map stays where it is while drivers only drive.
  useEffect(() => {
    // Once there is no map, the hand movement is forgotten, and the next map follows the team
    // again.
    if (!region) isMovedByHand.current = false;
    else if (!isMovedByHand.current) map.current?.moveTo(region, 450);
  }, [team]);

  // Cut before the labels are made, so none are built for drivers who get no pin. The first 200
  // are kept in the order of the answer.
  const pins = drivers
    .slice(0, MOST_PINS)
    .map((driver) => pinOf(driver, driverStatusLabel(driver.liveStatus, driver.isOnline, language)));
  // With 350 located drivers who pass the filter, this reads 200 / 350.
  const counts = inOwnDirection(`${formatCount(pins.length, language)} / ${formatCount(drivers.length, language)}`);

  return (
    <>
      <View
        style={[
          tenantPresentation.inset,
          styles.bordered,
          { backgroundColor: theme.card, borderColor: theme.cardBorder },
        ]}
      >
        <Text style={[styles.text, font.semibold, { color: theme.text }]}>
          {region ? `${liveMapCopy[language].shown}: ${counts}` : common.mapOverlayGap}
        </Text>
      </View>
      {region && (
        <LiveMap
          ref={map}
          label={menu.liveMap}
          height={width >= WIDE ? 360 : 260}
          region={region}
          pins={pins}
          onMovedByHand={() => {
            // Stays set through later polls and filter changes, until no region is left.
            isMovedByHand.current = true;
          }}
          onPinPress={openDriver}
        />
      )}
    </>
  );
}

/**
 * Defined outside the components, so its identity stays the same between renders.
 */
const openDriver = (id: string) => openScreen({ pathname: '/(tenant)/drivers/[id]', params: { id } });

function pinOf(driver: LocatedDriver, status: string): MapPin {
  const free = driver.isOnline ? commerceBrand.success : commerceBrand.warning;
  // Busy wins over the online flag: a busy driver gets the primary colour even when offline. The
  // comparison ignores case, as driverStatusLabel does.
  const color = driver.liveStatus?.toUpperCase() === 'BUSY' ? commerceBrand.primary : free;
  return {
    id: driver.id,
    at: { latitude: driver.lastLat, longitude: driver.lastLng, recordedAt: driver.lastLocationAt },
    title: driver.name,
    description: status,
    color,
    isDot: true,
  };
}

function countsOf(drivers: TenantLiveGridDriver[], language: Language) {
  // Object.entries gives its keys as plain strings, hence the cast. It holds only while
  // tenantFleetCounts and fleetCountCopy use the same keys; a key without copy would break the
  // lookup below. The figures appear in the order in which the counts are written.
  const counts = Object.entries(tenantFleetCounts(drivers)) as [keyof typeof fleetCountCopy.en, number][];
  return counts.map(([key, count]) => ({ label: fleetCountCopy[language][key], count }));
}

function DriverList({ drivers, none }: { drivers: TenantLiveGridDriver[]; none: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { width } = useWindowDimensions();
  const copy = liveMapCopy[language];
  const [rows, setRows] = useState(ROWS_AT_ONCE);

  // Must stay below the hooks, which React needs to run in the same order each time. If a poll
  // empties the list for a while, the component stays mounted and keeps its number of rows.
  if (drivers.length === 0) return <EmptyState icon="navigate-outline" title={none} />;
  return (
    <>
      <View style={styles.grid}>
        {drivers.slice(0, rows).map((driver) => (
          <DriverCard
            key={driver.id}
            driver={driver}
            onOpen={openDriver}
            style={width >= WIDE ? styles.half : styles.whole}
          />
        ))}
      </View>
      {drivers.length > rows && (
        <ActionPressable
          label={copy.more}
          onPress={() => setRows(rows + ROWS_AT_ONCE)}
          style={[tenantPresentation.button, styles.bordered, { backgroundColor: theme.card, borderColor: theme.tint }]}
        >
          <Text style={[tenantPresentation.buttonText, { color: theme.tint }]}>{copy.more}</Text>
        </ActionPressable>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  text: { ...font.regular, ...tenantPresentation.body },
  bordered: { borderWidth: 1 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  // Less than a third, a half: the rest is for the gaps.
  third: { flexGrow: 1, flexBasis: '28%' },
  half: { flexGrow: 1, flexBasis: '46%' },
  whole: { flexBasis: '100%' },
});
