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

/** The direction of the app's texts. It is decided once, as a change of language restarts the app. */
const appDirection = layoutDirection.isRightToLeft() ? 'rtl' : 'ltr';
const inAppDirection: TextStyle = { writingDirection: appDirection, textAlign: 'start' };

/**
 * Replaces the platform's `Text` everywhere. Android derives the direction of a text from its first letter; this one
 * runs in the direction of the app unless its style says otherwise. With the direction 'auto' it gets no marks, so that a
 * number or a link can be copied from it. It also gives Arabic words in an English app the right weight.
 */
export function Text({ fits = false, style, children, ...text }: TextProps) {
  const words = wordsOf(children);
  const look = StyleSheet.flatten([inAppDirection, style]) ?? {};
  const direction = look.writingDirection === 'rtl' ? 'rtl' : 'ltr';
  const face = systemFaceFor(look);
  const Line = fits ? FittingText : PlatformText;
  return (
    <Line
      // In a browser, the role is enough. On a phone, it says nothing when the text appears.
      accessibilityLiveRegion={text.role === 'alert' ? 'polite' : undefined}
      {...text}
      style={[inAppDirection, style, face && words && hasArabicLetters(words) ? face : undefined]}
    >
      {look.writingDirection === 'auto' ? (
        children
      ) : words === undefined ? (
        <>
          {paragraphMark(direction)}
          {children}
        </>
      ) : (
        inParagraphDirection(words, direction, text.selectable)
      )}
    </Line>
  );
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
