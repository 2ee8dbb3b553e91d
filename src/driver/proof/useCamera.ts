import { useEffect, useEffectEvent } from 'react';
import { camera } from '@/platform/images';
import { tellCameraRefused } from '@/ui/dialogs/cameraRefused';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../driver.copy';
import { useDriverUser } from '../driver.queries';
import { cameraPermissionCopy, deliveryProofCopy } from './deliveryProof.copy';
import { asLightAsLast, type RecordedProof } from './deliveryProof.queries';

/** JPEG quality: small enough for a weak signal, while a name on a doorbell can still be read. */
const QUALITY = 0.72;

type Photo = NonNullable<Awaited<ReturnType<typeof camera.takePhoto>>>;

const proofOf = ({ uri, name, type }: Photo): RecordedProof => ({
  kind: 'delivery-photo',
  uri,
  fileName: name || `delivery-photo-${Date.now()}.jpg`,
  fileType: type || 'image/jpeg',
});

/**
 * Explains what the camera is for before the phone asks, and then takes the photo. A phone with little memory may end
 * the app while the camera is open; the photo is then handed over when the same driver opens the order again.
 */
export function useCamera(orderId: string, onPhoto: (proof: RecordedProof) => void) {
  const { language } = useI18n();
  const copy = deliveryProofCopy[language];
  const driver = useDriverUser();
  const purpose = `proof ${orderId} ${driver?.id}`;

  const takeUp = useEffectEvent((photo: Photo | undefined) => photo && onPhoto(proofOf(photo)));
  useEffect(() => {
    camera.photoAfterRestart(QUALITY, purpose).then(
      (photo) => takeUp(photo),
      () => undefined,
    );
  }, [purpose]);

  async function openCamera(): Promise<void> {
    if (!(await camera.requestPermission())) {
      return tellCameraRefused(language, driverPortalLabel(language, 'cameraDenied'));
    }
    const photo = await camera.takePhoto(QUALITY, purpose);
    if (photo) onPhoto(await asLightAsLast(proofOf(photo)));
  }

  /** Tells the driver when the camera does not open, whichever step fails. */
  const telling = (open: () => Promise<void>) => () =>
    open().catch(() => {
      const body = driverPortalLabel(language, 'cameraUnavailable');
      premiumAlert(copy.proof, body, undefined, { variant: 'error' });
    });

  const askAndOpen = telling(openCamera);

  return telling(async () => {
    if (!(await camera.willAsk())) return openCamera();
    const { title, body, proceed } = cameraPermissionCopy[language];
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      // The dialog closes without waiting for the camera, because it would cover what comes after it.
      { text: proceed, onPress: () => void askAndOpen() },
    ];
    premiumAlert(title, body, buttons, { variant: 'confirmation', icon: 'camera-outline' });
  });
}
