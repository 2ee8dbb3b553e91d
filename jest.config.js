// Tests read no settings of a release, neither from the environment nor from an `.env` file.
process.env.EXPO_NO_DOTENV = '1';
for (const name of Object.keys(process.env).filter((name) => name.startsWith('EXPO_PUBLIC_'))) delete process.env[name];

const preset = require('jest-expo/jest-preset');

// Tests run on one day in the market's time zone, whatever the day and the place.
process.env.TZ = 'Asia/Damascus';
const now = Date.parse('2026-12-24T12:00:00+03:00');

module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/sandbox', '<rootDir>/scripts'],
  testMatch: ['**/*.test.ts?(x)'],
  resolver: 'react-native-reanimated/jest/resolver',
  setupFiles: ['@shopify/flash-list/jestSetup.js', '<rootDir>/jest.setup.js'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  cacheDirectory: '<rootDir>/.cache/jest',
  // The sandbox's server and the long lists come as modern modules only.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', '(?!(hono|@shopify/flash-list|'),
  ),
  clearMocks: true,
  globals: { testsBeginAt: now },
  fakeTimers: { now },
  // Only what never ends fails by it, however busy the machine is.
  testTimeout: 60_000,
};
