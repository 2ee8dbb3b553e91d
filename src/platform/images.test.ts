import { getPendingResultAsync, launchCameraAsync } from 'expo-image-picker';
import { camera, pickImages } from './images';

jest.mock('expo-image-picker', () => ({
  getPendingResultAsync: jest.fn(async () => null),
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(async () => ({ canceled: true, assets: null })),
}));

const photo = { uri: 'file:///door.jpg', width: 3, height: 4 };
const taken = { canceled: false as const, assets: [photo] };

/** The phone has too little memory for the camera and the app. */
async function takePhotoAndEndApp(purpose: string) {
  jest.mocked(launchCameraAsync).mockReturnValueOnce(new Promise(() => undefined));
  void camera.takePhoto(1, purpose);
  await jest.advanceTimersByTimeAsync(0);
  jest.mocked(getPendingResultAsync).mockResolvedValueOnce(taken);
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(getPendingResultAsync).mockReset().mockResolvedValue(null);
});

test('a photo during which the app has ended is found once, and only for what it was taken', async () => {
  await takePhotoAndEndApp('order 1');
  expect(await camera.photoAfterRestart('order 2')).toBeUndefined();
  expect(await camera.photoAfterRestart('order 1')).toMatchObject(photo);
  expect(await camera.photoAfterRestart('order 1')).toBeUndefined();
});

test.each<[string, () => Promise<unknown>]>([
  ['the next photo', () => camera.takePhoto(1, 'order 2')],
  ['a picture chosen since', () => pickImages()],
])('a photo that nobody came back for is not taken for %s', async (_, goOn) => {
  await takePhotoAndEndApp('order 1');
  jest.mocked(launchCameraAsync).mockResolvedValueOnce({ canceled: true, assets: null });
  await goOn();
  for (const purpose of ['order 1', 'order 2']) expect(await camera.photoAfterRestart(purpose)).toBeUndefined();
});
