/*
 * Checks which of two basket states is kept when one arrives while another is cached: the cached
 * one stays only if both share an id and its time is strictly later.
 */
import { newerCustomerCart } from './cartCache';

/**
 * Both times are compared as instants: 13:00:05+03:00 is 10:00:05 UTC, five seconds after the
 * first.
 */
const [early, late] = ['2024-05-01T10:00:00Z', '2024-05-01T13:00:05+03:00'];

// 'r2' and 'r1' parse to NaN, and no comparison with NaN is true, so the incoming state is kept.
test.each([
  ['an older state of the same basket', { id: 'c1', updatedAt: late }, { id: 'c1', updatedAt: early }, 'cached'],
  ['a newer state', { id: 'c1', updatedAt: early }, { id: 'c1', updatedAt: late }, 'incoming'],
  ['the same state', { id: 'c1', updatedAt: early }, { id: 'c1', updatedAt: early }, 'incoming'],
  ['another basket', { id: 'c1', updatedAt: late }, { id: 'c2', updatedAt: early }, 'incoming'],
  ['a basket without an id', { id: null, updatedAt: late }, { id: null, updatedAt: early }, 'incoming'],
  ['a version that is no time', { id: 'c1', updatedAt: 'r2' }, { id: 'c1', updatedAt: 'r1' }, 'incoming'],
  ['the first basket', undefined, { id: 'c1', updatedAt: early }, 'incoming'],
])('%s arrives', (_, cached, incoming, kept) => {
  expect(newerCustomerCart<unknown>(cached, incoming)).toBe(kept === 'cached' ? cached : incoming);
});
