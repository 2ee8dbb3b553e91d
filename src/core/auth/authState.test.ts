/*
 * Runs the auth state against a sandbox server and checks how sessions begin, are renewed, survive
 * a restart and end. Stored data outlives an auth state, so a second `openApp` within a test acts
 * as closing and reopening the app. A test usually plans a fault, acts through the auth state or
 * `http`, and then compares the snapshot, the requests received, the sessions on the server and
 * what the phone has stored. The order of these steps matters, as a planned fault meets the next
 * request that fits it. Global clocks, `fetch` and storage are replaced in places, so tests have
 * to put them back.
 */
import * as SecureStore from 'expo-secure-store';
import { AppState, type AppStateStatus } from 'react-native';
import { z } from 'zod';
import { oneAtATime } from '@/platform/oneAtATime';
import { secureStorage } from '@/platform/secureStorage';
import { StorageError, storage } from '@/platform/storage';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { ApiError, isAnswerMissing, safeStatusMessage, UnsentError } from '../apiError';
import { http } from '../http';
import { queryClient } from '../queryCache';
import { runCommand } from '../runCommand';
import type { MobileSession } from '../session/record';
import { refreshNativeSession, sessionCalls } from '../session/sessionCalls';
import { loadMobileSessionBundle, loadPendingMobileSessionRevocation } from '../session/storedSession';
import { type AuthState, createAuthState } from './authState';

let sandbox: Sandbox;
/**
 * Belongs to the auth state that is running. It begins as an empty function so that `openApp` can
 * call it without asking whether there is one.
 */
let stop = () => {};

/** Starts the app's session as a newly opened app does. */
async function openApp(deviceWork = {}): Promise<AuthState> {
  // The previous instance has to end first, or two of them would renew and store the same session.
  stop();
  const auth = createAuthState(deviceWork);
  stop = auth.start();
  // From here on, the stored session has been restored, refused or left unverified, so a test can
  // read the snapshot at once.
  await until(() => !auth.getSnapshot().isLoading);
  return auth;
}

async function until(holds: () => boolean): Promise<void> {
  // Has no limit of its own: a condition that never holds ends with the test's timeout. It waits
  // on `setTimeout`, so it hangs while Jest's fake timers are on.
  while (!holds()) await new Promise((resolve) => setTimeout(resolve, 1));
}

/**
 * The portal is the account's name unless given: 'merchant' signs in at 'merchant', while
 * 'driver-applicant' has to name 'driver'.
 */
const signIn = (auth: AuthState, name: string, portal = name) => auth.login(`${name}@devid.example`, PASSWORD, portal);
/**
 * Gives entries such as "POST /api/auth/login". Tests that count from a certain moment empty
 * `received` first.
 */
const requests = () => sandbox.world.received.map(({ method, path }) => `${method} ${path}`);

function comeBack(): void {
  // Plays a visit to another app by telling the recorded listeners 'background' and then 'active'.
  // `AppState.currentState` stays as it is.
  for (const state of ['background', 'active'] satisfies AppStateStatus[]) {
    for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state as never);
  }
}

/** These tests check which requests are sent, and how a failure shows. */
const answer = z.unknown();

beforeEach(async () => {
  sandbox = connectSandbox();
  jest.spyOn(AppState, 'addEventListener');
  // One test switches this to 'background' and would leave it so if it failed halfway.
  AppState.currentState = 'active';
});

afterEach(async () => {
  // The instance ends before its keys are removed, as it could otherwise store the session again
  // and sign in the next test.
  stop();
  stop = () => {};
  for (const key of ['real_platform_session_bundle', 'real_platform_session', 'pending_mobile_session_revocation']) {
    await secureStorage.remove(`nolto.sy.${key}`);
  }
  await storage.remove('@nolto_sy_pending_revocation_from_bundle');
});

test('a user signs in and is still signed in after closing the app', async () => {
  const auth = await openApp();
  expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous' });

  await signIn(auth, 'merchant');
  expect(auth.getSnapshot()).toMatchObject({ user: { role: 'merchant' }, sessionVerification: 'verified' });
  // The token is compared after the restart: a different one shows that reopening renews the
  // session and stores the new token in place of the old.
  const first = (await loadMobileSessionBundle())?.credentials.refreshToken;

  const reopened = await openApp();
  expect(reopened.getSnapshot()).toMatchObject({ user: { role: 'merchant' }, sessionVerification: 'verified' });
  expect((await loadMobileSessionBundle())?.credentials.refreshToken).not.toBe(first);
});

