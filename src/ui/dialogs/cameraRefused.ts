import type { Language } from '@/core/market';
import { camera } from '@/platform/images';
import { copyByLanguage } from '../language/copyTable';
import { premiumDialogCopy } from './dialogCopy';
import { premiumAlert } from './premiumDialog';

const copy = copyByLanguage({
  openSettings: { ar: 'فتح الإعدادات', en: 'Open settings' },
  storage: {
    ar: 'على هذا الهاتف تحتاج الكاميرا إلى إذن التخزين أيضًا.',
    en: 'On this phone, the camera needs the permission for storage, too.',
  },
});

/** Android asks only twice for the camera. After that, the user can allow it only in the settings. */
export function tellCameraRefused(language: Language, title: string, body?: string): void {
  const buttons = [
    { text: premiumDialogCopy[language].cancel, style: 'cancel' as const },
    { text: copy[language].openSettings, onPress: camera.openSettings },
  ];
  const text = [body, camera.needsStorage && copy[language].storage].filter(Boolean).join('\n\n');
  premiumAlert(title, text, buttons, { variant: 'warning', icon: 'camera-outline' });
}
