/*
 * Runs pairs of typed and stored values through sameText: tidied blanks, a server address before a
 * picture path and two missing values count as arrived, while a lost blank or changed amount does
 * not.
 */
import { resolveApiBaseUrl } from './environment';
import { sameText } from './sameText';

test.each([
  ['Ring twice.\n\nThe bell is weak. ', 'Ring twice. The bell is weak.', true],
  [{ name: 'كباب  حلبي ', price: '1500' }, { name: 'كباب حلبي', price: '1500' }, true],
  [['/media/1.png'], [`${resolveApiBaseUrl()}/media/1.png`], true],
  ['/media/1.png', '/media/2.png', false],
  ['Ring twice', 'Ringtwice', false],
  [undefined, undefined, true],
  [undefined, '', false],
  [{ name: 'Kebab', price: 1500 }, { name: 'Kebab', price: 1501 }, false],
])('%j has arrived as %j: %s', (typed, stored, hasArrived) => {
  expect(sameText(typed, stored)).toBe(hasArrived);
});
