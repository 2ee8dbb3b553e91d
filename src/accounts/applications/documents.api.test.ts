/*
 * Checks the way of a document in both directions against the sandbox server: picking, shrinking
 * and uploading it, then downloading and opening it. The phone's own modules are mocked, so the
 * tests can see which files would be opened, written or removed. `start` signs an applicant in and
 * hands out the pieces that most download and upload tests share.
 */
import { pickDocument } from '@/platform/documents';
import { files } from '@/platform/files';
import { writeJpeg } from '@/platform/images';
import { openFile } from '@/platform/sharing';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { getApplicantApplication } from './applications.api';
import { openApplicationDocument, uploadApplicantDocument } from './documents.api';
import { withPickedDocument } from './withPickedDocument';

jest.mock('@/platform/sharing', () => ({ openFile: jest.fn() }));
jest.mock('@/platform/documents', () => ({ pickDocument: jest.fn() }));
// No bytes are found at the beginning of a file unless a test supplies some.
jest.mock('@/platform/files', () => ({
  files: { remove: jest.fn(), size: jest.fn(), beginning: jest.fn(async () => new Uint8Array()) },
}));
jest.mock('@/platform/images', () => ({ writeJpeg: jest.fn() }));
// There is no real file behind the address, so the form gets a tiny one with the given name and
// type.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: { name: string; type: string }) =>
    form.append(field, new File(['%PDF-1.4'], name, { type })),
}));

async function start() {
  const { world } = connectSandbox();
  const session = await signIn('driver', { account: 'driver-applicant' });
  const application = await getApplicantApplication(session);
  const [document] = application?.documents.documents ?? [];
  if (!application || !document) throw new Error('The applicant has sent his documents.');
  // What is passed in replaces the defaults, also an undefined type, which `sendDocument` then
  // treats as an empty one and refuses.
  const upload = (file: { type?: string; size?: number }) => {
    const scan = { uri: 'file:///cache/scan', name: 'scan.pdf', type: 'application/pdf', ...file };
    return uploadApplicantDocument({
      application,
      documentType: 'LICENSE',
      file: scan,
      language: 'en',
      by: { session },
    });
  };
  return { world, session, application, document, upload };
}

test('an applicant opens his document without a token', async () => {
  const { session, document } = await start();
  await openApplicationDocument(session, document, () => true);
  expect(openFile).toHaveBeenCalledWith(expect.objectContaining({ name: 'license.pdf', type: 'application/pdf' }));
});

// Each address breaks one condition: the host, the id in the path, a grant that is not empty, or
// the exact set of parameters. The added `to` makes the sorted names "disposition,grant,to"
// instead of "disposition,grant".
test.each([
  ['another server', 'https://elsewhere.example/api/documents/ID/download?grant=a&disposition=attachment'],
  ['another path', '/api/documents/another/download?grant=a&disposition=attachment'],
  ['no grant', '/api/documents/ID/download?grant=&disposition=attachment'],
  ['more than was agreed', '/api/documents/ID/download?grant=a&disposition=attachment&to=b'],
])('a document that is handed out with %s is not opened', async (_, address) => {
  const { session, document } = await start();
  const file = new Response('%PDF-1.4', { headers: { 'content-type': 'application/pdf' } });
  // A bare path is completed with the local host, while the full address of the first case keeps
  // its own.
  const url = new URL(address.replace('ID', document.id), 'http://localhost').href;
  // `url` on a Response has only a getter and is empty for one made by hand, so it is defined on
  // the object itself.
  globalThis.fetch = async () => Object.defineProperty(file, 'url', { value: url });
  await expect(openApplicationDocument(session, document, () => true)).rejects.toMatchObject({ code: 'SERVER' });
  expect(openFile).not.toHaveBeenCalled();
});

test('a file that is not what the server calls it is not opened', async () => {
  const { world, session, document } = await start();
  // The type says PDF, but the content does not begin with "%PDF-", so `isDocumentOf` turns it
  // down.
  const bytes = new TextEncoder().encode('<html>');
  world.files.set(`/api/documents/${document.id}`, { type: 'application/pdf', bytes });
  await expect(openApplicationDocument(session, document, () => true)).rejects.toThrow();
  expect(openFile).not.toHaveBeenCalled();
});

