/*
 * Prepares and uploads pictures against an in-memory device and a sandbox server. The mocked
 * platform modules all work on the one `mockDevice`, so a test can pick a file, follow its
 * conversions and see which temporary files remain. The first half calls prepareImageUpload
 * directly; the second goes through the API with a signed-in merchant and plans server faults.
 * Both halves check that only the picked picture is left at the end.
 */
import { type AuthState, createAuthState } from '@/core/auth/authState';
import type { MobileSession } from '@/core/session/record';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { type ImageFile, prepareImageUpload } from './productImage';

const MB = 1024 * 1024;
type Picture = { bytes: number; width: number; begins?: string };

/** Stand-in for the device: its files by address, and how much smaller a JPEG gets than its original. */
const mockDevice = {
  files: new Map<string, Picture>(),
  shrinksTo: 0.5,
  widths: [] as (number | undefined)[],
  // Runs inside every conversion, so a test can let something happen to the session while a
  // picture is being prepared.
  whileConverting: async (): Promise<unknown> => undefined,
};

// Jest hoists these mocks above the imports and lets a factory name only outer variables that
// begin with `mock`. The functions read `mockDevice` when they are called, by which time it
// exists.
jest.mock('@/platform/files', () => ({
  files: {
    // An unknown file counts as empty, which prepareImageUpload refuses.
    size: async (uri: string) => mockDevice.files.get(uri)?.bytes ?? 0,
    beginning: async (uri: string) => Buffer.from(mockDevice.files.get(uri)?.begins ?? ''),
    copyToCache: async (uri: string, name: string) => {
      mockDevice.files.set(`file:///cache/${name}`, mockDevice.files.get(uri) ?? { bytes: 0, width: 0 });
      return `file:///cache/${name}`;
    },
    remove: async (uri: string) => void mockDevice.files.delete(uri),
  },
}));
jest.mock('@/platform/images', () => ({
  writeJpeg: async (source: string, { size }: { size?: { width: number } }) => {
    await mockDevice.whileConverting();
    const picture = mockDevice.files.get(source);
    if (!picture) throw new Error('This is no picture.');
    // The number of files grows with each conversion, so successive outputs of one preparation get
    // different names: 1.jpg, then 2.jpg.
    const uri = `file:///cache/${mockDevice.files.size}.jpg`;
    const width = size?.width ?? picture.width;
    // Notes the width that was asked for, not the one that resulted; undefined means that the
    // picture kept its width.
    mockDevice.widths.push(size?.width);
    mockDevice.files.set(uri, { bytes: picture.bytes * mockDevice.shrinksTo, width });
    return { uri, width };
  },
}));
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { uri, name, type }: File & { uri: string }) =>
    form.append(field, new File([new Uint8Array(mockDevice.files.get(uri)?.bytes ?? 0)], name, { type })),
}));

const gallery = 'file:///gallery/1';
function pick(bytes: number, uri = gallery, width = 4000): void {
  mockDevice.files.set(uri, { bytes, width });
}

beforeEach(() => {
  mockDevice.files.clear();
  mockDevice.widths = [];
  mockDevice.shrinksTo = 0.5;
  mockDevice.whileConverting = async () => undefined;
});

