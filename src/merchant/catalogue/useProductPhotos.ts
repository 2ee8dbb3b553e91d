import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ImageFile } from '@/business/catalogue/productImage';
import { files } from '@/platform/files';
import { camera, pickImages } from '@/platform/images';
import { oneAtATime } from '@/platform/oneAtATime';
import { randomUuid } from '@/platform/randomId';
import { tellCameraRefused } from '@/ui/dialogs/cameraRefused';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';
import { photoCopy } from './catalogue.copy';
import { useUploadProductImage } from './catalogue.queries';

/** JPEG quality of a photo. */
const QUALITY = 0.9;

/** A photo that is being uploaded, or whose upload failed. */
export type PhotoUpload = { id: string; picture: ImageFile; state: 'waiting' | 'sending' | 'failed'; failure?: string };

/**
 * Adds photos from the gallery or the camera, and uploads them one after the other. A failed upload can be retried and
 * does not stop the others. If Android closes the app while the camera is open, the photo is added when the same form
 * opens again.
 */
export function useProductPhotos(form: string, room: number, onUploaded: (url: string) => void) {
  const { language } = useI18n();
  const copy = photoCopy[language];
  const { mutateAsync: upload } = useUploadProductImage();
  const [uploads, setUploads] = useState<PhotoUpload[]>([]);
  const [inTurn] = useState(oneAtATime);
  const purpose = `product ${form} ${useSession('merchant')?.id}`;
  /** Pictures by upload id that the user has not removed. */
  const wanted = useRef(new Map<string, ImageFile>());

  useEffect(() => {
    const left = wanted.current;
    return () => {
      for (const picture of left.values()) discard(picture);
      left.clear();
    };
  }, []);

  const mark = (id: string, changed: Partial<PhotoUpload>) =>
    setUploads((now) => now.map((one) => (one.id === id ? { ...one, ...changed } : one)));

  function drop({ id, picture }: PhotoUpload) {
    wanted.current.delete(id);
    setUploads((now) => now.filter((one) => one.id !== id));
    discard(picture);
  }

  function send(photo: PhotoUpload): Promise<void> {
    const { id, picture } = photo;
    mark(id, { state: 'waiting' });
    return inTurn(async () => {
      if (!wanted.current.has(id)) return;
      mark(id, { state: 'sending' });
      try {
        const { url } = await upload(picture);
        if (!wanted.current.has(id)) return;
        onUploaded(url);
        drop(photo);
      } catch (error) {
        mark(id, { state: 'failed', failure: errorText(error, language) });
      }
    });
  }

  function add(pictures: ImageFile[]) {
    const taken = pictures.slice(0, Math.max(0, room - uploads.length));
    for (const picture of pictures.slice(taken.length)) discard(picture);
    if (taken.length < pictures.length) premiumAlert(copy.full);
    const added = taken.map((picture) => ({ id: randomUuid(), picture, state: 'waiting' as const }));
    for (const { id, picture } of added) wanted.current.set(id, picture);
    setUploads((now) => [...now, ...added]);
    for (const photo of added) void send(photo);
  }

  async function choose() {
    add(await pickImages({ several: room > 1 }));
  }

  async function takePhoto() {
    if (!(await camera.requestPermission())) return tellCameraRefused(language, copy.takePhoto, copy.cameraDenied);
    const photo = await camera.takePhoto(QUALITY, purpose);
    if (photo) add([photo]);
  }

  const takeUp = useEffectEvent((photo: ImageFile | undefined) => photo && add([photo]));
  useEffect(() => {
    camera.photoAfterRestart(QUALITY, purpose).then(
      (photo) => takeUp(photo),
      () => undefined,
    );
  }, [purpose]);

  const telling = (open: () => Promise<void>) => () =>
    open().catch(() => premiumAlert(copy.noPicture, undefined, undefined, { variant: 'error' }));

  return {
    uploads,
    isUploading: uploads.some(({ state }) => state !== 'failed'),
    choose: telling(choose),
    takePhoto: telling(takePhoto),
    retry: send,
    drop,
  };
}

/** Deletes the picture's temporary file. If that fails, Android clears it with the cache. */
function discard({ uri }: ImageFile): void {
  files.remove(uri).catch(() => undefined);
}
