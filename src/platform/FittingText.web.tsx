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
      const share = element.clientWidth / element.scrollWidth;
      if (share < 1) element.style.fontSize = `${Number.parseFloat(getComputedStyle(element).fontSize) * share}px`;
    });
    observer.observe(element);
    return () => observer.disconnect();
  });

  return <Text {...props} ref={line} numberOfLines={1} />;
}
