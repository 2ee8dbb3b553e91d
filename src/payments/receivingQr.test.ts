import { build } from '@/platform/build';
import { shareFile } from '@/platform/sharing';
import { genuineReceivingQr, shareReceivingQrImage } from './receivingQr';

jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn(async () => undefined) }));

const ADDRESS = 'https://pay.example/qr.png';
const MOST = 5 * 1024 * 1024;
const PNG = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
const JPEG = [0xff, 0xd8, 0xff];
const GIF = [0x47, 0x49, 0x46, 0x38];

function serve(start: number[], size: number, status = 200) {
  const picture = new Uint8Array(size);
  picture.set(start);
  globalThis.fetch = async () => new Response(picture, { status });
}

test.each([
  [PNG, 100, { name: 'receiving-qr.png', type: 'image/png' }],
  [JPEG, MOST, { name: 'receiving-qr.jpg', type: 'image/jpeg' }],
])('a picture that begins with %j is handed on as what it is', async (start, size, file) => {
  serve(start, size);
  await shareReceivingQrImage(ADDRESS, 'Public receiving QR', () => true);
  expect(shareFile).toHaveBeenCalledWith(expect.objectContaining(file), 'Public receiving QR');
});

test.each([
  ['an address that would link a device', PNG, 100, 200, 'https://pay.example/link-device.png', true],
  ['another kind of picture', GIF, 100, 200, ADDRESS, true],
  ['one byte too many', JPEG, MOST + 1, 200, ADDRESS, true],
  ['an empty answer', [], 0, 200, ADDRESS, true],
  ['a page that says there is none', PNG, 100, 404, ADDRESS, true],
  ['a person who has left', PNG, 100, 200, ADDRESS, false],
])('%s is not handed on', async (_, start, size, status, address, stillCurrent) => {
  serve(start, size, status);
  await expect(shareReceivingQrImage(address, 'QR', () => stillCurrent)).rejects.toThrow();
  expect(shareFile).not.toHaveBeenCalled();
});

test('the download of a picture that does not come is given up', async () => {
  jest.useFakeTimers();
  globalThis.fetch = (_, { signal } = {}) =>
    new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(new Error('aborted'))));
  const sharing = expect(shareReceivingQrImage(ADDRESS, 'QR', () => true)).rejects.toThrow('aborted');
  await jest.advanceTimersByTimeAsync(60_000);
  await sharing;
  jest.useRealTimers();
});

test('only a developer sees a code without a certificate, and only from the own server', () => {
  jest.replaceProperty(build, 'apiBaseUrl', 'http://localhost:4000/');
  const own = 'http://localhost:4000/qr.png';
  expect(genuineReceivingQr(own)).toBeNull();
  jest.replaceProperty(build, 'appEnv', 'development');
  expect(genuineReceivingQr(own)).toBe(own);
  expect(genuineReceivingQr('http://pay.example/qr.png')).toBeNull();
  jest.restoreAllMocks();
});
