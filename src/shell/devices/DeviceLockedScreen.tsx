import { useI18n } from '@/ui/language/I18nProvider';
import { DeviceNotice } from './DeviceNotice';
import { deviceNoticeCopy } from './devices.copy';

/**
 * Says that the operator has locked this tablet. No button leads on: that takes a new activation, which the operator
 * asks for.
 */
export function DeviceLockedScreen() {
  const { language } = useI18n();
  const { locked, lockedBody } = deviceNoticeCopy[language];
  return <DeviceNotice icon="lock-closed" title={locked} body={lockedBody} />;
}
