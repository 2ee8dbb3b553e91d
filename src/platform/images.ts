import type { ImagePickerAsset } from 'expo-image-picker';
import { foreground } from './foreground';

// The packages load with the first picture: most people never send one.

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

  /** One photo as a JPEG file, without where and when it was taken. Nothing when the person goes back without one. */
  async takePhoto(quality: number): Promise<PickedImage | undefined> {
    const { launchCameraAsync } = await import('expo-image-picker');
    const { assets } = await foreground.duringSystemScreen(() =>
      launchCameraAsync({ mediaTypes: 'images', quality, base64: false, exif: false }),
    );
    const photo = assets?.find(({ uri }) => uri);
    return photo && imageOf(photo);
  },
};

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
