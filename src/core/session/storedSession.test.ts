/*
 * Runs the real session storage functions and checks both what they return and what is left under
 * the storage keys. Most tests save a session, sign out or save another, and then load again.
 * Stored values and the signed-out mark outlast a single test, so the setup before each one has to
 * undo them. Some tests write or break the storage directly, to reach states that the functions
 * would refuse to create.
 */
import * as SecureStore from 'expo-secure-store';
import { secureStorage } from '@/platform/secureStorage';
import { storage } from '@/platform/storage';
import { type MobileSession, type MobileSessionCredentials, mapWhoAmI } from './record';
import {
  clearPendingMobileSessionRevocation,
  clearStoredMobileSession,
  loadMobileSessionBundle,
  loadPendingMobileSessionRevocation,
  loadStoredMobileSession,
  persistMobileSessionBundle,
  persistStoredMobileSession,
  preserveMobileSessionForPendingRevocation,
  renewMobileSessionBundle,
} from './storedSession';

/**
 * Repeats keys that storedSession.ts does not export. If a key changed only there, the checks that
 * it is empty would still pass but prove nothing.
 */
const BUNDLE = 'nolto.sy.real_platform_session_bundle';
const SINGLE = 'nolto.sy.real_platform_session';
const LEGACY = '@nolto_sy_real_platform_session';

const session: MobileSession = mapWhoAmI({
  user: { id: 'u1', role: 'CUSTOMER', isActive: true, approvalStatus: 'APPROVED' },
  accessToken: 'token',
  accessTokenExpiresAt: '2030-01-01T00:00:00Z',
  sessionId: 's1',
});
/**
 * The sessionId must equal that of the session above, or saving the two together throws.
 */
const credentials: MobileSessionCredentials = {
  sessionId: 's1',
  refreshToken: 'refresh',
  refreshTokenExpiresAt: '2030-01-01T00:00:00Z',
  deviceId: 'phone',
};
const owed = { sessionId: 's1', refreshToken: 'refresh' };

// The order matters. While a bundle is kept for revocation, clearing the session leaves it in
// place, so the revocation goes first. Clearing then sets the signed-out mark, which would make
// every load return null, so the mark is removed last.
beforeEach(async () => {
  await clearPendingMobileSessionRevocation('s1');
  await clearStoredMobileSession();
  await storage.remove('@nolto_sy_mobile_session_cleared');
});

test('a session is restored with its credentials until the user signs out', async () => {
  await persistMobileSessionBundle(session, credentials);
  expect(await loadMobileSessionBundle()).toEqual({ session, credentials });
  // Same sessionId and a token, so the new name is written into the bundle beside the unchanged
  // credentials.
  await persistStoredMobileSession({ ...session, name: 'Layla' });
  expect(await loadMobileSessionBundle()).toEqual({ session: { ...session, name: 'Layla' }, credentials });

  await clearStoredMobileSession();
  expect(await loadStoredMobileSession()).toBeNull();
  // The signed-out mark alone would make the load return null. Only the raw key shows that the
  // refresh token is gone too.
  expect(await secureStorage.read(BUNDLE)).toBeNull();
});

test('a session of another sign-in does not inherit the credentials', async () => {
  await persistMobileSessionBundle(session, credentials);
  await persistStoredMobileSession({ ...session, sessionId: 's2' });
  expect(await loadMobileSessionBundle()).toBeNull();
  expect(await loadStoredMobileSession()).toMatchObject({ sessionId: 's2' });
});

test('a session without a token is kept with its cookie, but without the credentials', async () => {
  await persistMobileSessionBundle(session, credentials);
  await persistStoredMobileSession({ ...session, accessToken: undefined, kxSession: 'cookie' });
  expect(await loadMobileSessionBundle()).toBeNull();
  expect(await loadStoredMobileSession()).toMatchObject({ id: 'u1', kxSession: 'cookie' });
});

// Each case breaks one condition of a valid bundle and leaves the rest intact.
test.each([
  ['without a token', { session: { ...session, accessToken: undefined }, credentials }],
  ['of two sign-ins', { session, credentials: { ...credentials, sessionId: 's2' } }],
  ['that expires at no time', { session, credentials: { ...credentials, refreshTokenExpiresAt: 'soon' } }],
  ['of an unknown role', { session: { ...session, role: 'admin' }, credentials }],
])('a stored bundle %s is thrown away', async (_, bundle) => {
  // Written directly, because persistMobileSessionBundle throws for the first two cases.
  await secureStorage.write(BUNDLE, JSON.stringify(bundle));
  expect(await loadStoredMobileSession()).toBeNull();
  expect(await secureStorage.read(BUNDLE)).toBeNull();
});

test.each([
  ['moves', session, session],
  ['drops', { ...session, role: 'admin' }, null],
])('%s a session that an earlier version left in plain storage', async (_, stored, expected) => {
  await storage.write(LEGACY, JSON.stringify(stored));
  expect(await loadStoredMobileSession()).toEqual(expected);
  expect(await storage.read(LEGACY)).toBeNull();
  // For the dropped session nothing is stored, so the fallback text parses to null, as expected.
  expect(JSON.parse((await secureStorage.read(SINGLE)) ?? 'null')).toEqual(expected);
});

test('credentials that are kept to be revoked restore no session, and are removed after that', async () => {
  await persistMobileSessionBundle(session, credentials);
  await preserveMobileSessionForPendingRevocation();
  // Leaves the bundle in place because it is marked as kept. The next load returns null only
  // because of the signed-out mark.
  await clearStoredMobileSession();
  expect(await loadMobileSessionBundle()).toBeNull();
  expect(await loadPendingMobileSessionRevocation()).toEqual(owed);

  // The kept bundle belongs to s1, so another id must not discard its token.
  await clearPendingMobileSessionRevocation('another');
  expect(await loadPendingMobileSessionRevocation()).toEqual(owed);
  await clearPendingMobileSessionRevocation('s1');
  expect(await loadPendingMobileSessionRevocation()).toBeNull();
});

test('a sign-out counts although the secure storage is broken', async () => {
  await persistMobileSessionBundle(session, credentials);
  // Fails one removal only, that of the single session, which starts before that of the bundle.
  // The error surfaces after all steps have finished.
  jest.spyOn(secureStorage, 'remove').mockRejectedValueOnce(new Error('keystore'));
  await expect(clearStoredMobileSession()).rejects.toThrow('keystore');
  expect(await loadStoredMobileSession()).toBeNull();
});

test('a session from while the keystore was busy does not come back when Android has lost the next one', async () => {
  // Only the first write is refused, so s1 meets the busy keystore and s2 is written normally.
  jest.mocked(SecureStore.setItemAsync).mockRejectedValueOnce(new Error('The keystore is busy.'));
  await persistMobileSessionBundle(session, credentials);
  await persistMobileSessionBundle({ ...session, sessionId: 's2' }, { ...credentials, sessionId: 's2' });
  // Android removes what it can no longer decrypt.
  await SecureStore.deleteItemAsync(BUNDLE);
  expect(await loadStoredMobileSession()).toBeNull();
});

test('renewed tokens do not restore a session that has been signed out', async () => {
  await persistMobileSessionBundle(session, credentials);
  // Not awaited, so that the renewal queues behind a sign-out still in progress. At its turn it
  // finds the signed-out mark, gets no bundle to compare with s1, and resolves to false without
  // writing.
  const signOut = clearStoredMobileSession();
  const renewal = renewMobileSessionBundle('s1', { ...session, accessToken: 'new' }, credentials);
  await signOut;
  expect(await renewal).toBe(false);
  expect(await loadStoredMobileSession()).toBeNull();
});
