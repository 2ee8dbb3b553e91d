import type { ImagePickerAsset } from 'expo-image-picker';
import { foreground } from './foreground';
import { storage } from './storage';

// The packages load with the first picture: most people never send one.

/** Android may end the app while the camera is open. What the photo is for is written down here meanwhile. */
const CAMERA_PURPOSE = 'camera-purpose';

type PickedImage = { uri: string; width: number; height: number; name?: string; type?: string };

type PickOptions = {
  /** From 0 to 1, where 1 takes the picture as it is. */
  quality: number;
  several?: boolean;
  /** Lets the person cut a square out of the picture. */
  square?: boolean;
};

/** Opens the device's pictures. The list is empty when the person closes them again. */
export async function pickImages({ quality, several, square }: PickOptions): Promise<PickedImage[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  // Should the app end now, what is found afterwards is no photo of the camera's.
  await storage.remove(CAMERA_PURPOSE).catch(() => undefined);
  const { assets } = await foreground.duringSystemScreen(() =>
    launchImageLibraryAsync({
      mediaTypes: 'images',
      quality,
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

  /** Asks the person, as long as the device still lets the app ask. */
  async requestPermission(): Promise<boolean> {
    const { requestCameraPermissionsAsync } = await import('expo-image-picker');
    return (await foreground.duringSystemScreen(requestCameraPermissionsAsync)).granted;
  },

  /**
   * One photo as a JPEG file, without where and when it was taken. Nothing when the person goes back without one. The
   * purpose is that of this photo alone: by it `photoAfterRestart` finds the photo if the app does not live to get it.
   */
  async takePhoto(quality: number, purpose: string): Promise<PickedImage | undefined> {
    const { getPendingResultAsync, launchCameraAsync } = await import('expo-image-picker');
    // An earlier photo that nobody has come back for must not be taken for this one.
    await getPendingResultAsync().catch(() => undefined);
    await storage.write(CAMERA_PURPOSE, purpose).catch(() => undefined);
    const { assets } = await foreground.duringSystemScreen(() =>
      launchCameraAsync({ mediaTypes: 'images', quality, base64: false, exif: false }),
    );
    await storage.remove(CAMERA_PURPOSE).catch(() => undefined);
    return photoOf(assets);
  },

  /** The photo of this purpose during which Android has ended the app. It is handed out once. */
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
  /** The size after cutting. One side alone keeps the proportions. */
  size?: { width?: number; height?: number };
};

type JpegFile = { uri: string; width: number; height: number };

/** Writes a picture of any kind to a new JPEG file, which the caller removes. */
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
