import { withoutDirectionMarks } from './directionMarks';

const MARKS = { ltr: '\u200E', rtl: '\u200F' };

/** The direction mark to put before a text that is made of several parts, whatever its first letter is. */
export const paragraphMark = (direction: 'ltr' | 'rtl'): string => MARKS[direction];

/** Isolated parts, which do not affect the direction of the text around them. */
const ISOLATED = /[\u2066-\u2068][^\u2069]*\u2069/g;
const FIRST_STRONG = /[\u200E\u200F]|\p{L}/u;
const RIGHT_TO_LEFT = /[\u200F\p{Script=Arabic}\p{Script=Hebrew}]/u;
/** Texts that read the same without marks. On an Arabic screen, those of "+963 933 123" keep its groups in order. */
const KEEPS_ITS_ORDER = /\p{L}|^\d+(?:[-.,:/]\d+)*$/u;

/**
 * Android lays out each paragraph by its first letter and ignores the style. Where that would give the wrong direction,
 * a direction mark is added in front. Other apps find nothing by a reference with such marks: where a text can be copied,
 * a paragraph without Arabic letters has none at all.
 */
export function inParagraphDirection(text: string, direction: 'ltr' | 'rtl', isCopied = false): string {
  return text
    .split('\n')
    .map((paragraph) => {
      const bare = isCopied ? withoutDirectionMarks(paragraph) : '';
      if (KEEPS_ITS_ORDER.test(bare) && !RIGHT_TO_LEFT.test(bare)) return bare;
      return directionOf(paragraph) === direction ? paragraph : MARKS[direction] + paragraph;
    })
    .join('\n');
}

function directionOf(paragraph: string): 'ltr' | 'rtl' {
  const [strong = ''] = FIRST_STRONG.exec(paragraph.replace(ISOLATED, '')) ?? [];
  return RIGHT_TO_LEFT.test(strong) ? 'rtl' : 'ltr';
}
