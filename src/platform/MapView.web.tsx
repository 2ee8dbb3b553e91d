/*
 * Draws a Leaflet map into a single div. React renders only that div, and effects carry changes of
 * the props into Leaflet: one creates the map on mount, the later ones darken the ground and match
 * the markers to `pins`. The map and the table of shown pins live in refs, so changing them causes
 * no render. A new `region` after the mount does not move the map; the parent calls `moveTo`
 * through the ref for that.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import leaflet, { type Map as LeafletMap, type Marker, type TileEvent } from 'leaflet';
import 'leaflet/dist/leaflet.css';
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { build } from './build';
import { glideTime, type MapFix } from './glide';
import type { MapPin, MapPoint, MapRegion, MapViewProps } from './MapView';

/**
 * What was last drawn for a pin: `at` tells whether it has moved since, `look` whether it needs a
 * new icon.
 */
type ShownPin = { marker: Marker; at: MapFix; look: string };

/** Added to the stacking order of pins with an icon, so that drivers are drawn above places. */
const ABOVE = 10_000;

/** For the dark scheme: swaps light and dark in pictures of the ground, and gives them the blue of the app. */
const DARKENED = 'invert(0.9) sepia(0.5) hue-rotate(180deg) saturate(1.5)';

/** One finger scrolls the page that the map stands in, two fingers or a mouse move the map. */
export function MapView({
  ref,
  label,
  region,
  pins,
  isDark,
  isAlone = false,
  onMovedByHand,
  onPinPress,
}: MapViewProps) {
  const frame = useRef<HTMLDivElement>(null);
  const map = useRef<LeafletMap>(null);
  const shown = useRef(new Map<string, ShownPin>());
  // Read once, on mount. As an effect event it needs no place among the dependencies, so a new
  // region does not build the map again.
  const start = useEffectEvent(() => ({ region, isAlone }));
  const movedByHand = useEffectEvent(() => onMovedByHand?.());
  const pinPressed = useEffectEvent((id: string) => onPinPress?.(id));

  useImperativeHandle(ref, () => ({
    // Leaflet counts in seconds, so 500 ms become 0.5. Does nothing while there is no map.
    moveTo: (next, durationMs) =>
      void map.current?.fitBounds(boundsOf(next), { animate: true, duration: durationMs / 1000 }),
  }));

  // Has to stay above the other effects: they run in this order and find the map in `map.current`
  // already on the first render.
  useEffect(() => {
    if (!frame.current) return;
    const created = createMap(frame.current, start(), movedByHand);
    const known = shown.current;
    map.current = created;
    return () => {
      map.current = null;
      // If the effect runs again, markers left here would count as known and would never be added
      // to the new map.
      known.clear();
      created.remove();
    };
  }, []);

  useEffect(() => {
    // This pane holds only the tiles, so pins and popups keep their colours.
    const ground = map.current?.getPane('tilePane');
    if (ground) ground.style.filter = isDark ? DARKENED : '';
  }, [isDark]);

  useEffect(() => {
    if (map.current) showPins(map.current, shown.current, pins, pinPressed);
  }, [pins]);

  return <div ref={frame} role="application" aria-label={label} dir="ltr" style={{ position: 'absolute', inset: 0 }} />;
}

const placeOf = ({ latitude, longitude }: MapPoint): [number, number] => [latitude, longitude];

/**
 * The deltas span the whole region, so half goes to each side: latitude 10 with a delta of 4 gives
 * 8 to 12.
 */
function boundsOf({ latitude, longitude, latitudeDelta, longitudeDelta }: MapRegion) {
  const [height, width] = [latitudeDelta / 2, longitudeDelta / 2];
  return leaflet.latLngBounds([latitude - height, longitude - width], [latitude + height, longitude + width]);
}

type Start = Pick<MapViewProps, 'region' | 'isAlone'>;

function createMap(frame: HTMLDivElement, { region, isAlone }: Start, onMovedByHand: () => void): LeafletMap {
  const map = leaflet.map(frame, {
    attributionControl: false,
    zoomControl: false,
    scrollWheelZoom: false,
    // Finer zoom steps than the default, which could leave half of the map empty around a region.
    zoomSnap: 0.25,
  });
  map.fitBounds(boundsOf(region), { animate: false });
  // The listener is attached before the layer is added, because adding it starts the loading of
  // tiles. Without an address, the pins stand on an empty ground.
  if (build.mapPictures.url) leaflet.tileLayer(build.mapPictures.url).on('tileloadstart', coverEdge).addTo(map);

  frame.style.background = 'none';
  // With 'pan-x pan-y' the browser keeps scrolling for itself but leaves pinching to Leaflet. With
  // 'none' every gesture goes to the map.
  frame.style.touchAction = isAlone ? 'none' : 'pan-x pan-y';
  // Decided at each press, as one device can have both a touchscreen and a mouse. The pointerdown
  // event comes before the touchstart or mousedown with which Leaflet begins a drag.
  const letPageScroll = ({ pointerType }: PointerEvent) =>
    pointerType === 'touch' && !isAlone ? map.dragging.disable() : map.dragging.enable();
  frame.addEventListener('pointerdown', letPageScroll, { capture: true });
  frame.addEventListener('touchstart', ({ touches }) => touches.length > 1 && onMovedByHand(), { passive: true });
  // Events that only a person causes. `moveTo` also fires move and zoom events, which must not
  // count as moved by hand.
  map.on('dragstart dblclick boxzoomend', onMovedByHand);
  map.on('keydown', ({ originalEvent }) => /^(Arrow|[+=-])/.test(originalEvent.key) && onMovedByHand());

  // Leaflet remembers the size of its container and would leave a part without tiles after the
  // container has grown.
  const resizing = new ResizeObserver(() => map.invalidateSize({ pan: false }));
  resizing.observe(frame);
  map.on('unload', () => resizing.disconnect());
  // A pin that is still moving would lag behind the map while it zooms.
  map.on('zoomstart', () => map.eachLayer((layer) => layer instanceof leaflet.Marker && glide(layer, 0)));
  return map;
}

