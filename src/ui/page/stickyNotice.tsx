import { type ComponentProps, type ReactNode, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet, View, type ViewStyle } from 'react-native';
import { type Read, ReadNotice, type ReadPlaceholder } from '../reads/ReadView';
import { spacing } from '../theme/baseTokens';

type StickyNoticeProps = {
  read: Read;
  failure: ComponentProps<typeof ReadPlaceholder>['failure'];
  heading: ReactNode;
};

/**
 * Heading of a list, with a notice below it when the list could not be read again. Once that place is scrolled out of
 * view, the notice lies over the top of the list, so that old rows are not taken for current ones.
 */
export function useStickyNotice({ read, failure, heading }: StickyNoticeProps) {
  const noticeTop = useRef(0);
  const [isPast, setPast] = useState(false);
  // While the user reads further down, the notice in the heading must not appear or disappear: that would move the
  // rows.
  const isError = useFrozenWhile(read.isError, isPast);
  // Not a copy of the whole read: its other fields change with each poll, and would draw the list again.
  const { data, error, errorUpdateCount, refetch } = read;
  return {
    top: (
      <>
        {heading && (
          <View
            style={styles.heading}
            onLayout={({ nativeEvent }) => {
              noticeTop.current = nativeEvent.layout.height + spacing.md;
            }}
          >
            {heading}
          </View>
        )}
        <ReadNotice read={{ data, error, errorUpdateCount, refetch, isError }} failure={failure} />
      </>
    ),
    notice: isPast && <ReadNotice read={read} failure={failure} />,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setPast(nativeEvent.contentOffset.y > noticeTop.current),
  };
}

/** Returns the last value from before `isHeld` became true, for as long as it is true. */
function useFrozenWhile<Value>(value: Value, isHeld: boolean): Value {
  const [held, setHeld] = useState(value);
  if (isHeld) return held;
  if (held !== value) setHeld(value);
  return value;
}

/** Lies over the top of a scroll view. Touches beside its content reach the list. `page` comes from `usePageFrame`. */
export function TopOverlay({ page, children }: { page: ViewStyle; children: ReactNode }) {
  const { maxWidth, paddingHorizontal, paddingTop } = page;
  return <View style={[styles.over, { top: paddingTop, maxWidth, paddingHorizontal }]}>{children}</View>;
}

const styles = StyleSheet.create({
  heading: { gap: spacing.md },
  over: {
    position: 'absolute',
    gap: spacing.sm,
    width: '100%',
    alignSelf: 'center',
    pointerEvents: 'box-none',
  },
});
