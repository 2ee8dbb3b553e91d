/** A browser goes by the style. */
export const inParagraphDirection = (text: string, _direction: 'ltr' | 'rtl'): string => text;
export const paragraphMark = (_direction: 'ltr' | 'rtl'): string => '';
