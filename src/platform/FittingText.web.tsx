import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FittingTextProps } from './FittingText';

/** Nobody reads smaller letters. */
const SMALLEST = 6;

/** Browsers have no such text: the line is measured in its full size, at first and whenever its place changes. */
export function FittingText(props: FittingTextProps) {
  const line = useRef<ComponentRef<typeof Text>>(null);
  const { fontSize } = StyleSheet.flatten(props.style) ?? {};
  const fullSize = fontSize === undefined ? '' : `${fontSize}px`;

  useLayoutEffect(() => {
    const element: unknown = line.current;
    if (!(element instanceof HTMLElement)) return;
    const observer = new ResizeObserver(() => {
      element.style.fontSize = fullSize;
      // Measured to the fraction: by its rounded sizes, a line can pass for fitting and still be cut off.
      const text = document.createRange();
      text.selectNodeContents(element);
      const room = element.getBoundingClientRect().width;
      let size = Number.parseFloat(getComputedStyle(element).fontSize);
      // Letters are fitted to whole pixels and do not shrink in step with their size, so one step may not be enough.
      for (let share = shareOf(text, room); share < 1 && size > SMALLEST; share = shareOf(text, room)) {
        size *= Math.min(share, 0.98);
        element.style.fontSize = `${size}px`;
      }
    });
    observer.observe(element);
    return () => observer.disconnect();
  });

  return <Text {...props} ref={line} numberOfLines={1} />;
}

/** How much of the text there is room for. */
function shareOf(text: Range, room: number): number {
  return room / text.getBoundingClientRect().width;
}