// Each row has a title, a step that plans the fault and the portal. The first row needs no fault,
// as a merchant knocks at the driver's portal. The others answer with status 200, so only a check
// of the content can turn them down.
test.each([
  ['the wrong portal', () => undefined, 'driver'],
  [
    'an answer of the wrong shape',
    () => planFault(sandbox.world, { kind: 'refuse', status: 200, body: { user: {} } }),
    'merchant',
  ],
  ['a page instead of an answer', () => planFault(sandbox.world, { kind: 'html', status: 200 }), 'merchant'],
  [
    'tokens without an expiry',
    () => {
      // The user is acceptable and the access token is there, so what the answer lacks is the time
      // at which the token runs out.
      const user = { id: 'm', role: 'MERCHANT', isActive: true, approvalStatus: 'APPROVED' };
      planFault(sandbox.world, { kind: 'refuse', status: 200, body: { user, accessToken: 'token', sessionId: 's' } });
    },
    'merchant',
  ],
])('%s creates no session', async (_, goWrong, portal) => {
  const auth = await openApp();
  // Planned after the start, so that the sign-in is the request that meets it.
  goWrong();
  await expect(signIn(auth, 'merchant', portal)).rejects.toThrow();
  expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous', isLoading: false });
  // A second start proves that the failed sign-in has stored nothing either.
  expect((await openApp()).getSnapshot().sessionVerification).toBe('anonymous');
});

test('an impatient second sign-in is refused and the first one counts', async () => {
  const auth = await openApp();
  const first = signIn(auth, 'customer');
  // `first` is deliberately not awaited, so this call meets a sign-in under way. The single login
  // request below shows that it is refused on the phone.
  await expect(signIn(auth, 'customer')).rejects.toThrow('An authentication operation is already in progress.');
  await first;
  expect(requests().filter((request) => request.endsWith('/login'))).toHaveLength(1);
});

test('the next user can sign in before the sign-out of the last one has finished', async () => {
  const auth = await openApp();
  await signIn(auth, 'merchant');
  planFault(sandbox.world, { kind: 'slow', delayMs: 50, path: '/api/auth/logout' });
  // Neither call is awaited, so the sign-in begins while the sign-out is still running. Only a
  // further sign-in is refused, which the third call checks.
  const leaving = auth.logout();
  const arriving = signIn(auth, 'customer');
  await expect(signIn(auth, 'customer')).rejects.toThrow('An authentication operation is already in progress.');
  await Promise.all([leaving, arriving]);
  expect(auth.getSnapshot()).toMatchObject({ user: { role: 'customer' }, isLoading: false });
  // The late sign-out must hit the merchant's session alone. Were it to end whatever session is
  // current, this list would be empty.
  expect(sandbox.world.sessions.map(({ accountId }) => accountId)).toEqual(['customer']);
});

test('a slow sign-out does not fail when the next user signs in meanwhile', async () => {
  const auth = await openApp();
  await signIn(auth, 'merchant');
  planFault(sandbox.world, { kind: 'slow', delayMs: 30, path: '/api/auth/logout' });
  const leaving = auth.logout();
  // After 15 of the 30 milliseconds, the sign-out is already under way when the next user arrives.
  // In the test before, both begin at the same moment.
  await new Promise((resolve) => setTimeout(resolve, 15));
  await Promise.all([leaving, signIn(auth, 'customer')]);
  expect(sandbox.world.sessions.map(({ accountId }) => accountId)).toEqual(['customer']);
});

test('a sign-in while the last session is being checked again waits for the check', async () => {
  const auth = await openApp();
  await signIn(auth, 'merchant');
  planFault(sandbox.world, { kind: 'slow', delayMs: 20, path: '/api/auth/refresh' });
  // What becomes of the check is left open, as its session is being replaced. Its result must not
  // overwrite the customer, which the snapshot shows after both have finished.
  const check = auth.refreshProfile().catch(() => undefined);
  await signIn(auth, 'customer');
  await check;
  expect(auth.getSnapshot()).toMatchObject({ user: { role: 'customer' }, sessionVerification: 'verified' });
  expect(sandbox.world.sessions.map(({ accountId }) => accountId)).toEqual(['customer']);
});

test('a sign-out without a connection is told to the server before the next sign-in', async () => {
  const work = { stopDriverOnlineBackground: jest.fn(), deactivateMobilePushToken: jest.fn() };
  const auth = await openApp(work);
  const driver = await signIn(auth, 'driver');
  // Names no path, so it takes the next request, which is the one that signs out.
  planFault(sandbox.world, { kind: 'drop' });
  queryClient.setQueryData(['driver', 'missions'], ['secret']);

  const leaving = auth.logout();
  // Read before `leaving` is awaited: user and cached data have to vanish at once, not when the
  // server answers or the connection fails.
  expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous' });
  expect(queryClient.getQueryCache().getAll()).toEqual([]);
  // The caller learns that the server has not heard of the sign-out, although the phone has
  // already forgotten the user.
  await expect(leaving).rejects.toMatchObject({ code: 'NETWORK' });
  expect(work.stopDriverOnlineBackground).toHaveBeenCalledWith(driver.authUserId);
  expect(work.deactivateMobilePushToken).toHaveBeenCalledTimes(1);

  sandbox.world.received.length = 0;
  await signIn(auth, 'customer');
  // The recorded sign-out goes first. Once it has been answered, its record is gone, so a later
  // sign-in does not send it again.
  expect(requests()).toEqual(['POST /api/auth/logout', 'POST /api/auth/login']);
  expect(await loadPendingMobileSessionRevocation()).toBeNull();
  expect(sandbox.world.sessions.map(({ accountId }) => accountId)).toEqual(['customer']);
});

