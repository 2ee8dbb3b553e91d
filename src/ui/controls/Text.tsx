import type { ComponentProps, ReactNode } from 'react';
import { Text as PlatformText, StyleSheet, type TextStyle } from 'react-native';
import { FittingText } from '@/platform/FittingText';
import { layoutDirection } from '@/platform/layoutDirection';
import { inParagraphDirection, paragraphMark } from '@/platform/paragraphDirection';
import { hasArabicLetters } from '../locale/locale';
import { systemFaceFor } from '../theme/fonts';

export type TextProps = ComponentProps<typeof PlatformText> & {
  /** One line that is written smaller where it would not fit. Amounts and titles are never cut off. */
  fits?: boolean;
};

/**
 * Every text of the app. It runs in the direction of its style, or in the app's, whatever letter it begins with, and
 * Arabic names are as bold as what stands around them.
 */
export function Text({ fits = false, style, children, ...text }: TextProps) {
  const words = wordsOf(children);
  const look = StyleSheet.flatten(style) ?? {};
  const direction = directionOf(look);
  const face = systemFaceFor(look);
  const Line = fits ? FittingText : PlatformText;
  return (
    <Line {...text} style={face && words && hasArabicLetters(words) ? [style, face] : style}>
      {words === undefined ? (
        <>
          {paragraphMark(direction)}
          {children}
        </>
      ) : (
        inParagraphDirection(words, direction)
      )}
    </Line>
  );
}

function directionOf({ writingDirection = 'auto' }: TextStyle): 'ltr' | 'rtl' {
  if (writingDirection !== 'auto') return writingDirection;
  return layoutDirection.isRightToLeft() ? 'rtl' : 'ltr';
}

/** Nothing for a text that holds other texts: each of them is one of these by itself. */
function wordsOf(children: ReactNode): string | undefined {
  if (typeof children === 'string') return children;
  if (typeof children === 'number') return String(children);
  if (children == null || typeof children === 'boolean') return '';
  if (!Array.isArray(children)) return undefined;
  const parts = children.map(wordsOf);
  return parts.every((part) => part !== undefined) ? parts.join('') : undefined;
}
