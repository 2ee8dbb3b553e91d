const MARKS = { ltr: '\u200E', rtl: '\u200F' };

/** In front of a text that is put together of several, whatever they begin with. */
export const paragraphMark = (direction: 'ltr' | 'rtl'): string => MARKS[direction];

/** What has a direction of its own inside the text says nothing of the text's. */
const ISOLATED = /[\u2066-\u2068][^\u2069]*\u2069/g;
const FIRST_STRONG = /[\u200E\u200F]|\p{L}/u;
const RIGHT_TO_LEFT = /[\u200F\p{Script=Arabic}\p{Script=Hebrew}]/u;

/**
 * Android lays out each paragraph in the direction of its first letter, whatever the style says. The mark of the wanted
 * direction goes in front where that letter would lead it another way.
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
