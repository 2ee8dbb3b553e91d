import { type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  measure,
  scrollTo,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useFrameCallback,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { leftToRight } from '@/ui/locale/locale';
import { PressGuardContext } from '@/ui/page/pressGuard';
import { cardAt, drifted, offsetOfCard, railCopies, wrapped } from './railMotion';

const REST_AFTER_DRAG_MS = 900;
const REST_AFTER_TOUCH_MS = 650;
const REST_AFTER_JUMP_MS = 900;
const LOOK_EVERY_MS = 500;
const NONE = -1;

export type PromotionRailHandle = { select: (index: number) => void };

type ContinuousPromotionRailProps = {
  ref?: Ref<PromotionRailHandle>;
  count: number;
  /** Distance from the start of one card to the start of the next. */
  stride: number;
  width: number;
  /**
   * Reverses the direction of the drift. The cards lie from left to right in both languages, so that scroll offsets
   * mean the same.
   */
  rtl: boolean;
  /** Whether the rail drifts by itself. Otherwise only the user moves it. */
  running: boolean;
  onIndex: (index: number) => void;
  renderCard: (index: number) => ReactNode;
};

/**
 * Cards that drift past in an endless loop. For other cards or another width, the owner gives the rail another `key`.
 */
export function ContinuousPromotionRail({
  ref,
  count,
  stride,
  width,
  rtl,
  running,
  onIndex,
  renderCard,
}: ContinuousPromotionRailProps) {
  const { height: windowHeight } = useWindowDimensions();
  const cycle = count * stride;
  const isEndless = count > 1;
  const start = isEndless ? offsetOfCard(0, stride, cycle) : 0;

  const rail = useAnimatedRef<Animated.ScrollView>();
  const offset = useSharedValue(start);
  const isTouched = useSharedValue(false);
  const isDragged = useSharedValue(false);
  const restMs = useSharedValue(0);
  const lastIndex = useSharedValue(NONE);
  // A first jump to the start, because some platforms ignore `contentOffset`.
  const requested = useSharedValue(isEndless ? 0 : NONE);
  const isSeen = useSharedValue(true);
  const lookInMs = useSharedValue(0);
  // Without a drift, the frame callback runs only while there is something to do.
  const [isAwake, setAwake] = useState(false);

  function moveTo(position: number) {
    'worklet';
    offset.set(position);
    scrollTo(rail, position, 0, false);
  }

  /** Checks from time to time whether the rail is still on the screen, or the page has been scrolled past it. */
  function look(frameMs: number) {
    'worklet';
    lookInMs.set(lookInMs.get() - frameMs);
    if (lookInMs.get() > 0) return;
    lookInMs.set(LOOK_EVERY_MS);
    const place = measure(rail);
    isSeen.set(place === null || (place.pageY < windowHeight && place.pageY + place.height > 0));
  }

  const frames = useFrameCallback(({ timeSincePreviousFrame }) => {
    const frameMs = timeSincePreviousFrame ?? 0;
    const isHeld = isTouched.get() || isDragged.get();
    restMs.set(Math.max(0, restMs.get() - frameMs));

    if (requested.get() !== NONE) {
      moveTo(offsetOfCard(requested.get(), stride, cycle));
      requested.set(NONE);
      restMs.set(REST_AFTER_JUMP_MS);
    } else if (isEndless && !isHeld) {
      look(frameMs);
      const mayDrift = running && isSeen.get() && restMs.get() === 0;
      const next = wrapped(mayDrift ? drifted(offset.get(), frameMs, rtl) : offset.get(), cycle);
      if (next !== offset.get()) moveTo(next);
    }

    const index = cardAt(offset.get(), stride, count);
    if (index !== lastIndex.get()) {
      lastIndex.set(index);
      scheduleOnRN(onIndex, index);
    }
    if (!running && !isHeld && restMs.get() === 0) scheduleOnRN(setAwake, false);
  }, false);

  useEffect(() => frames.setActive(count > 0 && (running || isAwake)), [frames, count, running, isAwake]);

  useImperativeHandle(ref, () => ({
    select(index) {
      requested.set(index);
      setAwake(true);
    },
  }));

  const onScroll = useAnimatedScrollHandler({
    // While the rail rests it does not move itself, so any scrolling then is the momentum of the user's swipe.
    onScroll({ contentOffset }) {
      if (isTouched.get() || isDragged.get() || restMs.get() > 0) offset.set(contentOffset.x);
    },
    onBeginDrag({ contentOffset }) {
      isDragged.set(true);
      offset.set(contentOffset.x);
    },
    onEndDrag({ contentOffset }) {
      isDragged.set(false);
      offset.set(contentOffset.x);
      restMs.set(REST_AFTER_DRAG_MS);
    },
    onMomentumBegin() {
      isDragged.set(true);
    },
    onMomentumEnd({ contentOffset }) {
      isDragged.set(false);
      offset.set(contentOffset.x);
      restMs.set(REST_AFTER_TOUCH_MS);
    },
  });

  function touch() {
    isTouched.set(true);
    setAwake(true);
  }

  function letGo() {
    isTouched.set(false);
    restMs.set(REST_AFTER_TOUCH_MS);
    setAwake(true);
  }

  const copies = isEndless ? railCopies(cycle, width) : 1;
  const slots = Array.from({ length: copies * count }, (_, slot) => slot);

  return (
    // Switches off the guard against content that moves under a finger: these cards always move.
    <PressGuardContext value={undefined}>
      <Animated.ScrollView
        ref={rail}
        horizontal
        scrollEnabled={isEndless}
        bounces={false}
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        contentOffset={{ x: start, y: 0 }}
        onContentSizeChange={() => setAwake(true)}
        onScroll={onScroll}
        onTouchStart={touch}
        onTouchEnd={letGo}
        onTouchCancel={letGo}
        style={[leftToRight, { width }]}
        contentContainerStyle={leftToRight}
      >
        {slots.map((slot) => (
          // Screen readers find each card once, in the copy to which `select` jumps.
          <View
            key={slot}
            aria-hidden={isEndless && Math.floor(slot / count) !== 1}
            style={[styles.slot, leftToRight, { width: stride }]}
          >
            {renderCard(slot % count)}
          </View>
        ))}
      </Animated.ScrollView>
    </PressGuardContext>
  );
}

// A card is narrower than its slot: the rest is the gap to the next card.
const styles = StyleSheet.create({ slot: { alignItems: 'flex-start' } });
