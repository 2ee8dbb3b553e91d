const preset = require('jest-expo/jest-preset');

module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/sandbox'],
  resolver: 'react-native-reanimated/jest/resolver',
  setupFiles: ['@shopify/flash-list/jestSetup.js', '<rootDir>/jest.setup.js'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  cacheDirectory: '<rootDir>/.cache/jest',
  // The sandbox's server and the long lists come as modern modules only.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', '(?!(hono|@shopify/flash-list|'),
  ),
  clearMocks: true,
  // Only what never ends fails by it, however busy the machine is.
  testTimeout: 60_000,
};
