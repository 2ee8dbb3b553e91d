/*
 * Runs the avatar control inside a real AuthProvider against the sandbox server, with the picture
 * and file modules replaced by mocks. Each test starts signed in, opens the menu through choose,
 * waits with untilDone and then reads the recorded dialogs, the session and the server's requests.
 * Planned faults separate a request that never arrived from one whose answer was lost.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type AuthContextValue, AuthProvider, useAuth } from '@/core/auth/AuthProvider';
import { signedInSession } from '@/core/session/revision';
import { files } from '@/platform/files';
import { pickImages, writeJpeg } from '@/platform/images';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { dialogRequests, type PremiumDialogRequest } from '../dialogs/premiumDialog';
import { EditableUserAvatar } from './EditableUserAvatar';

jest.mock('expo-router', () => ({ useSegments: () => ['(customer)'], useGlobalSearchParams: () => ({}) }));
jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));
jest.mock('@/platform/images', () => ({ pickImages: jest.fn(), writeJpeg: jest.fn() }));
jest.mock('@/platform/files', () => ({ files: { remove: jest.fn() } }));
// The mocked picker returns names such as 'photo' that point to no real file, so the form gets a
// small in-memory File instead.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: { name: string; type: string }) =>
    form.append(field, new File(['a photo'], name, { type })),
}));

const PATH = '/api/profile/avatar';
const wait = (ms: number) => act(() => new Promise((resolve) => setTimeout(resolve, ms)));

let sandbox: Sandbox;
let auth: AuthContextValue;
let dialogs: PremiumDialogRequest[];
/**
 * Starts as a no-op so that afterEach can call it even if the setup fails before the listener is
 * registered.
 */
let stopListening = () => {};
let photoInSession: string | undefined;
/**
 * Copies the session's URL at the moment of the call. Comparing it with the argument later proves
 * that the session was refreshed before the callback ran.
 */
const onChanged = jest.fn(() => {
  photoInSession = signedInSession()?.avatarUrl;
});

/**
 * Hands the context value of the latest render to the tests, which run outside the component tree.
 */
function Auth() {
  auth = useAuth();
  return null;
}

beforeEach(async () => {
  sandbox = connectSandbox();
  dialogs = [];
  stopListening = dialogRequests.listen((request) => dialogs.push(request));
  // A landscape picture, so the test of the crop can tell a centred square from the full image.
  jest.mocked(pickImages).mockResolvedValue([{ uri: 'picked', width: 4000, height: 3000 }]);
  jest.mocked(writeJpeg).mockResolvedValue({ uri: 'photo', width: 512, height: 512 });
  jest.mocked(files.remove).mockResolvedValue(undefined);
  await render(
    <AuthProvider language="en" isLanguageLoaded>
      <Auth />
      <EditableUserAvatar onChanged={onChanged} />
    </AuthProvider>,
  );
  await act(() => auth.login('customer@devid.example', PASSWORD, 'customer'));
});

afterEach(async () => {
  stopListening();
  // A failing logout is ignored, so the cleanup cannot fail a test that has passed.
  await act(() => auth.logout().catch(() => undefined));
});

const avatar = () => screen.getByRole('button', { name: 'Change photo' });
const lastTitle = () => dialogs.at(-1)?.title;

/** Opens the menu, checks its entries and presses one of them. */
async function choose(entry: string): Promise<string[]> {
  // The press adds the menu as the latest dialog request. The chosen action is started but not
  // awaited, so a test has to call untilDone before it checks the outcome. A caption that is not
  // in the menu presses nothing.
  await fireEvent.press(avatar());
  const { buttons = [] } = dialogs.at(-1) ?? {};
  await act(async () => void buttons.find(({ text }) => text === entry)?.onPress?.());
  return buttons.map(({ text }) => text);
}

async function untilDone() {
  // Polls the busy state of the button. Each pause runs inside act, so React can apply the updates
  // that arrive meanwhile.
  while (avatar().props.accessibilityState?.busy) await wait(5);
}

