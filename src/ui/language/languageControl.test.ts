/*
 * Drives the language control through simulated starts of the app on a faked clock. `startApp`
 * replaces the control but keeps the storage and `mockPhone`, as these outlive a restart, and
 * `state` holds what the control published last. The tests look at that state, the two stored keys
 * and the number of restarts.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import type { Language } from '@/core/market';
import {
  createLanguageControl,
  initialLanguageState,
  type LanguageControl,
  type LanguageState,
} from './languageControl';

// Stand-in for the phone: a requested direction applies from the next start on, and a restart may work, fail or not
// happen.
const mockPhone = { rightToLeft: false, requested: false, restarts: 0, restart: async () => undefined as undefined };

jest.mock('@/platform/layoutDirection', () => ({
  layoutDirection: {
    isRightToLeft: () => mockPhone.rightToLeft,
    request: (rightToLeft: boolean) => {
      mockPhone.requested = rightToLeft;
    },
  },
}));
/**
 * While this is undefined, the wait for renewals ends at once. A pending promise holds the restart
 * back.
 */
let mockRenewal: Promise<void> | undefined;
jest.mock('@/core/session/sessionCalls', () => ({ sessionRenewalsOver: async () => mockRenewal }));
jest.mock('@/platform/restartApp', () => ({
  restartApp: () => {
    mockPhone.restarts += 1;
    return mockPhone.restart();
  },
}));

let state: LanguageState;
let control: LanguageControl;

/**
 * Even 0 milliseconds let pending promises run, so an attempt gets through its storage calls.
 */
const settle = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);
const stored = async () => ({
  language: await AsyncStorage.getItem('@nolto_sy_language'),
  restartedFor: await AsyncStorage.getItem('@nolto_sy_direction_restart'),
});

/**
 * Stops the old control, as the end of the app would, and starts a new one. With `directionTakes`
 * false, the phone keeps its old direction despite the request.
 */
async function startApp({ directionTakes = true } = {}) {
  control?.stop();
  if (directionTakes) mockPhone.rightToLeft = mockPhone.requested;
  state = initialLanguageState;
  control = createLanguageControl((next) => {
    state = next;
  });
  control.start();
  await settle();
}

beforeEach(async () => {
  jest.useFakeTimers();
  await AsyncStorage.clear();
  Object.assign(mockPhone, { rightToLeft: false, requested: false, restarts: 0, restart: async () => undefined });
});

afterEach(() => {
  // Clears a pending restart timer while the faked clock is still in place.
  control.stop();
  mockRenewal = undefined;
  jest.useRealTimers();
});

// Anything but `en` is read as Arabic, so `fr` is overwritten with `ar`. The second start finds
// the direction matching and removes the restart marker.
test.each([null, 'fr'])('the first start with %p stored restarts once and comes back in Arabic', async (language) => {
  if (language) await AsyncStorage.setItem('@nolto_sy_language', language);

  await startApp();
  expect(mockPhone.restarts).toBe(1);
  expect(state).toEqual({ ...initialLanguageState, isChangingLanguage: true });
  expect(await stored()).toEqual({ language: 'ar', restartedFor: 'ar' });

  await startApp();
  expect(mockPhone.restarts).toBe(1);
  expect(state).toEqual({ language: 'ar', isHydrated: true, isChangingLanguage: false, failedLanguage: undefined });
  expect(await stored()).toEqual({ language: 'ar', restartedFor: null });
});

