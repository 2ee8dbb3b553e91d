import { useState } from 'react';
import type { ImageFile, StorePicture } from '@/business/catalogue/productImage';
import { files } from '@/platform/files';
import { pickImages } from '@/platform/images';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { storeCopy } from './profile.copy';
import { useUploadStorePicture } from './profile.queries';

/** A picture that is being uploaded, or whose upload failed and can be retried. */
type Upload = { place: StorePicture; picture: ImageFile; failure?: string };

/** Uploads the store's logo or cover, one at a time, and passes the new address to `onUploaded`. */
export function useStorePictures(onUploaded: (place: StorePicture, url: string) => void) {
  const { language } = useI18n();
  const { uploadFailed } = storeCopy[language];
  const { mutateAsync } = useUploadStorePicture();
  const [upload, setUpload] = useState<Upload>();

  async function send({ place, picture }: Upload) {
    setUpload({ place, picture });
    try {
      const { url } = await mutateAsync({ place, picture });
      onUploaded(place, url);
      setUpload(undefined);
      discard(picture);
    } catch (error) {
      setUpload({ place, picture, failure: errorText(error, language) || uploadFailed });
    }
  }

  async function choose(place: StorePicture) {
    const [picture] = await pickImages().catch(() => {
      premiumAlert(uploadFailed, undefined, undefined, { variant: 'error' });
      return [];
    });
    if (!picture) return;
    if (upload) discard(upload.picture);
    await send({ place, picture });
  }

  return { upload, isUploading: upload !== undefined && upload.failure === undefined, choose, retry: send };
}

/** Deletes the picture's temporary file. If that fails, Android clears it with the cache. */
function discard({ uri }: ImageFile): void {
  files.remove(uri).catch(() => undefined);
}
