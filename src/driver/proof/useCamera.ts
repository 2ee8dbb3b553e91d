import { useEffect, useEffectEvent } from 'react';
import { camera } from '@/platform/images';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../driver.copy';
import { cameraPermissionCopy, deliveryProofCopy } from './deliveryProof.copy';
import type { RecordedProof } from './deliveryProof.queries';

/** Small enough for a weak signal, and a name on a doorbell can still be read. */
const QUALITY = 0.72;

type Photo = NonNullable<Awaited<ReturnType<typeof camera.takePhoto>>>;

const proofOf = ({ uri, name, type }: Photo): RecordedProof => ({
  kind: 'delivery-photo',
  uri,
  fileName: name || `delivery-photo-${Date.now()}.jpg`,
  fileType: type || 'image/jpeg',
});

/**
 * Says what the camera is for before the phone asks, and then takes the photo. On a phone with little memory the camera
 * ends the app: the photo is there when the driver comes back to the same order.
 */
export function useCamera(orderId: string, onPhoto: (proof: RecordedProof) => void) {
  const { language } = useI18n();
  const copy = deliveryProofCopy[language];
  const purpose = `proof ${orderId}`;

  const takeUp = useEffectEvent((photo: Photo | undefined) => photo && onPhoto(proofOf(photo)));
  useEffect(() => {
    camera.photoAfterRestart(purpose).then(
      (photo) => takeUp(photo),
      () => undefined,
    );
  }, [purpose]);

  async function openCamera(isAllowed: boolean): Promise<void> {
    if (!isAllowed) return premiumAlert(driverPortalLabel(language, 'cameraDenied'));
    const photo = await camera.takePhoto(QUALITY, purpose);
    if (photo) onPhoto(proofOf(photo));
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