describe('once Arabic is applied', () => {
  beforeEach(async () => {
    // The phone is right to left from the first start on, so that start neither restarts nor
    // stores a language. The tests below count restarts from 0.
    mockPhone.requested = true;
    await startApp();
  });

  test('a picked language is stored and holds after the restart', async () => {
    control.setLanguage('en');
    await settle();
    expect(state.language).toBe('ar');
    expect(await stored()).toEqual({ language: 'en', restartedFor: 'en' });

    await startApp();
    expect(mockPhone.restarts).toBe(1);
    expect(state).toMatchObject({ language: 'en', isHydrated: true, failedLanguage: undefined });
  });

  test('the restart waits until a token that is being renewed is stored', async () => {
    let finish = () => {};
    mockRenewal = new Promise((resolve) => {
      finish = resolve;
    });
    control.setLanguage('en');
    // Longer than the limit of five seconds, which begins only with the restart itself, so a slow
    // renewal is not a failure.
    await settle(6000);
    expect(mockPhone.restarts).toBe(0);
    expect(state.failedLanguage).toBeUndefined();

    finish();
    await settle();
    expect(mockPhone.restarts).toBe(1);
  });

  // `ar` is already in force, and the other two are not offered.
  test.each(['ar', 'fr', ''])('a request for %p changes nothing', async (language) => {
    control.setLanguage(language as Language);
    await settle();
    expect(mockPhone.restarts).toBe(0);
    expect(await stored()).toEqual({ language: null, restartedFor: null });
  });

  test('a restart that never happens fails after five seconds and can be tried again', async () => {
    control.setLanguage('en');
    await settle(4999);
    expect(state).toMatchObject({ isChangingLanguage: true, failedLanguage: undefined });

    await settle(1);
    expect(state).toEqual({ language: 'ar', isHydrated: true, isChangingLanguage: false, failedLanguage: 'en' });

    // The first call makes the control busy, so the second is ignored: one restart for the choice
    // and one for the retry make 2. A retry restarts even though the marker already says `en`.
    control.retry();
    control.retry();
    await settle();
    expect(mockPhone.restarts).toBe(2);
  });

  test('a restart that the phone refuses fails at once', async () => {
    mockPhone.restart = () => Promise.reject(new Error('refused'));
    control.setLanguage('en');
    await settle();
    expect(state).toMatchObject({ language: 'ar', isChangingLanguage: false, failedLanguage: 'en' });
  });

  test('a storage that refuses the choice fails before any restart', async () => {
    // The first write of an attempt stores the chosen language, so this failure comes before the
    // direction is requested.
    jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'));
    control.setLanguage('en');
    await settle();
    expect(state.failedLanguage).toBe('en');
    expect(mockPhone.restarts).toBe(0);
  });
});

test('a direction that does not follow is not restarted for again, except by the person', async () => {
  await startApp();
  // The marker says `ar` from the first start and the direction still differs, which ends in an
  // error instead of a second restart.
  await startApp({ directionTakes: false });
  expect(mockPhone.restarts).toBe(1);
  expect(state).toEqual({ language: 'ar', isHydrated: true, isChangingLanguage: false, failedLanguage: 'ar' });

  control.retry();
  await settle();
  expect(mockPhone.restarts).toBe(2);

  await startApp();
  expect(state.failedLanguage).toBeUndefined();
});

test('a phone whose storage is full starts in its language', async () => {
  await startApp();
  // Hits the removal of the restart marker, whose failure is ignored because the direction already
  // matches.
  jest.mocked(AsyncStorage.removeItem).mockRejectedValueOnce(new Error('full'));
  await startApp();
  expect(state).toEqual({ language: 'ar', isHydrated: true, isChangingLanguage: false, failedLanguage: undefined });
});

test('a choice made while the start is still running is dropped', async () => {
  await startApp();
  // The start is still waiting for its restart, so the control is busy and ignores the call.
  control.setLanguage('en');
  await settle();
  expect(await stored()).toEqual({ language: 'ar', restartedFor: 'ar' });
});

test('an attempt overtaken by the end of the app neither restarts nor changes anything', async () => {
  control = createLanguageControl((next) => {
    state = next;
  });
  control.start();
  control.stop();
  // `start` publishes once before its first wait, and `stop` makes that attempt outdated.
  // Comparing the same object later shows that nothing more was published.
  const before = state;
  await settle(6000);
  expect(mockPhone.restarts).toBe(0);
  expect(state).toBe(before);
});
