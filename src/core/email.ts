/** Whether a text can be an email address. Blanks around it come from the keyboard, and are no fault. */
export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@.]+(?:\.[^\s@.]+)+$/.test(text.trim());

/** Whether something else was typed. An empty field is no fault where the address is optional. */
export const isFaultyEmail = (text = ''): boolean => text.trim() !== '' && !isEmail(text);
