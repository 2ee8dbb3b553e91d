/** Text as the user reads it: without direction marks, and with ordinary spaces in place of non-breaking ones. */
export const plain = (text: string) => text.replace(/[\u2066-\u2069\u200e\u200f]/g, '').replaceAll('\u00a0', ' ');
