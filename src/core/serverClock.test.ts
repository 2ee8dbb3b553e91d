/*
 * Feeds a run of readings to one module-wide estimate of the server's clock, so the order matters:
 * each expectation rests on the offset that earlier readings left.
 */
import { noteServerTime, serverNow } from './serverClock';

test("a phone's wrong clock does not matter, and a slow answer does not spoil a good reading", () => {
  const phone = Date.parse('2026-05-01T10:00:00Z');
  jest.spyOn(Date, 'now').mockReturnValue(phone);
  const atServer = (time: string) => new Date(`2026-05-01T${time}Z`).toUTCString();

  noteServerTime(null, phone, phone);
  expect(serverNow()).toBe(phone);

  noteServerTime(atServer('10:07:00'), phone, phone + 200);
  expect(Math.abs(serverNow() - Date.parse('2026-05-01T10:07:00Z'))).toBeLessThanOrEqual(500);
  const good = serverNow();
  // Nine seconds of travel give an uncertainty of 5000 ms against 600, and the 4600 ms gap stays
  // within the tolerated 7600.
  noteServerTime(atServer('10:07:09'), phone, phone + 9000);
  expect(serverNow()).toBe(good);

  // The person has set the phone's clock right.
  noteServerTime(atServer('10:00:01'), phone, phone + 1000);
  expect(Math.abs(serverNow() - phone)).toBeLessThanOrEqual(1000);
});
