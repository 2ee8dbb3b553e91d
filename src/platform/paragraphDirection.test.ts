/**
 * Checks which invisible marks `inParagraphDirection` adds or drops for an English and an Arabic
 * app, using the real module even where a mock is set up.
 */
const { inParagraphDirection } = jest.requireActual('./paragraphDirection');

/** Shows the invisible marks: > and < in front of what is led to the right or to the left. */
const marked = (text: string) => text.replaceAll('\u200E', '>').replaceAll('\u200F', '<');

// Each line is judged by itself: in the last row, the English app marks only the Arabic line and
// the Arabic app only the English one.
test.each([
  ['Orders', 'Orders', '<Orders'],
  ['مطعم الياسمين, 12 Baghdad St', '>مطعم الياسمين, 12 Baghdad St', 'مطعم الياسمين, 12 Baghdad St'],
  ['12:30', '12:30', '<12:30'],
  ['\u2068مطعم\u2069 is open', '\u2068مطعم\u2069 is open', '<\u2068مطعم\u2069 is open'],
  ['دمشق\nDamascus', '>دمشق\nDamascus', 'دمشق\n<Damascus'],
])('%j runs in the direction of the app', (text, english, arabic) => {
  expect(marked(inParagraphDirection(text, 'ltr'))).toBe(english);
  expect(marked(inParagraphDirection(text, 'rtl'))).toBe(arabic);
});

// Marks around the whole text go if it reads the same without them. The phone number keeps its
// own, and so does a code inside a sentence.
test.each([
  ['\u2068TX-12/4\u2069', 'TX-12/4'],
  ['\u20662026-1234\u2069', '2026-1234'],
  ['\u2066+963 933 123 456\u2069', '<\u2066+963 933 123 456\u2069'],
  ['حوالة \u2066TX-1\u2069', 'حوالة \u2066TX-1\u2069'],
])('%j can be copied from an Arabic screen without invisible marks, unless it needs them', (text, arabic) => {
  expect(marked(inParagraphDirection(text, 'rtl', true))).toBe(arabic);
});
