/*
 * Checks how phone numbers, amounts, links and dates keep their reading order inside Arabic text,
 * and where a line may break. Direction marks and no-break spaces are invisible, so the tests swap
 * them for visible characters before comparing.
 */
import { formatDate } from './formatDate';
import { localeFieldDirection, localeValue, withWholeNumbers } from './locale';

/** Shows the invisible direction marks: < and > stand around text that runs from left to right. */
const marked = (text: string) => text.replaceAll('\u2066', '<').replaceAll('\u2069', '>');

// The row that already holds marks must come back unchanged, as a second pair would nest inside
// the first. Plain digits such as "128" need none.
test.each([
  ['128', '128'],
  ['+963 933 123 456', '<+963 933 123 456>'],
  ['-12.5%', '<-12.5%>'],
  ['Burger House (24h)', '<Burger House (24h)>'],
  ['السائق +963 933-123-456', 'السائق <+963 933-123-456>'],
  ['أقل بنسبة -5 % من أمس، 12:30', 'أقل بنسبة <-5 %> من أمس، <12:30>'],
  ['الطلب ORD-26010302، هاتف iPhone 15', 'الطلب <ORD-26010302>، هاتف <iPhone 15>'],
  ['بقي SYP 12,500 حتى 12:30', 'بقي <SYP 12,500> حتى <12:30>'],
  ['البطاقة •••• 4821.', 'البطاقة <•••• 4821>.'],
  ['هنا: https://maps.app.goo.gl/AbC12، الباب الأزرق', 'هنا: <https://maps.app.goo.gl/AbC12>، الباب الأزرق'],
  ['البيت maps.google.com/?q=33.513,36.292.', 'البيت <maps.google.com/?q=33.513,36.292>.'],
  ['هل يفتح Https://goo.gl/maps/x1؟', 'هل يفتح <Https://goo.gl/maps/x1>؟'],
  ['راسلني على layla.h+1@example.com.', 'راسلني على <layla.h+1@example.com>.'],
  ['<-1,250> ل.س', '<-1,250> ل.س'],
  ['متجر الياسمين', 'متجر الياسمين'],
])('beside an Arabic label, "%s" keeps its order', (value, text) => {
  // Only the row with < and > in its input is affected: it becomes a value that is isolated before
  // the call.
  const given = value.replaceAll('<', '\u2066').replaceAll('>', '\u2069');
  expect(marked(localeValue(given, 'ar'))).toBe(text);
  expect(localeValue(given, 'en')).toBe(given);
});

// An underscore stands for a no-break space. "26010369" has eight digits, more than a group may
// have, so it is not joined to the number after it. "05-12-2026" stays a date because only one
// digit follows its leading zero.
test.each([
  ['اتصل على 0933 100 201 بعد 5', 'اتصل على 0933_100_201 بعد 5'],
  ['٠١١ ٢٢٣٥٤٦٧', '٠١١_٢٢٣٥٤٦٧'],
  ['الطلب 26010369 0933100201', 'الطلب 26010369 0933100201'],
  ['+963-933-100-201 أو 011-2234567', '+963_933_100_201 أو 011_2234567'],
  ['خلال 5-7 أيام، INV-0012-34 من 05-12-2026', 'خلال 5-7 أيام، INV-0012-34 من 05-12-2026'],
])('the groups of a number in "%s" stay in order', (written, text) => {
  expect(withWholeNumbers(written)).toBe(text.replaceAll('_', '\u00a0'));
});

// Arabic digits are not letters, so a number typed with them still runs from left to right.
test.each([
  ['', 'rtl'],
  [undefined, 'rtl'],
  ['SY12 3456', 'ltr'],
  ['٠٩٣٣ ١٢٣', 'ltr'],
  ['شارع 5', 'rtl'],
])('an Arabic field that holds "%s" runs %s', (typed, direction) => {
  expect(localeFieldDirection(typed, 'ar')).toBe(direction);
});

test.each([
  ['ar', ['24 كانون الأول', '2026،', '5:48 ص']],
  ['en', ['24 Dec', '2026,', '5:48']],
] as const)('in %s, a line ends before the year, and between the date and the time, at most', (language, lines) => {
  // The date is built from local parts, so the expected text holds in any time zone. Splitting at
  // ordinary spaces then yields the pieces between which a line may break.
  const text = formatDate(new Date(2026, 11, 24, 5, 48), 'dateAndTime', language);
  expect(text.split(' ').map((line) => line.replaceAll('\u00a0', ' '))).toEqual(lines);
});

test('year and time stay apart where an older Android puts no comma between them', () => {
  const android11 = { format: () => '24 كانون الأول 2026 05:48:00 م' } as unknown as Intl.DateTimeFormat;
  // The fake is used only if formatDate has no formatter for this look and language yet. It then
  // stays in that cache, so a later test of the same pair would get it too.
  jest.spyOn(Intl, 'DateTimeFormat').mockReturnValueOnce(android11);
  const text = localeValue(formatDate(0, 'dateToTheSecond', 'ar'), 'ar');
  expect(marked(text).replaceAll('\u00a0', ' ')).toBe('<24> كانون الأول <2026>، <05:48:00> م');
});
