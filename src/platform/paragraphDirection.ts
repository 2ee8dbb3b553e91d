const MARKS = { ltr: '\u200E', rtl: '\u200F' };

/** The direction mark to put before a text that is made of several parts, whatever its first letter is. */
export const paragraphMark = (direction: 'ltr' | 'rtl'): string => MARKS[direction];

/** Isolated parts, which do not affect the direction of the text around them. */
const ISOLATED = /[\u2066-\u2068][^\u2069]*\u2069/g;
const FIRST_STRONG = /[\u200E\u200F]|\p{L}/u;
const RIGHT_TO_LEFT = /[\u200F\p{Script=Arabic}\p{Script=Hebrew}]/u;

/**
 * Android lays out each paragraph by its first letter and ignores the style. Where that would give the wrong direction,
 * a direction mark is added in front.
 */
export function inParagraphDirection(text: string, direction: 'ltr' | 'rtl'): string {
  return text
    .split('\n')
    .map((paragraph) => (directionOf(paragraph) === direction ? paragraph : MARKS[direction] + paragraph))
    .join('\n');
}

function directionOf(paragraph: string): 'ltr' | 'rtl' {
  const [strong = ''] = FIRST_STRONG.exec(paragraph.replace(ISOLATED, '')) ?? [];
  return RIGHT_TO_LEFT.test(strong) ? 'rtl' : 'ltr';
}
