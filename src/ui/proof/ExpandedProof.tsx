/*
 * Shows one picture over the whole screen and turns touches and buttons into a zoom and a
 * position. What was last asked for is kept in state, and each draw limits it anew to the measured
 * canvas before it moves the picture. A touch first passes through the threshold check, then the
 * canvas takes it over, and each further move is reckoned from where the gesture began. The two
 * refs carry the gesture between events without a redraw, so only a new wanted viewport or canvas
 * size changes what is seen.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { inOwnDirection, leftToRight } from '../locale/locale';
import { font } from '../theme/fonts';
import { ActionPressable } from '../widgets/ActionPressable';
import { ProofImage } from './ProofImage';
import { proofCopy } from './proof.copy';
import {
  constrainProofViewport,
  type FingerPositions,
  fingerPositionsOf,
  followFingers,
  originalSize,
  type ProofViewport,
} from './proofViewport';

type ExpandedProofProps = { uri: string; label: string; cacheKey?: string; close: () => void };

/**
 * Six steps lead from the original size to the limit of 4. A seventh changes nothing.
 */
const STEP = 0.5;
/** Points that a resting finger may move without dragging the picture. */
const DRAG_THRESHOLD = 5;

/** Shows a picture on a dark screen, where it can be zoomed and moved. */
export function ExpandedProof({ uri, label, cacheKey, close }: ExpandedProofProps) {
  const { language } = useI18n();
  const copy = proofCopy[language];
  const { top, bottom } = useSafeAreaInsets();
  // Stands in until the first layout. At scale 1 no offset is allowed on a canvas of any size, so
  // the picture lies right before it is measured.
  const [canvas, setCanvas] = useState({ width: 1, height: 1 });
  // May lie outside the limits once the canvas changes its size, so draw from `viewport` and not
  // from this.
  const [wanted, setWanted] = useState(originalSize);
  const touchedAt = useRef<FingerPositions>(null);
  // `grip` and `from` are the fingers and the viewport at the start of the gesture, `now` is its
  // latest result. `now` is needed because a further event may come before the last one is drawn.
  const held = useRef<{ grip: FingerPositions; from: ProofViewport; now: ProofViewport }>(null);

  const viewport = constrainProofViewport(wanted, canvas);
  // Starts from the viewport that is seen, not from the wanted one. Zooming out may leave the
  // stored position too far out: on a canvas 300 wide, x = 300 at scale 3 is drawn as 225 at scale
  // 2.5.
  const zoom = (scale: number) =>
    setWanted({ ...viewport, scale: constrainProofViewport({ ...viewport, scale }, canvas).scale });

  /** Each change in the number of fingers starts a new gesture, so that a drag turns into a pinch without a jump. */
  function follow({ nativeEvent }: GestureResponderEvent) {
    const grip = fingerPositionsOf(nativeEvent.touches);
    const last = held.current;
    // Also true for the first move after a grant, when nothing is held. That event only sets the
    // starting point, and the picture does not move yet.
    if (last?.grip.fingers !== grip.fingers) {
      const from = last?.now ?? viewport;
      held.current = { grip, from, now: from };
      return;
    }
    // Reckoned from the start of the gesture and not from the last move, so limits do not add up.
    // A finger that went past the edge has to come back as far before the picture follows again.
    last.now = constrainProofViewport(followFingers(last.from, last.grip, grip), canvas);
    setWanted(last.now);
  }

  function startsToMove({ nativeEvent }: GestureResponderEvent): boolean {
    const { fingers, x, y } = fingerPositionsOf(nativeEvent.touches);
    const from = touchedAt.current ?? { x, y };
    // Adds the way across and the way down: 3 and 2 points are still a resting finger, 3 and 3 are
    // a drag. Two fingers count at once.
    return fingers > 1 || Math.abs(x - from.x) + Math.abs(y - from.y) > DRAG_THRESHOLD;
  }

  return (
    <View style={[styles.screen, { paddingTop: top + 12, paddingBottom: bottom + 12 }]}>
      <View style={styles.row}>
        <Text role="heading" style={styles.title}>
          {label}
        </Text>
        <ActionPressable label={copy.close} onPress={close} style={styles.button}>
          <Ionicons name="close" size={24} color="#FFFFFF" />
        </ActionPressable>
      </View>
      <View
        testID="proof-canvas"
        style={styles.canvas}
        onLayout={({ nativeEvent }) => setCanvas(nativeEvent.layout)}
        onStartShouldSetResponder={({ nativeEvent }) => {
          // Only notes where the touch began. The canvas claims it later, once `startsToMove`
          // agrees.
          touchedAt.current = fingerPositionsOf(nativeEvent.touches);
          return false;
        }}
        onMoveShouldSetResponder={startsToMove}
        onResponderGrant={() => {
          // The buttons may have changed the zoom since the last gesture. With the old start still
          // held, a new drag with as many fingers would jump back to it.
          held.current = null;
        }}
        onResponderMove={follow}
        onResponderTerminationRequest={() => false}
      >
        <View
          style={[
            styles.picture,
            { transform: [{ translateX: viewport.x }, { translateY: viewport.y }, { scale: viewport.scale }] },
          ]}
        >
          <ProofImage uri={uri} label={label} cacheKey={cacheKey} expanded />
        </View>
      </View>
      <Text style={styles.hint}>{copy.hint}</Text>
      <View style={[styles.row, styles.controls, leftToRight]}>
        <ActionPressable label="−" onPress={() => zoom(viewport.scale - STEP)} style={styles.button}>
          <Ionicons name="remove" size={24} color="#FFFFFF" />
        </ActionPressable>
        <ActionPressable label={copy.reset} onPress={() => setWanted(originalSize)} style={styles.reset}>
          <Text style={styles.caption}>
            {`${copy.reset} · ${inOwnDirection(`${Math.round(viewport.scale * 100)}%`)}`}
          </Text>
        </ActionPressable>
        <ActionPressable label="+" onPress={() => zoom(viewport.scale + STEP)} style={styles.button}>
          <Ionicons name="add" size={24} color="#FFFFFF" />
        </ActionPressable>
      </View>
    </View>
  );
}

/**
 * The canvas cuts off whatever the magnified picture covers beyond it, so the title and the
 * buttons stay in view.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, gap: 10, paddingHorizontal: 16, backgroundColor: '#050B14' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { ...font.bold, flex: 1, color: '#FFFFFF', fontSize: 17, lineHeight: 27 },
  canvas: { flex: 1, overflow: 'hidden' },
  picture: { flex: 1 },
  hint: { ...font.regular, color: '#B6C5DA', fontSize: 13, lineHeight: 21, textAlign: 'center' },
  controls: { justifyContent: 'center' },
  button: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: '#1B2A40',
  },
  reset: { justifyContent: 'center', paddingHorizontal: 18, borderRadius: 23, backgroundColor: '#1B2A40' },
  caption: { ...font.semibold, color: '#FFFFFF', fontSize: 14, lineHeight: 23 },
});
