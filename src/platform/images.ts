import type { ImagePickerAsset } from 'expo-image-picker';
import { foreground } from './foreground';
import { storage } from './storage';

// The packages are loaded when the first picture is chosen, as most users never send one.

/**
 * Android may end the app while the camera is open. The purpose of the photo is stored under this key, so that the
 * restarted app knows what it is for.
 */
const CAMERA_PURPOSE = 'camera-purpose';

type PickedImage = { uri: string; width: number; height: number; name?: string; type?: string };

type PickOptions = {
  several?: boolean;
  /** Lets the user crop the picture to a square. */
  square?: boolean;
};

/** Lets the user choose pictures. Empty when the user cancels. */
export async function pickImages({ several, square }: PickOptions = {}): Promise<PickedImage[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  // If Android ends the app now, the result is not a photo of the camera.
  await storage.remove(CAMERA_PURPOSE).catch(() => undefined);
  const { assets } = await foreground.duringSystemScreen(() =>
    launchImageLibraryAsync({
      mediaTypes: 'images',
      // With less, Android makes a JPEG of a WebP picture, in which a transparent logo lies on black.
      quality: 1,
      allowsMultipleSelection: several,
      allowsEditing: square,
      aspect: [1, 1],
    }),
  );
  return (assets ?? []).map(imageOf);
}

const imageOf = ({ uri, width, height, fileName, mimeType }: ImagePickerAsset): PickedImage => ({
  uri,
  width,
  height,
  name: fileName ?? undefined,
  type: mimeType,
});

export const camera = {
  async isAllowed(): Promise<boolean> {
    const { getCameraPermissionsAsync } = await import('expo-image-picker');
    return (await getCameraPermissionsAsync()).granted;
  },

  /** Asks for the camera permission, if Android still lets the app ask. */
  async requestPermission(): Promise<boolean> {
    const { requestCameraPermissionsAsync } = await import('expo-image-picker');
    return (await foreground.duringSystemScreen(requestCameraPermissionsAsync)).granted;
  },

  /**
   * Takes a photo as a JPEG file without location and time. Undefined when the user cancels. If Android ends the app
   * meanwhile, `photoAfterRestart` returns the photo for the same purpose.
   */
  async takePhoto(quality: number, purpose: string): Promise<PickedImage | undefined> {
    const { getPendingResultAsync, launchCameraAsync } = await import('expo-image-picker');
    // Discards the result of an earlier photo, which would be returned in place of this one after a restart.
    await getPendingResultAsync().catch(() => undefined);
    await storage.write(CAMERA_PURPOSE, purpose).catch(() => undefined);
    const { assets } = await foreground.duringSystemScreen(() =>
      launchCameraAsync({ mediaTypes: 'images', quality, base64: false, exif: false }),
    );
    await storage.remove(CAMERA_PURPOSE).catch(() => undefined);
    return photoOf(assets);
  },

  /** The photo that was being taken for this purpose when Android ended the app. It is returned only once. */
  async photoAfterRestart(purpose: string): Promise<PickedImage | undefined> {
    if ((await storage.read(CAMERA_PURPOSE)) !== purpose) return undefined;
    await storage.remove(CAMERA_PURPOSE);
    const { getPendingResultAsync } = await import('expo-image-picker');
    const result = await getPendingResultAsync();
    return result && 'assets' in result ? photoOf(result.assets) : undefined;
  },
};

function photoOf(assets: ImagePickerAsset[] | null): PickedImage | undefined {
  const photo = assets?.find(({ uri }) => uri);
  return photo && imageOf(photo);
}

type JpegOptions = {
  /** From 0 to 1. */
  quality: number;
  crop?: { originX: number; originY: number; width: number; height: number };
  /** The size after cropping. With one side alone, the proportions are kept. */
  size?: { width?: number; height?: number };
};

type JpegFile = { uri: string; width: number; height: number };

/** Converts a picture to a new JPEG file, which the caller has to remove. */
export async function writeJpeg(uri: string, { quality, crop, size }: JpegOptions): Promise<JpegFile> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const work = ImageManipulator.manipulate(uri);
  try {
    if (crop) work.crop(crop);
    if (size) work.resize(size);
    const image = await work.renderAsync();
    try {
      return await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    } finally {
      image.release();
    }
  } finally {
    work.release();
  }
}