/** Lets a picture of the ground lie over the edge of the next one, as a thin line would show between them. */
function coverEdge({ tile }: TileEvent): void {
  // Tiles are 256 pixels wide by default, so each overlaps the next by one pixel. The normal blend
  // mode lets one cover the other there instead of mixing their colours.
  Object.assign(tile.style, { width: '257px', height: '257px', mixBlendMode: 'normal' });
}

/**
 * Matches markers to pins by id. A known marker is kept and changed in place, so that it can glide
 * to its new position and its popup can stay open.
 */
function showPins(map: LeafletMap, shown: Map<string, ShownPin>, pins: MapPin[], onPress: (id: string) => void): void {
  for (const [id, { marker }] of shown) {
    if (pins.some((pin) => pin.id === id)) continue;
    marker.remove();
    shown.delete(id);
  }
  for (const pin of pins) {
    const known = shown.get(pin.id);
    // Holds just the fields that `iconOf` reads, so the icon is rebuilt only when one of them
    // changes. A missing field leaves a gap, as in "red,,true".
    const look = [pin.color, pin.icon, pin.isDot].join();
    const marker =
      known?.marker ??
      leaflet.marker(placeOf(pin.at), { icon: iconOf(pin), zIndexOffset: pin.icon ? ABOVE : 0 }).addTo(map);
    if (known && known.at !== pin.at) {
      // The transition has to be set before `setLatLng` changes the position, or the marker would
      // jump. Positions are compared as objects, not by their values.
      glide(marker, glideTime(known.at, pin.at));
      marker.setLatLng(placeOf(pin.at));
    }
    if (known && known.look !== look) marker.setIcon(iconOf(pin));
    marker.setOpacity(pin.isFaint ? 0.6 : 1);
    marker.getElement()?.setAttribute('aria-label', pin.title);
    // The popup and the click listener are bound once, with the marker. Binding them again on each
    // update would report one press several times.
    if (known) marker.setPopupContent(textsOf(pin));
    else marker.bindPopup(textsOf(pin), { closeButton: false }).on('click', () => onPress(pin.id));
    shown.set(pin.id, { marker, at: pin.at, look });
  }
}

/**
 * Leaflet places a marker by a CSS transform, so a transition on it makes the move smooth. A
 * duration of 0 removes the transition.
 */
function glide(marker: Marker, durationMs: number): void {
  const element = marker.getElement();
  if (element) element.style.transition = durationMs > 0 ? `transform ${durationMs}ms linear` : '';
}

/** Titles can contain names that users typed, so they are added as text and never as HTML. */
function textsOf({ title, description }: MapPin): HTMLElement {
  const texts = document.createElement('div');
  texts.dir = 'auto';
  texts.style.textAlign = 'start';
  for (const text of [title, description]) {
    if (!text) continue;
    const line = document.createElement('div');
    line.textContent = text;
    texts.append(line);
  }
  return texts;
}

const PIN_PATH = 'M14 0a14 14 0 0 0-14 14c0 9 14 24 14 24s14-15 14-24a14 14 0 0 0-14-14z';

/**
 * Chooses one of three looks: `isDot` comes first, even if there is an icon, then the drop shape
 * for a pin without an icon, then the round badge.
 */
function iconOf({ color, icon, isDot }: MapPin) {
  const badge = document.createElement('div');
  if (isDot) {
    Object.assign(badge.style, {
      boxSizing: 'border-box',
      width: '20px',
      height: '20px',
      borderRadius: '50%',
      border: '2px solid #fff',
      background: color,
    });
    // Without an `iconAnchor` Leaflet centres the icon on the place, so -10 is the top edge of a
    // dot that is 20 pixels high.
    return leaflet.divIcon({ html: badge, className: '', iconSize: [20, 20], popupAnchor: [0, -10] });
  }
  if (!icon) {
    badge.innerHTML = `<svg width="28" height="38"><path d="${PIN_PATH}"/><circle cx="14" cy="14" r="5" fill="#fff"/></svg>`;
    badge.style.color = color;
    badge.style.fill = 'currentColor';
    // The path ends in its tip at 14, 38, and the anchor puts that point on the place.
    return leaflet.divIcon({
      html: badge,
      className: '',
      iconSize: [28, 38],
      iconAnchor: [14, 38],
      popupAnchor: [0, -34],
    });
  }
  badge.textContent = String.fromCodePoint(Number(Ionicons.glyphMap[icon]));
  // The line height of 34 pixels is the height of 40 less two borders of 3, which centres the
  // sign.
  Object.assign(badge.style, {
    boxSizing: 'border-box',
    width: '40px',
    height: '40px',
    borderRadius: '50%',
    border: '3px solid #fff',
    background: color,
    color: '#fff',
    font: '20px/34px ionicons',
    textAlign: 'center',
  });
  return leaflet.divIcon({ html: badge, className: '', iconSize: [40, 40], popupAnchor: [0, -20] });
}