describe('preparing a picture', () => {
  // The last column lists the widths asked of writeJpeg, one entry per conversion. The 30 MB photo
  // halves each time: 15 MB at its full 4000 pixels, 7.5 MB at 1600 (70% of 4000 is 2800, which is
  // capped), then 3.75 MB at 1120, which is under the 4 MB limit.
  test.each<[string, number, Partial<ImageFile>, string, (number | undefined)[]]>([
    ['a small PNG is sent as it is', 3 * MB, { type: 'image/PNG' }, 'image/png', []],
    ['so is a file known by its name', 3 * MB, { name: 'Cake.final.WEBP' }, 'image/webp', []],
    ['a large PNG becomes a JPEG of the same width', 5 * MB, { type: 'image/png' }, 'image/jpeg', [undefined]],
    ['another kind becomes a JPEG whatever its size', 1000, { type: 'image/heic' }, 'image/jpeg', [undefined]],
    ['a wide one gets narrower although it would fit', 3 * MB, { name: '1.jpg', width: 4000 }, 'image/jpeg', [1600]],
    ['but no logo that may be transparent', 3 * MB, { type: 'image/png', width: 4000 }, 'image/png', []],
    ['a large logo gets narrower at once', 5 * MB, { type: 'image/png', width: 4000 }, 'image/jpeg', [1600]],
    ['a huge one gets narrower until it fits', 30 * MB, { name: '1.jpg' }, 'image/jpeg', [undefined, 1600, 1120]],
  ])('%s', async (_, bytes, image, type, widths) => {
    pick(bytes);
    const prepared = await prepareImageUpload({ uri: gallery, ...image });
    expect(prepared.type).toBe(type);
    // The address stays that of the picked file exactly when nothing was converted.
    expect(prepared.uri === gallery).toBe(widths.length === 0);
    expect(mockDevice.widths).toEqual(widths);
    await prepared.cleanup();
    // Cleanup must delete every intermediate JPEG, not just the last, and must spare the user's
    // own picture.
    expect([...mockDevice.files.keys()]).toEqual([gallery]);
  });

  // The beginning of the file outweighs its name and declared type, because makeAcceptable asks
  // isHeic before it asks typeOf. By size and width alone this picture would have been sent as it
  // is.
  test('a small photo that only some phones can open becomes a JPEG, though it calls itself one', async () => {
    mockDevice.files.set(gallery, { bytes: 1000, width: 800, begins: '\0\0\0\x18ftyp' });
    const { uri, cleanup } = await prepareImageUpload({ uri: gallery, name: 'cake.jpg', type: 'image/jpeg' });
    expect(uri).not.toBe(gallery);
    await cleanup();
  });

  test('a picture of another app is copied first, and the copy goes', async () => {
    pick(MB, 'content://photos/1');
    const prepared = await prepareImageUpload({ uri: 'content://photos/1', type: 'image/jpeg' });
    expect(prepared.uri).toMatch(/^file:\/\/\/cache\/merchant-media-\d+-\w+$/);
    await prepared.cleanup();
    expect([...mockDevice.files.keys()]).toEqual(['content://photos/1']);
  });

  // At 0.9 per conversion, 40 MB is still about 26 MB after the four conversions allowed. The
  // empty file and the web address fail before any conversion. All three end in the same sentence,
  // since prepareImageUpload replaces the inner errors.
  test.each([
    ['stays too large', 40 * MB, gallery],
    ['is empty', 0, gallery],
    ['lies somewhere else', MB, 'https://devid.example/1.jpg'],
  ])('a picture that %s is refused, and nothing is left of it', async (_, bytes, uri) => {
    mockDevice.shrinksTo = 0.9;
    pick(bytes, uri);
    const sentence = 'Unable to prepare this image. Choose a readable JPEG, PNG or WebP image and try again.';
    await expect(prepareImageUpload({ uri }, 'en')).rejects.toThrow(sentence);
    expect([...mockDevice.files.keys()]).toEqual([uri]);
  });
});

