import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FittingTextProps } from './FittingText';

/** The smallest font size. Smaller letters would be unreadable. */
const SMALLEST = 6;

/** Browsers cannot shrink text to fit, so the line is measured whenever its place changes. */
export function FittingText(props: FittingTextProps) {
  const line = useRef<ComponentRef<typeof Text>>(null);
  const { fontSize } = StyleSheet.flatten(props.style) ?? {};
  const fullSize = fontSize === undefined ? '' : `${fontSize}px`;

  useLayoutEffect(() => {
    const element: unknown = line.current;
    if (!(element instanceof HTMLElement)) return;
    const observer = new ResizeObserver(() => {
      element.style.fontSize = fullSize;
      // A range is measured in fractions of a pixel. With rounded sizes, a line could seem to fit and still be cut off.
      const text = document.createRange();
      text.selectNodeContents(element);
      const room = element.getBoundingClientRect().width;
      let size = Number.parseFloat(getComputedStyle(element).fontSize);
      // Letters snap to whole pixels and do not shrink exactly with the font size, so several steps may be needed.
      for (let share = shareOf(text, room); share < 1 && size > SMALLEST; share = shareOf(text, room)) {
        size = Math.max(SMALLEST, size * Math.min(share, 0.98));
        element.style.fontSize = `${size}px`;
      }
    });
    observer.observe(element);
    // Once its letters have shrunk, a line may be only as wide as they are. Then only the window tells of new room.
    observer.observe(document.documentElement);
    return () => observer.disconnect();
  });

  return <Text {...props} ref={line} numberOfLines={1} />;
}

/** The available width as a share of the width that the text needs. */
function shareOf(text: Range, room: number): number {
  return room / text.getBoundingClientRect().width;
}