// `counts` says whether the answer proves that the server has dealt with the sign-out. A plain
// "OK" does even when labelled as HTML, and so does a 409; a real page with status 200 does not,
// as it may come from a network's login page.
test.each([
  ['a word that it calls a page', 'OK', 200, true],
  ['a conflict', '', 409, true],
  ['the page of a network in the way', '<!DOCTYPE html><p>Welcome</p>', 200, false],
])('whoever signs out is answered with %s: the next one signs in', async (_, body, status, counts) => {
  const auth = await openApp();
  await signIn(auth, 'driver');
  const server = globalThis.fetch;
  const headers = { 'content-type': 'text/html' };
  // Every sign-out gets the planned answer, including the one repeated before the next sign-in.
  // All other requests go to the sandbox.
  globalThis.fetch = async (input, init) =>
    String(input).endsWith('/api/auth/logout') ? new Response(body, { status, headers }) : server(input, init);
  await auth.logout().catch(() => undefined);
  const next = signIn(auth, 'customer');
  // With the page, the repeated sign-out fails too, and the next sign-in stops with NETWORK
  // instead of leaving the driver's session open.
  await (counts ? next : expect(next).rejects.toMatchObject({ code: 'NETWORK' }));
  expect(auth.getSnapshot().user?.role).toBe(counts ? 'customer' : undefined);
});

test.each([
  ['at the start', async () => undefined],
  [
    'when it can be asked again',
    async (auth: AuthState) => {
      expect(auth.getSnapshot().sessionVerification).toBe('unverified');
      await auth.refreshProfile();
    },
  ],
])('a session that the server no longer knows ends %s, also for its notifications', async (when, goOn) => {
  await signIn(await openApp(), 'customer');
  sandbox.world.sessions = [];
  // For the second row, the start loses its request and stays 'unverified'. Only `refreshProfile`
  // then hears from the server that the session is gone.
  if (when !== 'at the start') planFault(sandbox.world, { kind: 'drop' });
  const deactivateMobilePushToken = jest.fn();
  const auth = await openApp({ deactivateMobilePushToken });
  await goOn(auth);
  expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous' });
  // The snapshot may change before the clean-up has been called, so this waits for it. A user who
  // never appeared in this instance still has notifications to end.
  await until(() => deactivateMobilePushToken.mock.calls.length === 1);
});

// `next: 2` spoils two requests: the one at the start and the first repetition. A 404 counts as
// passing trouble here, not as the end of the session.
test.each([
  ['a lost connection', { kind: 'drop', next: 2 }],
  ['a busy server', { kind: 'refuse', status: 429, next: 2 }],
  ['a gateway that does not find the server', { kind: 'refuse', status: 404, next: 2 }],
] as const)('%s keeps the credentials and is tried again', async (_, fault) => {
  await signIn(await openApp(), 'customer');
  planFault(sandbox.world, fault);
  // `setImmediate` stays real, as `settle` needs it to let pending work go on while the timers
  // stand still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  try {
    stop();
    const auth = createAuthState();
    // Started by hand, because `openApp` waits on a timer that is now faked.
    stop = auth.start();
    const verification = () => auth.getSnapshot().sessionVerification;
    const settle = async () => {
      while (verification() === 'checking') {
        await jest.advanceTimersByTimeAsync(0);
        await new Promise((resolve) => setImmediate(resolve));
      }
    };
    await settle();
    expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'unverified' });

    // The first repetition comes after 3000 milliseconds: nothing happens at 2999, and one more
    // sets it off. It meets the second fault, so the state is 'unverified' again.
    await jest.advanceTimersByTimeAsync(2999);
    expect(verification()).toBe('unverified');
    await jest.advanceTimersByTimeAsync(1);
    await settle();
    expect(verification()).toBe('unverified');
    // Both faults are used up by now, so any attempt would succeed. Staying 'unverified' for 6000
    // milliseconds proves that none is made in the background.
    AppState.currentState = 'background';
    await jest.advanceTimersByTimeAsync(6000);
    expect(verification()).toBe('unverified');
    AppState.currentState = 'active';
    await jest.advanceTimersByTimeAsync(6000);
    await settle();
    expect(verification()).toBe('verified');
  } finally {
    jest.useRealTimers();
  }
});

