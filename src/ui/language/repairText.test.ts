/*
 * Checks that damaged texts come back whole and that sound or undecodable ones pass through
 * unchanged. Windows-1252 samples are written as escapes, because damage() can only produce the
 * Latin-1 reading.
 */
import { repairRecordStrings, repairText } from './repairText';

/** Damages a text by reading its UTF-8 bytes as Latin-1, once or several times. */
function damage(text: string, times = 1): string {
  let damaged = text;
  for (let time = 0; time < times; time += 1) damaged = Buffer.from(damaged, 'utf8').toString('latin1');
  return damaged;
}

// In the last row, seven layers of damage meet the limit of six passes, so one layer remains.
test.each([
  ['an Arabic word read as Latin-1', damage('نولتو'), 'نولتو'],
  ['an accented letter', '\u00C3\u00A9', 'é'],
  ['the same letter damaged twice, by way of Windows-1252', '\u00C3\u0192\u00C2\u00A9', 'é'],
  ['a typographic apostrophe read as Windows-1252', 'We\u00E2\u20AC\u2122ll', 'We\u2019ll'],
  ['damage beyond six passes', damage('é', 7), damage('é')],
])('repairs %s', (_, damaged, repaired) => {
  expect(repairText(damaged)).toBe(repaired);
});

// One character without a byte, or one invalid UTF-8 sequence, rejects the whole text: "Ø 20"
// gives the bytes D8 20, and D8 needs a continuation byte.
test.each([
  ['nothing', ''],
  ['plain Arabic', 'تم التسليم'],
  ['an apostrophe between letters', 'We\u2019ll deliver'],
  ['a sound word beside a damaged one', `متجر ${damage('نولتو')}`],
  ['a lead byte without its continuation', 'Ø 20 cm'],
  ['an overlong form', '\u00C3\u0080\u00C0\u0080'],
  ['an encoded surrogate', '\u00C3\u0080\u00ED\u00A0\u0080'],
  ['a pictograph', 'Ø 😀'],
])('leaves %s as it is', (_, text) => {
  expect(repairText(text)).toBe(text);
});

test('repairs every text of a record and nothing else', () => {
  const record = {
    [damage('مفتاح')]: damage('قيمة'),
    rows: [{ label: damage('صف'), count: 3, open: false }],
    none: null,
  };
  // Without this copy, a change made in place would go unnoticed.
  const before = structuredClone(record);

  expect(repairRecordStrings(record)).toEqual({
    [damage('مفتاح')]: 'قيمة',
    rows: [{ label: 'صف', count: 3, open: false }],
    none: null,
  });
  expect(record).toEqual(before);
});
