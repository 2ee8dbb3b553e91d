import type { ComponentProps, ReactNode } from 'react';
import { Text as PlatformText, StyleSheet, type TextStyle } from 'react-native';
import { hasArabicLetters } from '@/core/market';
import { FittingText } from '@/platform/FittingText';
import { layoutDirection } from '@/platform/layoutDirection';
import { inParagraphDirection, paragraphMark } from '@/platform/paragraphDirection';
import { systemFaceFor } from '../theme/fonts';

export type TextProps = ComponentProps<typeof PlatformText> & {
  /** For amounts and titles: keeps the text on one line, and shrinks the letters if it would not fit. */
  fits?: boolean;
};

/**
 * Replaces the platform's `Text` everywhere. Android derives the direction of a text from its first letter; this one
 * keeps the direction of its style or of the app. It also gives Arabic words in an English app the right weight.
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

/** The text of the children, or undefined if they contain other `Text` elements, which take care of themselves. */
function wordsOf(children: ReactNode): string | undefined {
  if (typeof children === 'string') return children;
  if (typeof children === 'number') return String(children);
  if (children == null || typeof children === 'boolean') return '';
  if (!Array.isArray(children)) return undefined;
  const parts = children.map(wordsOf);
  return parts.every((part) => part !== undefined) ? parts.join('') : undefined;
}
