/*
 * Plays an app that ends behind the camera and checks what `camera.photoAfterRestart` finds
 * afterwards. Picker, converter and file search are mocked, while the note that `takePhoto` stores
 * about the open camera links the calls.
 */
import * as phone from 'expo-image-picker';
import { files } from './files';
import { camera, pickImages } from './images';

jest.mock('expo-image-picker', () => ({
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(async () => ({ canceled: true, assets: null })),
}));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: {},
  ImageManipulator: {
    manipulate: (uri: string) => ({
      renderAsync: async () => ({ saveAsync: async () => ({ uri: `${uri} as JPEG` }), release: () => undefined }),
      release: () => undefined,
    }),
  },
}));
jest.mock('./files', () => ({ files: { newestInCache: jest.fn(), remove: jest.fn() } }));

const photo = 'file:///cache/ImagePicker/1.jpeg';
const found = (purpose: string) => camera.photoAfterRestart(0.7, purpose);

/** The phone has too little memory for the camera and the app. */
async function takePhotoAndEndApp(purpose: string) {
  // A camera that never answers stands for the ended app: `takePhoto` stops before it can remove
  // its note.
  jest.mocked(phone.launchCameraAsync).mockReturnValueOnce(new Promise(() => undefined));
  void camera.takePhoto(0.7, purpose);
  // Lets the pending promises run, so that the note is stored before a test looks for it.
  await jest.advanceTimersByTimeAsync(0);
  // The photo appears 5 s after the camera opened, so a search from the opening time finds it.
  const writtenAt = Date.now() + 5000;
  jest
    .mocked(files.newestInCache)
    .mockImplementation(async (folder, since) => (folder === 'ImagePicker' && since <= writtenAt ? photo : undefined));
}

beforeEach(() => void jest.useFakeTimers());

test('a photo behind which Android has ended the app is found once, and only for what it was taken', async () => {
  await takePhotoAndEndApp('order 1');
  // Asking for another purpose must leave the note in place, or the next line would find nothing.
  expect(await found('order 2')).toBeUndefined();
  expect(await found('order 1')).toEqual({ uri: `${photo} as JPEG` });
  expect(files.remove).toHaveBeenCalledWith(photo);
  expect(await found('order 1')).toBeUndefined();
});

test.each<[string, () => Promise<unknown>]>([
  ['the next photo', () => camera.takePhoto(0.7, 'order 2')],
  ['a picture chosen since', () => pickImages()],
])('a photo that nobody came back for is not taken for %s', async (_, goOn) => {
  await takePhotoAndEndApp('order 1');
  jest.mocked(phone.launchCameraAsync).mockResolvedValueOnce({ canceled: true, assets: null });
  await goOn();
  // The file search would still find the old photo here, so the result depends on the note being
  // gone.
  for (const purpose of ['order 1', 'order 2']) expect(await found(purpose)).toBeUndefined();
});
