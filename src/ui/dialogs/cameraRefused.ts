import type { Language } from '@/core/market';
import { camera } from '@/platform/images';
import { copyByLanguage } from '../language/copyTable';
import { offerSettings } from './offerSettings';

const copy = copyByLanguage({
  storage: {
    ar: 'على هذا الهاتف تحتاج الكاميرا إلى إذن التخزين أيضًا.',
    en: 'On this phone, the camera needs the permission for storage, too.',
  },
});

/** Android asks only twice for the camera. After that, the user can allow it only in the settings. */
export function tellCameraRefused(language: Language, title: string, body?: string): void {
  const message = [body, camera.needsStorage && copy[language].storage].filter(Boolean).join('\n\n');
  offerSettings(language, { title, message, icon: 'camera-outline', settings: camera.openSettings });
}
