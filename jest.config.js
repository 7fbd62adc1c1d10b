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

// The device's days must differ from the building's: with Panama's time zone, a test would not notice a mix-up.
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
  testTimeout: 180_000, // on a busy machine, compiling a screen for the first time takes long
  // Without this, `Math` is looked up in Jest's sandbox each time, and a picture of a QR code takes a second.
  sandboxInjectedGlobals: ['Math'],
};
