import {
  type ComponentType,
  type ReactNode,
  type Ref,
  use,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { ScrollView, type ScrollViewInstance, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { useIsUncovered } from '../dialogs/ToastLayer';
import { leftToRight } from '../locale/locale';
import { noteEarlyTap } from '../widgets/PressShield';
import { PressGuard, PressGuardContext } from './pressGuard';

export type SteadyScrollProps = ScrollViewProps & {
  ref?: Ref<ScrollViewInstance>;
  /** For a form: keeps the focused text field above the keyboard. */
  hasFields?: boolean;
  /** Another scroll view component to use, such as an animated one. */
  as?: ComponentType<ScrollViewProps & { ref?: Ref<ScrollViewInstance> }>;
  children?: ReactNode;
};

const readsOn = { minIndexForVisible: 0 };

/**
 * The scroll view of the whole app. When content above the visible part appears or disappears, the visible part stays
 * in place, except at the top, where the user sees what appears. A control that moves by itself cannot be pressed for a
 * moment: see `PressGuard`.
 */
export function SteadyScroll({ ref, hasFields = false, as, children, ...props }: SteadyScrollProps) {
  const outer = use(PressGuardContext);
  const [guard] = useState(() => new PressGuard(outer));
  useLayoutEffect(() => guard.open(), [guard]);
  const scroll = useRef<ScrollViewInstance>(null);
  // Set once. What follows the scroll offset listens anew for each `ref`, and would miss the scroll that led to it.
  useImperativeHandle(ref, () => scroll.current as ScrollViewInstance, []);
  useLayoutEffect(() => {
    guard.scrollTo = (y, animated) => scroll.current?.scrollTo({ y, animated });
  }, [guard]);
  const Scroll = as ?? (hasFields ? KeyboardAwareScrollView : ScrollView);
  // Long lists say by themselves what stays in place.
  const isSteady = !props.horizontal && !('maintainVisibleContentPosition' in props);

  return (
    <PressGuardContext value={guard}>
      <Scroll
        ref={scroll}
        maintainVisibleContentPosition={isSteady ? readsOn : undefined}
        keyboardShouldPersistTaps="handled"
        // Without this, browsers report only the start and the end of a swipe, and long lists stay empty in between.
        scrollEventThrottle={16}
        {...(hasFields && { bottomOffset: 48, disableScrollOnKeyboardHide: true })}
        {...props}
        onLayout={(event) => {
          guard.layoutChanged();
          props.onLayout?.(event);
        }}
        onContentSizeChange={(width, height) => {
          guard.layoutChanged();
          props.onContentSizeChange?.(width, height);
        }}
        onScroll={(event) => {
          guard.scrolled();
          props.onScroll?.(event);
        }}
      >
        {/* Android holds the first visible part in place. At the top that is this one, which nothing can push down. */}
        {isSteady && <View style={styles.top} />}
        {children}
        <Shield guard={guard} />
      </Scroll>
    </PressGuardContext>
  );
}

/** Guards the buttons in a modal, as `SteadyScroll` does for those on a page. */
export function SteadyLayer({ children }: { children: ReactNode }) {
  const [guard] = useState(() => new PressGuard(undefined, false));
  useLayoutEffect(() => guard.open(), [guard]);
  return (
    <PressGuardContext value={guard}>
      {children}
      <Shield guard={guard} />
    </PressGuardContext>
  );
}

function Shield({ guard }: { guard: PressGuard }) {
  const shielded = useSyncExternalStore(guard.subscribe, guard.getShielded);
  const isUncovered = useIsUncovered();
  useLayoutEffect(() => guard.cover(!isUncovered), [guard, isUncovered]);
  return (
    <View
      ref={(surface) => {
        guard.surface = surface;
      }}
      collapsable={false}
      style={[styles.surface, leftToRight]}
    >
      {shielded.map((box, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: all are alike, and while a list changes, two may share a place.
          key={index}
          testID="press-shield"
          aria-hidden
          collapsable={false}
          style={[styles.shield, box]}
          onStartShouldSetResponder={() => {
            noteEarlyTap();
            return false;
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  surface: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  shield: { position: 'absolute' },
  top: { position: 'absolute', top: 0, height: 16 },
});
