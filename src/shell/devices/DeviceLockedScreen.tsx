import { useI18n } from '@/ui/language/I18nProvider';
import { DeviceNotice } from './DeviceNotice';
import { deviceNoticeCopy } from './devices.copy';

/** Only a new activation leads on from here, and the operator asks for that. */
export function DeviceLockedScreen() {
  const { language } = useI18n();
  const { locked, lockedBody } = deviceNoticeCopy[language];
  return <DeviceNotice icon="lock-closed" title={locked} body={lockedBody} />;
}