test('a driver is signed out although the server does not answer that the shift has ended', async () => {
  // The promise never settles, so the sign-out can go on only by giving up on it.
  const auth = await openApp({ endDriverShift: () => new Promise(() => {}) });
  await signIn(auth, 'driver');
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  try {
    void auth.logout();
    // Goes on in steps of a second, with a real turn of the event loop after each, because work
    // that follows one timer may set the next. Four seconds must be enough for the sign-out to
    // stop waiting.
    for (let second = 0; second < 4; second += 1) {
      await jest.advanceTimersByTimeAsync(1000);
      await new Promise((resolve) => setImmediate(resolve));
    }
  } finally {
    jest.useRealTimers();
  }
  await until(() => sandbox.world.sessions.length === 0);
});

test('a command that the last user has left unconfirmed is forgotten for the next one', async () => {
  const auth = await openApp();
  await signIn(auth, 'merchant');
  const lost = () => Promise.reject(new ApiError('', 'NETWORK'));
  // Both users press with the same `record` and `intent`, so a command remembered from the
  // merchant would be taken for the customer's own.
  const press = (send: () => Promise<string>, read: () => Promise<string>) =>
    runCommand({ record: 'cart', intent: 'add', before: '', send, read, isDone: () => false });
  jest.useFakeTimers();
  await expect(press(lost, lost)).rejects.toThrow();
  jest.useRealTimers();

  await auth.logout();
  await signIn(auth, 'customer');
  // Reading still fails, so 'added' can only come from this press having been sent.
  await expect(press(async () => 'added', lost)).resolves.toBe('added');
});

test('a renewal whose answer is lost does not end the session', async () => {
  const auth = await openApp();
  await signIn(auth, 'customer');
  // The request arrives and only its answer is lost, so the server may have replaced a token that
  // the phone still holds. The second `refreshProfile` has to succeed with it.
  planFault(sandbox.world, { kind: 'dropAnswer', path: '/api/auth/refresh' });
  await expect(auth.refreshProfile()).rejects.toMatchObject({ code: 'NETWORK' });
  expect(auth.getSnapshot()).toMatchObject({ user: { role: 'customer' }, sessionVerification: 'unverified' });
  await auth.refreshProfile();
  expect(auth.getSnapshot().sessionVerification).toBe('verified');
});

test('one refused renewal does not end the session', async () => {
  const auth = await openApp();
  await signIn(auth, 'customer');
  // Only one 401 is planned, and the same call still ends 'verified'. A single refusal is
  // therefore not taken as final.
  planFault(sandbox.world, { kind: 'refuse', status: 401, path: '/api/auth/refresh' });
  await auth.refreshProfile();
  expect(auth.getSnapshot()).toMatchObject({ user: { role: 'customer' }, sessionVerification: 'verified' });
});

test('returning to the app renews the token, and an order placed at the same moment arrives once', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'customer');
  sandbox.world.received.length = 0;

  comeBack();
  // A check on return runs behind the screen: the state stays 'verified', so the user can go on
  // working meanwhile.
  expect(auth.getSnapshot().sessionVerification).toBe('verified');
  await http({ method: 'PATCH', path: '/api/profile', session, body: { name: 'Layla' } });
  await until(() => auth.getSnapshot().user?.accessToken !== session.accessToken);
  // Sorted, as either request may arrive first. The list is compared as a whole, so a second PATCH
  // would fail the test.
  expect(requests().sort()).toEqual(['PATCH /api/profile', 'POST /api/auth/refresh']);
});

test('a command sent right after returning to the app succeeds although the check of the session gets no answer', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'customer');
  planFault(sandbox.world, { kind: 'drop', path: '/api/auth/refresh' });
  comeBack();
  // The token is still valid, so the command need not depend on the check, whose failure shows
  // only afterwards in the snapshot.
  const press = http({ method: 'PATCH', path: '/api/profile', session, body: { name: 'Layla' }, answer });
  await expect(press).resolves.toBeTruthy();
  await until(() => auth.getSnapshot().sessionVerification === 'unverified');
});

test('calls refused for their token have it renewed once and go out again; a refused session signs out', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'driver');
  // One refusal for each of the two calls below. They have to share a renewal, as the count of one
  // shows, and then go out again.
  planFault(sandbox.world, { kind: 'refuse', status: 401, path: '/api/driver/orders', next: 2 });
  sandbox.world.received.length = 0;
  await Promise.all([
    http({ path: '/api/driver/orders', session, answer }),
    http({ path: '/api/driver/orders', session, answer }),
  ]);
  expect(requests().filter((request) => request.endsWith('/refresh'))).toHaveLength(1);

  planFault(sandbox.world, { kind: 'refuse', status: 403, path: '/api/auth/whoami' });
  await expect(http({ path: '/api/auth/whoami', session, answer })).rejects.toThrow();
  // The call fails before the sign-out has finished, so this waits for both. `hasExpired` then
  // tells this end apart from a sign-out by the user.
  await until(() => auth.getSnapshot().user === null && !auth.getSnapshot().isLoading);
  expect(auth.getSnapshot().hasExpired).toBe(true);
  expect(await loadMobileSessionBundle()).toBeNull();
});

