import type { ImagePickerAsset } from 'expo-image-picker';
import { Linking, Platform } from 'react-native';
import { files } from './files';
import { foreground } from './foreground';
import { randomUuid } from './randomId';
import { restartApp } from './restartApp';
import { storage } from './storage';
import { discardFile } from './temporaryFiles';

// The packages are loaded when the first picture is chosen, as most users never send one.

/**
 * Android may end the app while the camera is open. What the photo is for, and when the camera was opened, is stored
 * under this key, so that the restarted app finds it.
 */
const OPEN_CAMERA = 'open-camera';

/** The folder of the cache in which the package leaves its pictures. */
const PICTURES = 'ImagePicker';

async function findOpenCamera(): Promise<{ purpose: string; since: number } | null> {
  return JSON.parse((await storage.read(OPEN_CAMERA)) ?? 'null');
}

/** Up to Android 9, the camera only works with the permission to write to the storage. */
const needsStorage = Platform.OS === 'android' && Platform.Version < 29;

type PickedImage = { uri: string; width: number; height: number; name?: string; type?: string };

type PickOptions = {
  several?: boolean;
  /** Lets the user crop the picture to a square. */
  square?: boolean;
};

/** Lets the user choose pictures. Empty when the user cancels. */
export async function pickImages({ several, square }: PickOptions = {}): Promise<PickedImage[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  // The pictures are copied to where a photo of the camera would be looked for.
  await storage.remove(OPEN_CAMERA).catch(() => undefined);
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
  /** Whether Android will ask the user for the permission, so that the app can say before what it is for. */
  async willAsk(): Promise<boolean> {
    const { getCameraPermissionsAsync } = await import('expo-image-picker');
    const { granted, canAskAgain } = await getCameraPermissionsAsync();
    return !granted && canAskAgain;
  },

  /**
   * Asks for what the camera needs and the user has not allowed yet. Android answers by itself once the user has refused
   * for good.
   */
  async requestPermission(): Promise<boolean> {
    const phone = await import('expo-image-picker');
    const isAllowed =
      (await phone.getCameraPermissionsAsync()).granted ||
      (await foreground.duringSystemScreen(phone.requestCameraPermissionsAsync)).granted;
    if (!isAllowed || !needsStorage) return isAllowed;
    return (await foreground.duringSystemScreen(() => phone.requestMediaLibraryPermissionsAsync(true))).granted;
  },

  needsStorage,

  openSettings: (): Promise<void> => Linking.openSettings(),

  /**
   * Takes a photo as a JPEG file. Undefined when the user cancels. If Android ends the app meanwhile,
   * `photoAfterRestart` returns the photo for the same purpose.
   */
  async takePhoto(quality: number, purpose: string): Promise<PickedImage | undefined> {
    const { launchCameraAsync } = await import('expo-image-picker');
    await storage.write(OPEN_CAMERA, JSON.stringify({ purpose, since: Date.now() })).catch(() => undefined);
    const { assets } = await foreground.duringSystemScreen(() =>
      launchCameraAsync({ mediaTypes: 'images', quality, base64: false, exif: false }),
    );
    await storage.remove(OPEN_CAMERA).catch(() => undefined);
    const photo = assets?.find(({ uri }) => uri);
    return photo && imageOf(photo);
  },

  /** The photo that was being taken for this purpose when Android ended the app. It is returned only once. */
  async photoAfterRestart(quality: number, purpose: string): Promise<PickedImage | undefined> {
    const opened = await findOpenCamera();
    if (opened?.purpose !== purpose) return undefined;
    await storage.remove(OPEN_CAMERA);
    // An empty file is left of a camera that was closed without a photo.
    const uri = await files.newestInCache(PICTURES, opened.since);
    if (!uri) return undefined;
    const photo = await writeJpeg(uri, { quality });
    await discardFile(uri);
    return photo;
  },

  /**
   * To be called when the app draws its first screen. Android may have ended only the last one, behind the camera or one
   * of its questions, as a driver's shift keeps the app itself running. The answer is lost then, but the packages still
   * wait for it: until the app starts anew, every other photo counts as cancelled, and no other question is asked.
   * `mayRestart` resolves once nothing is under way that must not be interrupted.
   */
  async restartIfLost(mayRestart: () => Promise<void>): Promise<void> {
    if (!foreground.isBehindSystemScreen()) return;
    const opened = await findOpenCamera();
    const uri = opened && (await files.newestInCache(PICTURES, opened.since));
    // The package deletes its own file when it ends.
    if (uri) await files.copyToCache(uri, `${PICTURES}/${randomUuid()}.jpeg`);
    await mayRestart();
    await restartApp();
  },
};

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
