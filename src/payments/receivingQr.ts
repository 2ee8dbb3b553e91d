const SIGNS_SOMEBODY_IN = /login|session|otpauth|pairing|link[-_]?device/i;

/**
 * The address of a code that only says where to pay. One that would sign somebody in, or link a device to a wallet, must
 * never pass for it.
 */
export function genuineReceivingQr(address: string | null | undefined): string | null {
  if (!address || !URL.canParse(address)) return null;
  const { protocol, username, password, hash, pathname } = new URL(address);
  const isPlain = protocol === 'https:' && !username && !password && !hash;
  return isPlain && !SIGNS_SOMEBODY_IN.test(pathname) ? address : null;
}
