import type { Language } from '../market';
import type { MobileSession } from '../session/record';

/** The server words its answers in the language named here. */
export function localeHeader({ locale }: Partial<Pick<MobileSession, 'locale'>>, otherwise: Language = 'ar') {
  return { 'x-locale': locale ?? otherwise };
}
