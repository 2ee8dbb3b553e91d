import { camera } from '@/platform/images';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../driver.copy';
import { cameraPermissionCopy, deliveryProofCopy } from './deliveryProof.copy';
import type { RecordedProof } from './deliveryProof.queries';

/** Small enough for a weak signal, and a name on a doorbell can still be read. */
const QUALITY = 0.72;

/** Says what the camera is for before the phone asks, and then takes the photo. */
export function useCamera(onPhoto: (proof: RecordedProof) => void) {
  const { language } = useI18n();
  const copy = deliveryProofCopy[language];

  async function openCamera(isAllowed: boolean): Promise<void> {
    if (!isAllowed) return premiumAlert(driverPortalLabel(language, 'cameraDenied'));
    const photo = await camera.takePhoto(QUALITY);
    if (!photo) return;
    onPhoto({
      kind: 'delivery-photo',
      uri: photo.uri,
      fileName: photo.name || `delivery-photo-${Date.now()}.jpg`,
      fileType: photo.type || 'image/jpeg',
    });
  }

  /** A camera that does not open says so, whichever step it was. */
  const telling = (open: () => Promise<void>) => () =>
    open().catch(() => {
      const body = driverPortalLabel(language, 'cameraUnavailable');
      premiumAlert(copy.proof, body, undefined, { variant: 'error' });
    });

  const askAndOpen = telling(async () => openCamera(await camera.requestPermission()));

  return telling(async () => {
    if (await camera.isAllowed()) return openCamera(true);
    const { title, body, proceed } = cameraPermissionCopy[language];
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      // The dialog goes at once: it would lie over what comes after the camera.
      { text: proceed, onPress: () => void askAndOpen() },
    ];
    premiumAlert(title, body, buttons, { variant: 'confirmation', icon: 'camera-outline' });
  });
}