test('a call that is always refused does not have the token renewed for ever', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'customer');
  // Three tries, each sent at most twice, need six refusals, so nine never run out. One renewal
  // for all three shows that a 401 with a fresh token does not ask for another.
  planFault(sandbox.world, { kind: 'refuse', status: 401, path: '/api/orders', next: 9 });
  for (let tries = 0; tries < 3; tries += 1) {
    await expect(http({ path: '/api/orders', session, answer })).rejects.toMatchObject({ code: 'UNAUTHORIZED' });
  }
  expect(requests().filter((request) => request.endsWith('/refresh'))).toHaveLength(1);
});

test('who stays in the app all day is not locked out by a server that dates only the first token', async () => {
  const { fetch } = globalThis;
  // Takes the expiry out of each renewal's answer and leaves the sign-in's answer alone.
  globalThis.fetch = async (input, init) => {
    const response = await fetch(input, init);
    if (!String(input).endsWith('/refresh')) return response;
    const { accessTokenExpiresAt: _, ...tokens } = await response.json();
    return Response.json(tokens);
  };
  const auth = await openApp();
  const session = await signIn(auth, 'merchant');
  // Both clocks move together, whichever of them the code measures with. The bound originals are
  // kept, so the mocks add to real time instead of calling themselves.
  const clocks = [Date, performance].map((clock) => ({ now: clock.now.bind(clock), spy: jest.spyOn(clock, 'now') }));
  for (let minutes = 0; minutes < 60; minutes += 4) {
    for (const { now, spy } of clocks) spy.mockImplementation(() => now() + minutes * 60_000);
    await http({ path: '/api/merchant/store', session, answer });
  }
  for (const { spy } of clocks) spy.mockRestore();
  // The loop makes 15 calls, at minutes 0 to 56. If a token without a date counted as run out,
  // nearly every call would renew it; fewer than six renewals are allowed.
  expect(requests().filter((request) => request.endsWith('/refresh')).length).toBeLessThan(6);
});

test('a full phone keeps the user signed in, and stores the session once it can', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'customer');
  const places = [secureStorage, storage];
  // Writing and removing fail in both places, so the session can live on in memory only.
  const refusals = places.flatMap((place) => [
    jest.spyOn(place, 'write').mockRejectedValue(new StorageError()),
    jest.spyOn(place, 'remove').mockRejectedValue(new StorageError()),
  ]);
  // The second visit is the harder one: the first renewal could not be stored, so this one has to
  // use the token in memory and not the older one on the phone.
  for (let visits = 0; visits < 2; visits += 1) {
    await auth.refreshProfile();
    expect(auth.getSnapshot()).toMatchObject({ user: { id: session.id }, sessionVerification: 'verified' });
  }
  for (const refusal of refusals) refusal.mockRestore();
  await auth.refreshProfile();
  const stored = await secureStorage.read('nolto.sy.real_platform_session_bundle');
  // Once storage works, a renewal writes the token that is in use, so a restart would not fall
  // back to an old one.
  expect(JSON.parse(stored ?? '')).toMatchObject({ session: { accessToken: auth.getSnapshot().user?.accessToken } });
});

/** Android can neither read nor write with the first key any more. Returns a function that brings it back. */
function loseEncryptionKey(): () => void {
  const [get, set] = [jest.mocked(SecureStore.getItemAsync), jest.mocked(SecureStore.setItemAsync)];
  const [read, write] = [get.getMockImplementation(), set.getMockImplementation()];
  // A value that exists cannot be read without a `keychainService`, while a missing one still
  // gives null. With a service named, reading works as before.
  get.mockImplementation(async (key, options) => {
    const value = await read?.(key, options);
    if (value && !options?.keychainService) throw new Error('Could not decrypt the value');
    return value ?? null;
  });
  // Writing fails under the same condition, so a new session can be kept only under a named
  // service.
  set.mockImplementation(async (key, value, options) => {
    if (!options?.keychainService) throw new Error('Could not encrypt the value');
    return write?.(key, value, options);
  });
  return () => {
    get.mockImplementation(read);
    set.mockImplementation(write);
  };
}

test.each([
  ['in the middle of a session', async () => undefined],
  [
    'after a sign-out that the server has not heard of',
    async (auth: AuthState) => {
      // Leaves a recorded sign-out on the phone as well, which then cannot be read either and must
      // not block the next sign-in.
      planFault(sandbox.world, { kind: 'drop', path: '/api/auth/logout' });
      await expect(auth.logout()).rejects.toThrow();
    },
  ],
])('whoever has lost the encryption key %s signs in again for good', async (_, leave) => {
  const before = await openApp();
  await signIn(before, 'merchant');
  await leave(before);
  const bringBack = loseEncryptionKey();
  await signIn(await openApp(), 'customer');
  const still = { user: { role: 'customer' }, sessionVerification: 'verified' };
  expect((await openApp()).getSnapshot()).toMatchObject(still);
  // The merchant's old entries become readable again here. The customer's newer session has to win
  // over them at the next start.
  bringBack();
  expect((await openApp()).getSnapshot()).toMatchObject(still);
});

