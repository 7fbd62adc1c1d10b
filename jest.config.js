/** React Native's packages come as sources and must be compiled; everything else in node_modules is left alone. */
const compiled = [
  '(jest-)?react-native',
  '@react-native',
  '@react-navigation',
  '@shopify',
  'expo',
  '@expo',
  'lucide-react-native',
  'standard-navigation',
];

// Days are the device's, wherever the tests run. In Panama they would never differ from the building's.
process.env.TZ = 'UTC';

module.exports = {
  preset: 'jest-expo/android',
  setupFilesAfterEnv: ['./tests/jest.setup.ts'],
  testPathIgnorePatterns: ['/node_modules/', '/tests/browser/'],
  transformIgnorePatterns: [`/node_modules/(?!(${compiled.join('|')}))`],
  moduleNameMapper: {
    '^axios$': '<rootDir>/tests/axios.js',
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
  },
  restoreMocks: true,
  testTimeout: 60_000, // on a busy machine, a screen that is compiled for the first time takes its while
  // Looked up in Jest's sandbox each time, it makes a picture of a QR code take a second.
  sandboxInjectedGlobals: ['Math'],
};
