import Ionicons from '@expo/vector-icons/Ionicons';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import NativeMap, { type MapMarker, Marker, PROVIDER_GOOGLE, UrlTile } from 'react-native-maps';
import { build } from './build';
import { glideTime, type MapFix, pointBetween } from './glide';

export type MapPoint = { latitude: number; longitude: number };
export type MapRegion = MapPoint & { latitudeDelta: number; longitudeDelta: number };

export type MapPin = {
  /** A pin that keeps its id moves to its next position, smoothly if it has an icon. */
  id: string;
  at: MapFix;
  title: string;
  description?: string;
  color: string;
  /** Draws the pin as a round badge. */
  icon?: keyof typeof Ionicons.glyphMap;
  /** Draws the pin as a small dot, for maps with many. */
  isDot?: boolean;
  /** Draws the pin half transparent. */
  isFaint?: boolean;
};

export type MapHandle = { moveTo: (region: MapRegion, durationMs: number) => void };

export type MapViewProps = {
  ref?: Ref<MapHandle>;
  /** The label for screen readers. */
  label: string;
  /** The region that is shown first. Later changes of it do not move the map; `moveTo` does. */
  region: MapRegion;
  pins: MapPin[];
  isDark: boolean;
  /** The map is not part of a scrolling page, so one finger moves it, too. */
  isAlone?: boolean;
  /**
   * The screen around the map is hidden. On a phone the map closes then, and reopens where it was: Android would lose its
   * pins, and start another map beside it.
   */
  isHidden?: boolean;
  onMovedByHand?: () => void;
  onPinPress?: (id: string) => void;
};

const hasTwoFingers = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.touches.length > 1;

/** A map that fills its parent. One finger scrolls the page around it, two fingers move the map. */
export function MapView({
  ref,
  label,
  region,
  pins,
  isDark,
  isAlone = false,
  isHidden = false,
  onMovedByHand,
  onPinPress,
}: MapViewProps) {
  const map = useRef<NativeMap>(null);
  const [inHand, setInHand] = useState(false);
  const [shown, setShown] = useState(region);
  useImperativeHandle(ref, () => ({
    moveTo: (next, durationMs) => {
      setShown(next);
      map.current?.animateToRegion(next, durationMs);
    },
  }));
  // A map that closes does not hear how the gesture ends.
  if (isHidden && inHand) setInHand(false);
  if (isHidden) return null;

  return (
    <NativeMap
      ref={map}
      provider={PROVIDER_GOOGLE}
      accessibilityLabel={label}
      style={StyleSheet.absoluteFill}
      initialRegion={shown}
      mapType={build.mapPictures.url ? 'none' : 'standard'}
      customMapStyle={isDark ? darkMapStyle : []}
      scrollEnabled={isAlone || inHand}
      rotateEnabled={false}
      pitchEnabled={false}
      showsCompass={false}
      showsMyLocationButton={false}
      toolbarEnabled={false}
      onRegionChangeStart={(_, { isGesture }) => isGesture && onMovedByHand?.()}
      onRegionChangeComplete={(next, { isGesture }) => isGesture && setShown(next)}
      // The map takes the gesture itself: Android keeps further touches from whatever lies inside of what takes it.
      onStartShouldSetResponder={hasTwoFingers}
      onMoveShouldSetResponder={hasTwoFingers}
      onResponderTerminationRequest={() => false}
      onResponderGrant={() => {
        setInHand(true);
        // Keeps the page from scrolling at the same time.
        return true;
      }}
      onResponderRelease={() => setInHand(false)}
      onResponderTerminate={() => setInHand(false)}
    >
      {build.mapPictures.url !== '' && <UrlTile urlTemplate={build.mapPictures.url} />}
      {pins.map((pin) => (
        <Pin key={pin.id} {...pin} onPress={onPinPress} />
      ))}
    </NativeMap>
  );
}

type PinProps = MapPin & { onPress?: (id: string) => void };

function Pin({ id, at, title, description, color, icon, isDot, isFaint, onPress }: PinProps) {
  const { latitude, longitude, recordedAt } = at;
  const marker = useRef<MapMarker>(null);
  const last = useRef(at);
  const drawn = useRef<MapPoint>(at);
  const [place, setPlace] = useState<MapPoint>(at);
  const glides = icon !== undefined;

  // The map's own animation works in no release: it looks for a name that the build has shortened.
  useEffect(() => {
    const next = { latitude, longitude, recordedAt };
    const duration = glides ? glideTime(last.current, next) : 0;
    const from = drawn.current;
    const startedAt = performance.now();
    last.current = next;
    let frame = 0;
    const step = () => {
      const part = duration > 0 ? Math.min(1, (performance.now() - startedAt) / duration) : 1;
      drawn.current = pointBetween(from, next, part);
      setPlace(drawn.current);
      if (part < 1) frame = requestAnimationFrame(step);
    };
    step();
    return () => cancelAnimationFrame(frame);
  }, [latitude, longitude, recordedAt, glides]);

  // The map takes a picture of the pin before its view has a new colour.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each colour needs a picture of its own.
  useEffect(() => marker.current?.redraw(), [color]);

  return (
    <Marker
      ref={marker}
      coordinate={place}
      title={title}
      description={description}
      pinColor={color}
      opacity={isFaint ? 0.6 : 1}
      anchor={icon || isDot ? { x: 0.5, y: 0.5 } : undefined}
      zIndex={icon ? 1 : 0}
      onPress={() => onPress?.(id)}
    >
      {icon && (
        <View style={[styles.badge, { backgroundColor: color }]}>
          <Ionicons name={icon} size={20} color="#FFFFFF" />
        </View>
      )}
      {isDot && <View style={[styles.dot, { backgroundColor: color }]} />}
    </Marker>
  );
}

const darkMapStyle = [
  { elementType: 'geometry', stylers: [{ color: '#071426' }] },
  { elementType: 'labels.text.fill', stylers: [{ color: '#9FB0C7' }] },
  { elementType: 'labels.text.stroke', stylers: [{ color: '#020B16' }] },
  { featureType: 'road', elementType: 'geometry', stylers: [{ color: '#203651' }] },
  { featureType: 'road', elementType: 'geometry.stroke', stylers: [{ color: '#0E2139' }] },
  { featureType: 'water', elementType: 'geometry', stylers: [{ color: '#020B16' }] },
  { featureType: 'poi', elementType: 'labels', stylers: [{ visibility: 'off' }] },
];

const styles = StyleSheet.create({
  badge: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    borderWidth: 3,
    borderColor: '#FFFFFF',
  },
  dot: { width: 20, height: 20, borderRadius: 10, borderWidth: 2, borderColor: '#FFFFFF' },
});
