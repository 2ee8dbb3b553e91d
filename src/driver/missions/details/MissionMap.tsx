/*
 * Opens a sheet over the whole screen with the places of a mission on a map and the details of the
 * selected one beside or below it. The parent owns the selection: setting it opens the layer, and
 * `onClose` asks the parent to clear it. The sheet itself holds the measured map height and the
 * driver's own position, which adds a pin and widens the view on recentring. Where no map is
 * configured, a notice takes its place and navigation still works.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { build } from '@/platform/build';
import { deviceLocation } from '@/platform/location';
import type { MapHandle, MapPin } from '@/platform/MapView';
import { useIsLowWindow } from '@/ui/bottomInset';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { LiveMap } from '@/ui/map/LiveMap';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { SheetHeader } from '@/ui/widgets/SheetHeader';
import { driverText } from '../../kit/driverText';
import { driverNavigationCopy } from '../navigation.copy';
import { isPlaced, type MissionMapStop, type PlacedStop, regionAround } from './mapStops';
import { missionStopsCopy } from './missionStops.copy';
import { useNavigate } from './useNavigate';
import { useOwnPosition } from './useOwnPosition';

type MissionMapProps = {
  /** The place that the map opens at. The map is closed while there is none. */
  selected: PlacedStop | undefined;
  /**
   * May include places without a position; these get no pin.
   */
  stops: MissionMapStop[];
  status: string;
  onClose: () => void;
};

/** Full-screen map of all places of a mission. */
export function MissionMap({ selected, stops, status, onClose }: MissionMapProps) {
  // The sheet is mounted only while a place is selected, and `key` mounts it anew for another
  // place, so the height and the other state inside start afresh.
  const { language } = useI18n();
  return (
    <ModalLayer visible={selected !== undefined} animationType="slide" language={language} onRequestClose={onClose}>
      {selected && <MapSheet key={selected.id} selected={selected} stops={stops} status={status} onClose={onClose} />}
    </ModalLayer>
  );
}

/**
 * The intersection removes `undefined` from `selected`, so the sheet can read its coordinate
 * without a check.
 */
type MapSheetProps = MissionMapProps & { selected: PlacedStop };

function MapSheet({ selected, stops, status, onClose }: MapSheetProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const copy = driverNavigationCopy(language);
  // Zero until the first layout. `LiveMap` takes its height as a number, so it waits: the first
  // render draws none, and once the layout reports, say, 480, it is mounted at that height.
  const [height, setHeight] = useState(0);
  const { position, askForPosition } = useOwnPosition();
  const navigate = useNavigate();
  const map = useRef<MapHandle>(null);
  const isLow = useIsLowWindow();

  // Recentring takes in the driver's position if it is known, whereas the map opens around the
  // place alone. Until `LiveMap` is mounted the ref is null, and the press does nothing.
  const fit = () => map.current?.moveTo(regionAround(selected.coordinate, position), 400);

  // Asks for the position on a press, not on opening. Success needs no more work here, because the
  // new `position` renders the pin and removes the button that called this.
  async function findMe(): Promise<void> {
    if (await askForPosition()) return;
    const open = deviceLocation.settings?.ofApp;
    const cancel = { text: t('common.cancel'), style: 'cancel' as const };
    // Where the platform has no way to open the app's settings, `open` is undefined and so is the
    // third argument, and the dialog gets no buttons from here.
    premiumAlert(copy.map, copy.gps, open && [cancel, { text: t('common.settings'), onPress: open }]);
  }

  // `filter` and `map` produce a new array, so adding the driver's pin below leaves the parent's
  // `stops` unchanged.
  const pins = stops.filter(isPlaced).map((stop) => pinOf(stop, selected));
  if (position) {
    const title = missionStopsCopy[language].yourLocation;
    pins.push({ id: 'driver', at: position, title, color: baseColors.info, icon: 'navigate' });
  }

  // The body is a column by default, with the map above the panel. In a low window it becomes a
  // row, so that the panel does not take height from the map.
  return (
    <View style={[styles.sheet, { paddingTop: top, backgroundColor: theme.background }]}>
      <SheetHeader
        title={selected.kind === 'pickup' ? copy.pickup : copy.delivery}
        eyebrow={status}
        language={language}
        onClose={onClose}
      />
      <View style={[styles.body, isLow && styles.inRow]}>
        <View style={styles.map} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
          {height > 0 && build.liveTrackingMapConfigured && (
            <LiveMap
              ref={map}
              label={copy.map}
              height={height}
              region={regionAround(selected.coordinate)}
              pins={pins}
              isAlone
            />
          )}
          {build.liveTrackingMapConfigured ? (
            <ActionPressable
              label={copy.recenter}
              onPress={fit}
              style={[styles.recenter, { backgroundColor: theme.card, borderColor: theme.border }]}
            >
              <Ionicons name="locate" size={28} color={baseColors.info} />
            </ActionPressable>
          ) : (
            <View style={styles.noMap}>
              <Ionicons name="map-outline" size={40} color={baseColors.info} />
              <Text style={[driverText.body, { color: theme.text, textAlign: 'center' }]}>{copy.unavailable}</Text>
            </View>
          )}
        </View>
        <SteadyScroll
          style={isLow ? styles.beside : styles.below}
          contentContainerStyle={[styles.panel, { paddingBottom: bottom + 16 }]}
        >
          <Text style={[driverText.title, { color: theme.text }]}>{selected.name}</Text>
          <Text style={[driverText.body, { color: theme.textSecondary }]}>{selected.address}</Text>
          {!position && (
            <ActionPressable label={copy.gps} onPress={findMe} style={styles.gps}>
              <Ionicons name="location-outline" size={24} color={baseColors.info} />
              <Text style={[driverText.body, styles.rest, { color: theme.text }]}>{copy.gps}</Text>
            </ActionPressable>
          )}
          <Button icon="navigate" label={copy.navigate} onPress={() => navigate(selected)} />
        </SteadyScroll>
      </View>
    </View>
  );
}

/**
 * The delivery pin has the warning colour whatever its state; a pickup has the success colour once
 * completed and the info colour before. With three placed stops, the two that are not selected are
 * drawn faint.
 */
function pinOf(stop: PlacedStop, selected: PlacedStop): MapPin {
  const { id, name, address, coordinate } = stop;
  const isDone = stop.kind === 'pickup' && stop.completed;
  const color = stop.kind === 'delivery' ? baseColors.warning : isDone ? baseColors.success : baseColors.info;
  return { id, at: coordinate, title: name, description: address, color, isFaint: id !== selected.id };
}

/**
 * `below` lets the panel take at most 60% of the height and scroll beyond that, which leaves the
 * map at least 40%. `beside` shares the width equally with the map, as both have `flex: 1`.
 */
const styles = StyleSheet.create({
  sheet: { flex: 1 },
  body: { flex: 1 },
  inRow: { flexDirection: 'row' },
  map: { flex: 1 },
  noMap: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 16 },
  below: { flexGrow: 0, maxHeight: '60%' },
  beside: { flex: 1 },
  recenter: {
    position: 'absolute',
    end: 16,
    bottom: 16,
    width: 56,
    height: 56,
    zIndex: 1000,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 28,
  },
  panel: { gap: 10, paddingHorizontal: 16, paddingTop: 16 },
  gps: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
});