test('a new photo is sent square and small, also while the session is being checked, and can be removed', async () => {
  // Keeps the upload pending until letGo is called. The profile check below begins first and the
  // upload is released afterwards, so the two overlap.
  const letGo = holdBack(sandbox.world, PATH);
  expect(await choose('Choose from gallery')).toEqual(['Choose from gallery', 'Cancel']);
  await screen.findByText('Uploading photo…', {}, { interval: 5 });
  await act(async () => {
    const check = auth.refreshProfile();
    letGo();
    await check;
  });
  await untilDone();

  expect(lastTitle()).toBe('Photo updated');
  // The largest square in 4000 by 3000 has a side of 3000, and centring it leaves (4000 - 3000) /
  // 2 = 500 on the left and 0 at the top.
  expect(writeJpeg).toHaveBeenCalledWith('picked', {
    crop: { originX: 500, originY: 0, width: 3000, height: 3000 },
    size: { width: 512, height: 512 },
    quality: 0.82,
  });
  expect(photoInSession).toContain('/media/upload/');
  expect(onChanged).toHaveBeenLastCalledWith(photoInSession);

  // The menu offers removal now because the refreshed user has a photo; the first menu of this
  // test did not.
  expect(await choose('Remove photo')).toEqual(['Choose from gallery', 'Remove photo', 'Cancel']);
  await untilDone();
  expect(lastTitle()).toBe('Photo removed');
  expect(onChanged).toHaveBeenLastCalledWith(null);
  expect(auth.user?.avatarUrl).toBeUndefined();
});

// Statuses 413 and 415 have their own texts and 422 falls back to the general one. A dropped
// request ends as unconfirmed, while a dropped answer still ends in success because the photo did
// arrive.
test.each([
  [{ kind: 'refuse', status: 413 }, 'The selected file is too large'],
  [{ kind: 'refuse', status: 415 }, 'Unsupported image format'],
  [{ kind: 'refuse', status: 422 }, 'Unable to update photo'],
  [{ kind: 'drop' }, expect.stringMatching(/^Not confirmed/)],
  [{ kind: 'dropAnswer' }, 'Photo updated'],
] as const)('after %p the person reads %p, and no file is left', async (fault, title) => {
  planFault(sandbox.world, { path: PATH, ...fault });
  await choose('Choose from gallery');
  await untilDone();
  // An unconfirmed change explains itself in the dialog's message, whereas the other outcomes have
  // only a title, so the message is preferred when there is one.
  expect(dialogs.at(-1)?.message ?? lastTitle()).toEqual(title);
  expect(onChanged).toHaveBeenCalledTimes(title === 'Photo updated' ? 1 : 0);
  // Both temporary files go after success and failure alike, the written JPEG before the picked
  // original.
  expect(jest.mocked(files.remove).mock.calls).toEqual([['photo'], ['picked']]);
});

test('a photo is removed although the answer is lost, and stays if the request was lost', async () => {
  await choose('Choose from gallery');
  await untilDone();
  // The request itself is lost here, so the photo remains and the menu can offer its removal again
  // below.
  planFault(sandbox.world, { path: PATH, kind: 'drop' });
  await choose('Remove photo');
  await untilDone();
  expect(dialogs.at(-1)?.message).toMatch(/^Not confirmed/);

  planFault(sandbox.world, { path: PATH, kind: 'dropAnswer' });
  await choose('Remove photo');
  await untilDone();
  expect(lastTitle()).toBe('Photo removed');
  expect(auth.user?.avatarUrl).toBeUndefined();
});

test('a photo chosen after a long pause is updated, although its answer is lost, and nobody is signed out', async () => {
  // The real function is saved before the spy replaces it; calling Date.now inside the mock would
  // recurse without end. The clock then runs 20 minutes ahead.
  const now = Date.now;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + 20 * 60_000);
  planFault(sandbox.world, { path: PATH, kind: 'dropAnswer' });
  await choose('Choose from gallery');
  await untilDone();
  expect(lastTitle()).toBe('Photo updated');
  expect(auth.isAuthenticated).toBe(true);
  clock.mockRestore();
});

test('leaving the gallery without a picture changes nothing and says nothing', async () => {
  // An empty list is what the picker yields when nothing was chosen.
  jest.mocked(pickImages).mockResolvedValue([]);
  await choose('Choose from gallery');
  await untilDone();
  // The menu's own title is still the latest, so no further dialog followed it.
  expect(lastTitle()).toBe('Profile photo');
  expect(sandbox.world.received.some(({ path }) => path === PATH)).toBe(false);
});
