import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { Text } from 'react-native';
import type { FittingTextProps } from './FittingText';

/** Browsers have no such text: the line is measured in its full size, at first and whenever its place changes. */
export function FittingText(props: FittingTextProps) {
  const line = useRef<ComponentRef<typeof Text>>(null);

  useLayoutEffect(() => {
    const element: unknown = line.current;
    if (!(element instanceof HTMLElement)) return;
    const observer = new ResizeObserver(() => {
      element.style.fontSize = '';
      // Measured to the fraction: by its rounded sizes, a line can pass for fitting and still be cut off.
      const text = document.createRange();
      text.selectNodeContents(element);
      const share = element.getBoundingClientRect().width / text.getBoundingClientRect().width;
      if (share >= 1) return;
      const fullSize = Number.parseFloat(getComputedStyle(element).fontSize);
      element.style.fontSize = `${fullSize * share * 0.99}px`;
    });
    observer.observe(element);
    return () => observer.disconnect();
  });

  return <Text {...props} ref={line} numberOfLines={1} />;
}