test('a keystore that is only busy signs nobody out', async () => {
  await signIn(await openApp(), 'driver');
  const bringBack = loseEncryptionKey();
  const auth = await openApp();
  // 'unverified' and not 'anonymous': a failed read does not prove that nobody is signed in, so
  // nothing may be deleted. The driver comes back as soon as reading works.
  expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'unverified' });
  bringBack();
  expect(await auth.refreshProfile()).toMatchObject({ role: 'driver' });
});

test('whoever signs out without a line leaves no unsent form on the phone', async () => {
  await signIn(await openApp(), 'tenant');
  const forms = '@nolto_sy_unsent_forms';
  await storage.write(forms, JSON.stringify({ owner: 'tenant', texts: { 'order by phone': 'Layla, 0933 100 201' } }));
  // Covers the restart as well as the sign-out. The new instance therefore has no confirmed user
  // when it signs out, and still has to remove the form.
  planFault(sandbox.world, { kind: 'drop', next: 9 });
  await (await openApp()).logout().catch(() => undefined);
  expect(await storage.read(forms)).toBeNull();
});

test('a call whose session the server has ended is known not to have been carried out', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'customer');
  sandbox.world.sessions = [];
  const order = () =>
    http({ method: 'POST', path: '/api/customer/checkout/confirm', session, body: { methodId: 'COD' } });
  // Turns each failure into a value, so an order that went through would fail the check for
  // `UnsentError`. That class tells the caller that nothing was carried out, so the order may be
  // placed again.
  for (const failure of await Promise.all([order(), order()].map((sent) => sent.catch((error) => error)))) {
    expect(failure).toBeInstanceOf(UnsentError);
    expect(failure).toMatchObject({ code: 'SESSION_CHANGED' });
  }
});

// The last column is the number of sessions left on the server after the app has been opened
// again.
test.each([
  ['customer', 'customer', 0],
  // Without a token to revoke, the server keeps the session until its cookie runs out.
  ['driver-applicant', 'driver', 1],
])('whoever closes the app while it signs out is not signed in again: %s', async (name, portal, left) => {
  // Never finishes, so the sign-out stands still in the middle. Waiting until it has been called
  // makes sure that the app closes at just that point.
  const cleanUp = jest.fn(() => new Promise(() => {}));
  const auth = await openApp({ deactivateMobilePushToken: cleanUp });
  await signIn(auth, name, portal);
  void auth.logout();
  await until(() => cleanUp.mock.calls.length > 0);
  // The stored session may still be there, so the new start has to respect the sign-out that was
  // begun and not restore the user.
  expect((await openApp()).getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous' });
  expect(sandbox.world.sessions).toHaveLength(left);
});

test('an applicant who signs out after a start without a network gets no more messages on this phone', async () => {
  const auth = await openApp();
  await signIn(auth, 'driver-applicant', 'driver');
  const cleanUp = jest.fn(async () => undefined);
  planFault(sandbox.world, { path: '/api', kind: 'drop', next: 50 });
  const again = await openApp({ deactivateMobilePushToken: cleanUp });
  // The start could not confirm anybody, so the snapshot has no user. The clean-up still has to
  // run once, for the session that the phone has stored.
  expect(again.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'unverified' });
  await again.logout().catch(() => undefined);
  expect(cleanUp).toHaveBeenCalledTimes(1);
});