// The limit is 5 * 1024 * 1024 = 5,242,880 bytes, and the last case is one byte above it. An empty
// file is refused as well.
test.each([{ type: 'image/gif' }, { type: undefined }, { size: 0 }, { size: 5 * 1024 * 1024 + 1 }])(
  'a file with %j never leaves the phone',
  async (file) => {
    const { world, upload } = await start();
    await expect(upload(file)).rejects.toMatchObject({ name: 'DocumentRefused' });
    // Reading the application in `start` has already reached the server, so only the upload path
    // is looked at.
    expect(world.received.filter(({ path }) => path === '/api/applications/documents')).toEqual([]);
  },
);

test.each(['sent', 'lost on the way'])('the copy of a picked file goes also when the file is %s', async (outcome) => {
  const { world, upload } = await start();
  if (outcome !== 'sent') planFault(world, { path: '/api/applications/documents', kind: 'drop' });
  jest.mocked(pickDocument).mockResolvedValue({ uri: 'file:///cache/scan', name: 'scan.pdf' });
  // The first removal fails. The two calls expected below show that it is tried once more, and
  // that the failure does not change what the caller hears about the upload.
  jest.mocked(files.remove).mockRejectedValueOnce(new Error('The file is being read.'));
  const became = await withPickedDocument(() => upload({})).then(
    () => 'sent',
    () => 'lost on the way',
  );
  expect(became).toBe(outcome);
  expect(jest.mocked(files.remove).mock.calls).toEqual([['file:///cache/scan'], ['file:///cache/scan']]);
});

test('a heavy photo is sent as a smaller JPEG, and neither stays; a PDF is not touched', async () => {
  const MB = 1024 * 1024;
  const photo = { uri: 'file:///cache/photo', name: 'My licence.PNG', type: 'image/png', size: 30 * MB };
  const jpeg = (uri: string) => ({ uri, width: 4000, height: 3000 });
  // Forgets earlier calls, since the removed files are compared as a whole list below.
  jest.mocked(files.remove).mockReset();
  jest.mocked(pickDocument).mockResolvedValueOnce(photo);
  // The first JPEG is still 7 MB and over the limit, so a second one is written, and its 2 MB will
  // do.
  jest.mocked(writeJpeg).mockResolvedValueOnce(jpeg('file:///1')).mockResolvedValueOnce(jpeg('file:///2'));
  jest
    .mocked(files.size)
    .mockResolvedValueOnce(7 * MB)
    .mockResolvedValueOnce(2 * MB);
  const use = jest.fn();
  await withPickedDocument(use);
  expect(use).toHaveBeenCalledWith({ uri: 'file:///2', name: 'My licence.jpg', type: 'image/jpeg', size: 2 * MB });
  // The picked photo and both JPEGs are removed, also the one that was handed to `use`.
  expect(jest.mocked(files.remove).mock.calls.flat()).toEqual([photo.uri, 'file:///1', 'file:///2']);

  // A document may be that large, but it would take minutes on a slow line.
  jest.mocked(pickDocument).mockResolvedValueOnce({ ...photo, size: 4 * MB });
  jest.mocked(writeJpeg).mockResolvedValueOnce(jpeg('file:///3'));
  jest.mocked(files.size).mockResolvedValueOnce(MB);
  await withPickedDocument(use);
  expect(use).toHaveBeenLastCalledWith(expect.objectContaining({ uri: 'file:///3', size: MB }));

  // Other phones could not open this one, whatever its name says.
  jest.mocked(pickDocument).mockResolvedValueOnce({ ...photo, name: 'licence.jpg', type: 'image/jpeg', size: 1000 });
  // The name and type say JPEG and 1000 bytes are few, but the content does not begin like a JPEG.
  // The photo is converted all the same.
  jest.mocked(files.beginning).mockResolvedValueOnce(new TextEncoder().encode('\0\0\0 ftyp'));
  jest.mocked(writeJpeg).mockResolvedValueOnce(jpeg('file:///4'));
  jest.mocked(files.size).mockResolvedValueOnce(MB);
  await withPickedDocument(use);
  expect(use).toHaveBeenLastCalledWith(expect.objectContaining({ uri: 'file:///4', size: MB }));

  // Still 30 MB, yet it is passed on as it was picked. Refusing it for its size is left to
  // `sendDocument`.
  const scan = { ...photo, type: 'application/pdf' };
  jest.mocked(pickDocument).mockResolvedValueOnce(scan);
  await withPickedDocument(use);
  expect(use).toHaveBeenLastCalledWith(scan);
});
