import { Linking } from 'react-native';
import { normalizedNumericInput } from './input/digits';

/** Opens the phone's own app to call this number, or to write to it. On a device without one, nothing happens. */
export function openPhone(action: 'tel' | 'sms', number: string): void {
  const text = normalizedNumericInput(number);
  const digits = (text.startsWith('+') ? '+' : '') + text.replace(/\D/g, '');
  void Linking.openURL(`${action}:${digits}`).catch(() => undefined);
}