describe('after a long pause, when the token has run out', () => {
  let auth: AuthState;
  let session: MobileSession;
  const rename = () => http({ method: 'PATCH', path: '/api/profile', session, body: { name: 'Layla' } });

  beforeEach(async () => {
    auth = await openApp({
      // The clean-up makes a call with the leaving session, so it works only if a sign-out first
      // gets a valid token.
      deactivateMobilePushToken: (leaving: MobileSession) =>
        http({ path: '/api/auth/whoami', session: leaving, answer }),
    });
    session = await signIn(auth, 'customer');
    const now = Date.now;
    // Sets the time 20 minutes ahead, past the end of the token from the sign-in above. The
    // original function is taken before the spy replaces it, or the mock would call itself.
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 20 * 60_000);
    sandbox.world.received.length = 0;
  });
  afterEach(() => void jest.mocked(Date.now).mockRestore());

  test('the first press and every read get their answer, and each goes out once', async () => {
    const read = () => http({ path: '/api/auth/whoami', session, answer });
    await Promise.all([read(), rename(), read()]);
    // No request was refused, so none went out with the old token: the calls waited for the
    // renewal, which comes first in the list.
    expect(sandbox.world.received.every(({ status }) => status === 200)).toBe(true);
    expect(requests()[0]).toBe('POST /api/auth/refresh');
    expect(requests().slice(1).sort()).toEqual(['GET /api/auth/whoami', 'GET /api/auth/whoami', 'PATCH /api/profile']);
  });

  test('a store that has switched to another operator hears what became of its next press', async () => {
    // Back to real time for the merchant's sign-in, so that the second jump below makes this token
    // run out too.
    jest.mocked(Date.now).mockRestore();
    session = await signIn(auth, 'merchant');
    const link = { id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' } as const;
    sandbox.world.relationships.push(link);
    const path = '/api/merchant/tenant-relationships/workspace';
    await http({ method: 'POST', path, session, body: { tenantId: 'tenant-homs' } });
    const now = Date.now;
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 20 * 60_000);
    const send = () => http({ path: '/api/merchant/store', session, answer });
    // `session` is still the one from the sign-in, older than both the switch and the pause. The
    // press has to resolve all the same.
    const press = runCommand({ record: 'store', intent: '', before: {}, send, read: send, isDone: () => true });
    await expect(press).resolves.toBeTruthy();
  });

  test('a renewal without an answer fails the press, which never went out, and nothing else', async () => {
    planFault(sandbox.world, { kind: 'drop', path: '/api/auth/refresh' });
    const failure = await rename().catch((error) => error);
    expect(failure).toMatchObject({ code: 'NETWORK', message: safeStatusMessage(0, 'ar') });
    // The lost answer belongs to the renewal, not to the press. The caller can therefore say that
    // nothing was sent, and the second press adds the only PATCH.
    expect(isAnswerMissing(failure)).toBe(false);
    expect(auth.getSnapshot()).toMatchObject({ user: { id: session.id }, sessionVerification: 'verified' });
    await rename();
    expect(requests().filter((request) => request.startsWith('PATCH'))).toHaveLength(1);
  });

  test('a sign-out still ends the messages to this phone', async () => {
    await auth.logout();
    // The order is the point: a new token first, then the clean-up that needs it, and the sign-out
    // last, as it ends the session that both use.
    expect(sandbox.world.received.map(({ path, status }) => `${path} ${status}`)).toEqual([
      '/api/auth/refresh 200',
      '/api/auth/whoami 200',
      '/api/auth/logout 200',
    ]);
    expect(sandbox.world.sessions).toEqual([]);
  });

  test('a sign-out that waits for a new token is already recorded, as the app may be closed meanwhile', async () => {
    let letGo = () => {};
    // This promise hides the helper `until` within the test, which is why the next wait is written
    // as a loop. `letGo` is set at once, as a promise runs its function immediately.
    const until = new Promise<void>((resolve) => (letGo = resolve));
    planFault(sandbox.world, { kind: 'slow', path: '/api/auth/refresh', until });
    const leaving = auth.logout();
    // The list is empty once the renewal has taken the fault, so the sign-out is now held up at
    // the server.
    while (sandbox.world.faults.length > 0) await new Promise((resolve) => setTimeout(resolve, 1));
    // The record exists before the renewal is answered, so closing the app at this point would not
    // lose the sign-out.
    expect(await loadPendingMobileSessionRevocation()).toMatchObject({ sessionId: session.sessionId });
    letGo();
    await leaving;
    expect(await loadPendingMobileSessionRevocation()).toBeNull();
    expect(sandbox.world.sessions).toEqual([]);
  });

  test('a driver who signs out takes no more offers; one who signs in again goes on with the shift', async () => {
    jest.mocked(Date.now).mockRestore();
    const path = '/api/driver/presence/offline';
    auth = await openApp({
      endDriverShift: (leaving: MobileSession) => http({ method: 'POST', path, session: leaving }),
    });
    await signIn(auth, 'driver');
    const now = Date.now;
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 20 * 60_000);
    const yousef = sandbox.world.drivers.find(({ id }) => id === 'driver-yousef');
    if (yousef) yousef.isOnline = true;
    // The same driver signs in over a running session. The shift must survive this, so only the
    // real sign-out further down may send the call that ends it.
    await signIn(auth, 'driver');
    expect(yousef?.isOnline).toBe(true);
    await auth.logout();
    expect(yousef?.isOnline).toBe(false);
  });

  // Each row has a title, what happens before the phone registers for messages, and what happens
  // while the renewal is under way.
  test.each([
    ['the check on the return finds', comeBack, () => undefined],
    ['the phone finds when it registers for messages', () => undefined, () => undefined],
    ['a sign-out during that check finds', comeBack, () => auth.logout().catch(() => undefined)],
  ])('a session that has ended overnight, as %s, keeps nobody from signing in', async (_, before, after) => {
    jest.mocked(Date.now).mockRestore();
    // Registration and clean-up share one queue. The registration holds it while its call waits
    // for the renewal; if the end of the session in turn waited for the clean-up, neither could go
    // on and nobody could sign in.
    const inTokenQueue = oneAtATime();
    auth = await openApp({ deactivateMobilePushToken: () => inTokenQueue(async () => undefined) });
    session = await signIn(auth, 'merchant');
    const now = Date.now;
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 20 * 60_000);
    sandbox.world.sessions = [];
    planFault(sandbox.world, { kind: 'slow', delayMs: 30, path: '/api/auth/refresh' });

    before();
    const registration = inTokenQueue(() => http({ path: '/api/merchant/store', session, answer })).catch(() => 'none');
    // Ten of the 30 milliseconds have passed, so `after` falls into the middle of the renewal.
    await new Promise((resolve) => setTimeout(resolve, 10));
    after();
    await until(() => auth.getSnapshot().user === null);
    await signIn(auth, 'customer');
    expect(auth.getSnapshot()).toMatchObject({ user: { role: 'customer' }, sessionVerification: 'verified' });
    expect(await registration).toBe('none');
  });

  test('a session that has ended meanwhile signs out, and the press is not carried out', async () => {
    sandbox.world.sessions = [];
    // The server refuses the renewal, so the press is given up before it is sent. The list of
    // requests confirms that no PATCH arrived.
    await expect(rename()).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
    expect(auth.getSnapshot()).toMatchObject({ user: null, sessionVerification: 'anonymous', hasExpired: true });
    expect(requests()).not.toContain('PATCH /api/profile');
  });
});

