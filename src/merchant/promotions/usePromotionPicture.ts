/*
 * Holds one chosen picture while it is uploaded and hands the resulting URL to `onUploaded`.
 * `take` shows the picture at once and starts `send`; a success clears it, and a failure keeps it
 * with a message for `retry`. The ref `wanted` tells a late answer whether its picture still
 * counts, and `want` deletes the file of the picture it replaces.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { ImageFile } from '@/business/catalogue/productImage';
import { files } from '@/platform/files';
import { camera, pickImages } from '@/platform/images';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { promotionPictureCopy } from './promotions.copy';
import { useUploadPromotionPicture } from './promotions.queries';

const QUALITY = 0.85;

/** Takes a picture from the gallery or the camera and sends it. One that has failed waits for another try. */
export function usePromotionPicture(onUploaded: (url: string) => void) {
  const { language } = useI18n();
  const copy = promotionPictureCopy[language];
  const { mutateAsync: upload } = useUploadPromotionPicture();
  const [picture, setPicture] = useState<ImageFile>();
  const [failure, setFailure] = useState<string>();
  /** The one that is still wanted. */
  const wanted = useRef<ImageFile>(undefined);
  // At unmount the ref still leads to the latest file, which state captured by this one-time
  // effect would not. Clearing it also keeps a late upload from calling `onUploaded`.
  useEffect(() => () => want(wanted, undefined), []);

  function drop() {
    setPicture(undefined);
    setFailure(undefined);
    want(wanted, undefined);
  }

  async function send(chosen: ImageFile) {
    setFailure(undefined);
    try {
      const { url } = await upload(chosen);
      // Compared by identity: if A is on its way when B is chosen, A's URL is dropped here.
      if (wanted.current !== chosen) return;
      onUploaded(url);
      drop();
    } catch (error) {
      setFailure((error as Error).message);
    }
  }

  const take = (open: () => Promise<ImageFile | undefined>) => async () => {
    const chosen = await open().catch(() => premiumAlert(copy.noPicture, undefined, undefined, { variant: 'error' }));
    // Choosing nothing leaves an earlier picture and its upload alone.
    if (!chosen) return;
    want(wanted, chosen);
    setPicture(chosen);
    void send(chosen);
  };

  async function takePhoto() {
    // Permission is requested only if it has not been given already.
    const isAllowed = (await camera.isAllowed()) || (await camera.requestPermission());
    if (isAllowed) return camera.takePhoto(QUALITY, 'promotion');
    premiumAlert(copy.takePhoto, copy.cameraDenied);
    return undefined;
  }

  return {
    /** On its way, or waiting for another try. */
    picture,
    failure,
    isUploading: picture !== undefined && failure === undefined,
    choose: take(async () => (await pickImages({ quality: QUALITY }))[0]),
    takePhoto: take(takePhoto),
    // Sends the same object without going through `want`, which would delete the very file to be
    // sent.
    retry: () => picture && send(picture),
    drop,
  };
}

/** A leftover that cannot be deleted is the phone's to clear. */
function want(wanted: RefObject<ImageFile | undefined>, next: ImageFile | undefined): void {
  if (wanted.current) files.remove(wanted.current.uri).catch(() => undefined);
  wanted.current = next;
}
