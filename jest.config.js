/** React Native's packages come as sources and must be compiled; everything else in node_modules is left alone. */
const compiled = [
  '(jest-)?react-native',
  '@react-native',
  '@react-navigation',
  'expo',
  '@expo',
  'lucide-react-native',
  'standard-navigation',
];

module.exports = {
  preset: 'jest-expo/android',
  setupFilesAfterEnv: ['./tests/jest.setup.ts'],
  testPathIgnorePatterns: ['/node_modules/', '/tests/browser/'],
  transformIgnorePatterns: [`/node_modules/(?!(${compiled.join('|')}))`],
  moduleNameMapper: {
    // Under Jest, axios picks its browser build, whose requests never end.
    '^axios$': 'axios/dist/node/axios.cjs',
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
  },
  testTimeout: 20_000,
  // Looked up in Jest's sandbox each time, it makes a picture of a QR code take a second.
  sandboxInjectedGlobals: ['Math'],
};
