/*
 * Checks when `glideTime` lets a pin glide and when it jumps, with points due north of a fixed
 * start.
 */
import { glideTime } from './glide';

const from = { latitude: 33.5, longitude: 36.3, recordedAt: '2026-05-01T12:00:00Z' };
/** One degree to the north is 111 km. */
const north = (metres: number, seconds: number) => ({
  ...from,
  latitude: from.latitude + metres / 111_195,
  recordedAt: new Date(Date.parse(from.recordedAt) + seconds * 1000).toISOString(),
});

// The limit is 100 metres a second: 999 m in 10 s is 99.9 and glides, 1010 m is 101 and jumps.
// Without time passing forwards, even 10 m jumps.
test.each([
  [999, 10, 850],
  [1010, 10, 0],
  [10, 0, 0],
  [10, -5, 0],
])('%i m further after %i s takes %i ms', (metres, seconds, duration) => {
  expect(glideTime(from, north(metres, seconds))).toBe(duration);
});