describe('sending a picture', () => {
  const { world } = connectSandbox();
  const path = '/api/merchant/uploads/product-image';
  const sent = () => world.received.filter((request) => request.path === path);
  let auth: AuthState;
  let stop: () => void;
  let merchant: MobileSession;

  beforeEach(async () => {
    auth = createAuthState();
    stop = auth.start();
    auth.setLanguage('en');
    merchant = await auth.login('merchant@devid.example', PASSWORD, 'merchant');
    // Empties the list in place, so that the requests of the login are not counted as part of a
    // test.
    world.received.splice(0);
    pick(5 * MB);
  });
  // Holds for failed uploads too: `upload` cleans up in its `finally`, whatever the server
  // answered.
  afterEach(() => {
    stop();
    expect([...mockDevice.files.keys()]).toEqual([gallery]);
  });

  // At 5 MB this PNG is over the limit and needs exactly one conversion, so `whileConverting` runs
  // once per upload. The result is a JPEG of 2.5 MB.
  const upload = () => api().products.uploadImage(merchant, { uri: gallery, name: '1.png' });

  test('a large photo arrives as a JPEG that the server serves again', async () => {
    const { url } = await upload();
    expect(world.files.get(new URL(url).pathname)).toMatchObject({ type: 'image/jpeg', bytes: { length: 2.5 * MB } });
  });

  test('a new product shows its photo and its exact price, and a colleague’s price is not written over', async () => {
    const { products } = api();
    const { url: imageUrl } = await upload();
    const input = { name: 'Knafeh', price: 12_500.5, categoryId: '', imageUrl, isActive: true };
    const added = await products.create(merchant, input);
    const show = async () => (await products.list(merchant)).find(({ id }) => id === added.id);
    expect(await show()).toMatchObject({ imageUrl, imageUrls: [imageUrl], price: 12_500.5, priceCents: 1_250_050 });

    const change = (price: number, { updatedAt }: { updatedAt: string }) =>
      products.update(merchant, added.id, { ...input, price, expectedUpdatedAt: updatedAt });
    const colleagues = await change(13_000, added);
    // `added` carries the time from before the colleague's change, so the product no longer
    // matches what was seen and the write ends in a conflict. With the time from `colleagues`, the
    // same price is accepted below.
    await expect(change(11_000, added)).rejects.toThrow('Refresh the catalog, review the product, and try again.');
    expect(await show()).toEqual(colleagues);
    expect(await change(11_000, colleagues)).toMatchObject({ imageUrl, price: 11_000 });
  });

  test('a renewal of the session loses no photo, neither before it is sent nor while', async () => {
    // The guard taken before the preparation must still accept the session after its profile was
    // refreshed; only a real change of session may stop the upload.
    mockDevice.whileConverting = () => auth.refreshProfile();
    await expect(upload()).resolves.toMatchObject({ url: expect.any(String) });

    mockDevice.whileConverting = async () => undefined;
    planFault(world, { path, kind: 'slow', delayMs: 50 });
    const sending = upload();
    // The first upload is already in the list, so a count of two means that the second request has
    // reached the server. The delay keeps its answer open while the profile is refreshed.
    while (sent().length < 2) await new Promise((resolve) => setTimeout(resolve, 1));
    await auth.refreshProfile();
    await expect(sending).resolves.toMatchObject({ url: expect.any(String) });
  });

  test('a photo is not sent after the user has signed out', async () => {
    let signOut = Promise.resolve();
    mockDevice.whileConverting = async () => {
      // The sign-out is started but not awaited here, so the conversion goes on beside it. The
      // session check just before the request then stops the upload, and the test waits for the
      // sign-out afterwards.
      signOut = auth.logout();
    };
    const message = 'Your sign-in session changed. Please try again.';
    await expect(upload()).rejects.toMatchObject({ code: 'SESSION_CHANGED', message });
    await signOut;
    expect(sent()).toEqual([]);
  });

  // The first sentence fit for people wins, with `error` before `message`; a bare code such as
  // PAYLOAD_TOO_LARGE is passed over. A 413 without such a sentence gets the app's own words. In
  // the last row the server reports success, but a blank address counts as a failure.
  test.each([
    [422, { error: ' The photo is blurred. ', message: 'no' }, 'VALIDATION', 'The photo is blurred.'],
    [413, { error: 'PAYLOAD_TOO_LARGE', message: 'At most 1 MB.' }, 'UNKNOWN', 'At most 1 MB.'],
    [413, { error: { code: 'TOO_LARGE', message: 'At most 1 MB.' } }, 'UNKNOWN', 'At most 1 MB.'],
    [413, 'Request Entity Too Large', 'UNKNOWN', 'This image is too large. Choose a smaller one.'],
    [500, {}, 'SERVER', 'Upload failed'],
    [200, { url: ' ' }, 'SERVER', 'Upload failed'],
  ])('%i with %j says why it failed', async (status, body, code, message) => {
    planFault(world, { path, kind: 'refuse', status, body });
    await expect(upload()).rejects.toMatchObject({ code, message, details: body });
  });

  // Text that begins with `<` is dropped before a sentence is chosen, so only the status decides
  // the message.
  test.each([
    [502, 'Upload failed'],
    [413, 'This image is too large. Choose a smaller one.'],
  ])('a gateway’s page with the status %i is no reason to show', async (status, message) => {
    planFault(world, { path, kind: 'html', status });
    await expect(upload()).rejects.toMatchObject({ status, message });
  });
});
