/** Whether a text can be an email address. Blanks around it come from the keyboard, and are no fault. */
export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@.]+(?:\.[^\s@.]+)+$/.test(text.trim());
