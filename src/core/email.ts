/** What is copied together with an address, as in "<name@example.com>," or "mailto:name@example.com". */
const COPIED = /[,،;؛:()<>[\]]/;

/**
 * Whether a text can be an email address, which may be written in any letters. Blanks around it come from the keyboard,
 * and are no fault.
 */
export const isEmail = (text: string): boolean =>
  /^[^\s@]+@[^\s@.]+(?:\.[^\s@.]+)+$/.test(text.trim()) && !COPIED.test(text);

/** Whether something else was typed. An empty field is no fault where the address is optional. */
export const isFaultyEmail = (text = ''): boolean => text.trim() !== '' && !isEmail(text);
