/*
 * Tests `pickDocument` with a picker that gives the answer prepared by `choose`, and with a cache
 * that is a map of sizes. The tests compare the result with what is left in that map.
 */
import { type DocumentPickerAsset, getDocumentAsync } from 'expo-document-picker';
import { pickDocument } from './documents';

/** What is in the cache: the size of each file by its name. */
const mockDisk = new Map<string, number>();

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
jest.mock('./files', () => ({
  files: {
    copyToCache: jest.fn(async (uri: string, name: string) => {
      if (uri.endsWith('offline')) throw new Error('The cloud does not answer.');
      // Differs from every size that the picker states, so a result of 2000 must have been
      // measured on the copy.
      mockDisk.set(name, 2000);
      return name;
    }),
    size: async (uri: string) => mockDisk.get(uri) ?? 0,
  },
}));

beforeEach(() => mockDisk.clear());

/**
 * Without an argument the user cancels. The check lets an unknown size pass and refuses more than
 * 5000 bytes.
 */
function choose(file?: Partial<DocumentPickerAsset> | { size: null }) {
  const asset = {
    uri: 'content://drive/1',
    name: 'licence.pdf',
    mimeType: 'application/pdf',
    lastModified: 0,
    ...file,
  };
  const answer = file ? { canceled: false, assets: [asset] } : { canceled: true, assets: null };
  jest.mocked(getDocumentAsync).mockResolvedValueOnce(answer as Awaited<ReturnType<typeof getDocumentAsync>>);
  return pickDocument(['application/pdf'], ({ size }) => {
    if (size && size > 5000) throw new RangeError('too large');
  });
}

test.each([{ size: null }, { size: 0 }, { size: 1 }])('a file that says %j is copied and measured', async (said) => {
  const picked = await choose(said);
  expect(picked).toMatchObject({ name: 'licence.pdf', size: 2000 });
  expect([...mockDisk.keys()]).toEqual([picked?.uri]);
});

test('a file that is too large, does not arrive or was not chosen leaves no copy', async () => {
  // Refused by the check before anything is copied.
  await expect(choose({ size: 9000 })).rejects.toThrow('too large');
  await expect(choose({ uri: 'content://drive/offline' })).rejects.toThrow('The cloud');
  expect(await choose()).toBeUndefined();
  expect(mockDisk.size).toBe(0);
});
