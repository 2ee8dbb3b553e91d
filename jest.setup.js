/* global jest, testsBeginAt */

// The clock goes on from the moment at which all tests begin.
const RealDate = Date;
const ahead = testsBeginAt - RealDate.now();
globalThis.Date = class extends RealDate {
  constructor(...given) {
    super(...(given.length > 0 ? given : [Date.now()]));
  }

  static now() {
    return RealDate.now() + ahead;
  }
};

// React asks for the time at every step. As a mock, the clock would write down each question, and a part of the tests'
// time would go into that.
performance.now = Date.now;

// Parts of the app that only exist inside a phone. Each stands in with the behaviour that the app relies on.

jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
// The bundler's list of the route files; tests that need routes name them.
jest.mock('expo-router/_ctx', () => {
  const { requireContext } = require('expo-router/build/testing-library/context-stubs');
  const keys = () => requireContext(require('node:path').join(__dirname, 'src/routes')).keys();
  return { ctx: Object.assign(() => undefined, { keys }) };
});
jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.mock('expo-secure-store', () => {
  const values = new Map();
  const under = (key, { keychainService = 'key_v1' } = {}) => `${keychainService}-${key}`;
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
    getItemAsync: jest.fn(async (key, options) => values.get(under(key, options)) ?? null),
    setItemAsync: jest.fn(async (key, value, options) => void values.set(under(key, options), value)),
    deleteItemAsync: jest.fn(async (key, options) => void values.delete(under(key, options))),
  };
});

jest.mock('expo-crypto', () => ({ randomUUID: () => require('node:crypto').randomUUID() }));
jest.mock('expo-network', () => ({ addNetworkStateListener: () => ({ remove: () => undefined }) }));
// Texts are found by what people read, without the marks that only a phone's layout needs.
jest.mock('@/platform/paragraphDirection', () => ({
  inParagraphDirection: (text) => text,
  paragraphMark: () => '',
}));

// A test's thread is idle whenever it waits.
globalThis.requestIdleCallback = queueMicrotask;
