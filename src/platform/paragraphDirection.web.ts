/** Browsers follow the style, so no marks are needed. */
export const inParagraphDirection = (text: string, _direction: 'ltr' | 'rtl'): string => text;
export const paragraphMark = (_direction: 'ltr' | 'rtl'): string => '';