test('a background task and the open app renew one session side by side', async () => {
  const auth = await openApp();
  const session = await signIn(auth, 'driver');
  const early = await loadMobileSessionBundle();
  if (!early) throw new Error('Nobody is signed in.');
  const [one, other] = await Promise.all([sessionCalls.getSession(), sessionCalls.getSession()]);
  // The same object for both callers shows that they share one renewal. Two separate ones would
  // compete for the same refresh token.
  expect(one).toBe(other);
  // The session from before that renewal, which a screen still uses afterwards.
  await refreshNativeSession(early.session, early.credentials);

  // The refused call carries the token from the sign-in, which has been renewed since. An outdated
  // token must lead to another try, not to a sign-out.
  planFault(sandbox.world, { kind: 'refuse', status: 401, path: '/api/driver/orders' });
  await http({ path: '/api/driver/orders', session, answer });
  expect(auth.getSnapshot().sessionVerification).toBe('verified');
});

test('a sign-out also ends the session that a background task is renewing', async () => {
  const auth = await openApp();
  await signIn(auth, 'driver');
  planFault(sandbox.world, { kind: 'slow', delayMs: 20, path: '/api/auth/logout' });
  // Begun before the sign-out and not awaited, so both run at once. A renewal that finishes late
  // must neither store its session nor leave it open on the server.
  const renewal = sessionCalls.getSession().catch(() => undefined);
  await auth.logout();
  await renewal;
  expect(sandbox.world.sessions).toEqual([]);
  expect(await loadMobileSessionBundle()).toBeNull();
});

test('an applicant is recognised by the cookie, and stays signed in after the approval', async () => {
  await signIn(await openApp(), 'driver-applicant', 'driver');
  const auth = await openApp();
  expect(auth.getSnapshot()).toMatchObject({
    user: { applicationOnly: true, accountStatus: 'PENDING', kxSession: expect.any(String) },
    sessionVerification: 'verified',
  });

  const account = sandbox.world.accounts.find(({ id }) => id === 'driver-applicant');
  // The approval happens on the server alone. The phone still holds an applicant's session and has
  // to learn of the change by renewing it.
  Object.assign(account ?? {}, { isApplicant: false, isActive: true, approvalStatus: 'APPROVED' });
  await auth.refreshProfile();
  comeBack();
  // Counts from the beginning of the test, as the requests received are not cleared here.
  await until(() => requests().filter((request) => request.endsWith('/refresh')).length === 3);
  await auth.refreshProfile().catch(() => undefined);
  const letIn = { user: { accountStatus: 'ACTIVE' }, sessionVerification: 'verified' };
  expect(auth.getSnapshot()).toMatchObject(letIn);
  // A restart reads what was stored, so the approved state must have reached the phone's storage
  // too.
  expect((await openApp()).getSnapshot()).toMatchObject(letIn);
});

test('rights and approval cannot be edited', async () => {
  const auth = await openApp();
  // The cast hides the field from the compiler, so the refusal has to come at run time. Nobody is
  // signed in here, and the error is still FORBIDDEN.
  const changes = { approvalStatus: 'APPROVED' } as object;
  await expect(auth.updateProfile(changes)).rejects.toMatchObject({ code: 'FORBIDDEN', status: 403 });
});
