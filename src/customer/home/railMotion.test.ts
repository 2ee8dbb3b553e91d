import { cardAt, drifted, offsetOfCard, railCopies, wrapped } from './railMotion';

test.each([
  { count: 2, stride: 372, width: 1180, rtl: true },
  { count: 2, stride: 354, width: 390, rtl: false },
  { count: 12, stride: 354, width: 390, rtl: true },
])('a rail of $count cards drifts on for minutes and never shows its end', ({ count, stride, width, rtl }) => {
  const cycle = count * stride;
  const length = railCopies(cycle, width) * cycle;
  const seen = new Set<number>();
  let offset = offsetOfCard(0, stride, cycle);
  expect(cardAt(offset, stride, count)).toBe(0);

  for (let frame = 0; frame < 60 * 300; frame += 1) {
    offset = wrapped(drifted(offset, 1000 / 60, rtl), cycle);
    seen.add(cardAt(offset, stride, count));
    if (offset < 0 || offset + width > length) throw new Error(`The rail ends at ${offset}`);
  }
  expect([...seen].sort((a, b) => a - b)).toEqual(Array.from({ length: count }, (_, index) => index));
});

test('it moves 28 pixels in a second, and does not leap after a late frame', () => {
  let offset = 1000;
  for (let frame = 0; frame < 60; frame += 1) offset = drifted(offset, 1000 / 60, false);
  expect(offset).toBeCloseTo(1028);
  expect(drifted(1000, 500, true)).toBeCloseTo(998.88);
});
