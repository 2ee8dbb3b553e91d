const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/**
 * The text without the invisible signs that keep numbers and Latin words in order on an Arabic screen. What is copied from
 * a message or from this app brings them along; elsewhere they make a correct number or e-mail address a wrong one.
 */
export const withoutDirectionMarks = (text: string): string => text.replace(DIRECTION_MARKS, '');
