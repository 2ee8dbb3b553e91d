import { Linking } from 'react-native';
import { DEVID } from '@/core/market';
import { normalizedNumericInput } from './input/digits';

/**
 * Opens the phone's own app to call this number, or to write to it. On a device without one, nothing happens. Abroad, a
 * number that begins with one 0 would reach somebody in that country, so it gets the country code of the market.
 */
export function openPhone(action: 'tel' | 'sms', number: string): void {
  const text = normalizedNumericInput(number);
  const digits = text.replace(/\D/g, '');
  const dialled = text.startsWith('+') ? `+${digits}` : digits.replace(/^0(?!0)/, DEVID.callingCode);
  void Linking.openURL(`${action}:${dialled}`).catch(() => undefined);
}
