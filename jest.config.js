const ours = '(jest-)?react-native[^/]*|@react-native[^/]*|@react-navigation|lucide-react-native|@noble';

const rulesOf = (platform, testMatch) => ({
  displayName: platform,
  preset: '@react-native/jest-preset',
  haste: { defaultPlatform: platform, platforms: ['android', 'ios', 'native'] },
  testMatch,
  testEnvironment: '<rootDir>/playground/testing/environment.js',
  setupFilesAfterEnv: ['<rootDir>/playground/testing/setup.ts'],
  moduleNameMapper: {
    '^(\\..*/nativeModules)$': '$1.web', // replaces the native modules with the stand-in host
    '/async-storage$': '@react-native-async-storage/async-storage/jest',
    // Load these two libraries from their source files, as the app does, because their compiled files lack the
    // definitions of the native views.
    '^react-native-(camera-kit|webview)$': 'react-native-$1/src',
  },
  transform: { '^.+\\.m?[jt]sx?$': 'babel-jest' },
  transformIgnorePatterns: [`node_modules/(?!(${ours})/)`],
});

// Screen tests (.test.tsx) run as both iOS and Android; logic tests (.test.ts) run once.
module.exports = {
  maxWorkers: 4,
  projects: [
    rulesOf('ios', ['<rootDir>/{src,playground}/**/*.test.{ts,tsx}']),
    rulesOf('android', ['<rootDir>/{src,playground}/**/*.test.tsx']),
  ],
};
