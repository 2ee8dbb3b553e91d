import { isSafeAddress } from '@/core/environment';
import { shareFile } from '@/platform/sharing';

const SIGN_IN_OR_LINK = /login|session|otpauth|pairing|link[-_]?device/i;

/**
 * The address of a QR code that only says where to pay, or null. A code that signs somebody in, or links a device to a
 * wallet, must never be shown as one.
 */
export function genuineReceivingQr(address: string | null | undefined): string | null {
  if (!address || !URL.canParse(address)) return null;
  const url = new URL(address);
  const isPlain = !url.username && !url.password && !url.hash;
  return isPlain && isSafeAddress(address) && !SIGN_IN_OR_LINK.test(url.pathname) ? address : null;
}

const MOST_BYTES = 5 * 1024 * 1024;
const LONGEST_MS = 30_000;

const formats = [
  { name: 'receiving-qr.png', type: 'image/png', start: [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a] },
  { name: 'receiving-qr.jpg', type: 'image/jpeg', start: [0xff, 0xd8, 0xff] },
];

/** Downloads the picture of a QR code and opens the share dialog. `stillCurrent` is false once the user has left. */
export async function shareReceivingQrImage(
  url: string | null | undefined,
  dialogTitle: string,
  stillCurrent: () => boolean,
): Promise<void> {
  const address = genuineReceivingQr(url);
  if (!address) throw new Error('PUBLIC_RECEIVING_QR_REQUIRED');
  const content = await download(address);
  const format = formats.find(({ start }) => start.every((byte, index) => content[index] === byte));
  if (!format) throw new Error('QR_IMAGE_FORMAT_UNAVAILABLE');
  if (!stillCurrent()) throw new Error('SESSION_CHANGED');
  await shareFile({ name: format.name, type: format.type, content }, dialogTitle);
}

async function download(address: string): Promise<Uint8Array<ArrayBuffer>> {
  const transfer = new AbortController();
  const timer = setTimeout(() => transfer.abort(), LONGEST_MS);
  try {
    const response = await fetch(address, { credentials: 'omit', signal: transfer.signal });
    const isTooLarge = (bytes: number) => bytes > MOST_BYTES;
    if (response.status === 200 && !isTooLarge(Number(response.headers.get('content-length')))) {
      const content = new Uint8Array(await response.arrayBuffer());
      if (content.length > 0 && !isTooLarge(content.length)) return content;
    }
    throw new Error('QR_IMAGE_UNAVAILABLE');
  } finally {
    clearTimeout(timer);
  }
}
