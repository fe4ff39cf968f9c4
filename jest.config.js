const ours = '(jest-)?react-native[^/]*|@react-native[^/]*|@react-navigation|lucide-react-native|@noble';

const rulesOf = (platform, testMatch) => ({
  displayName: platform,
  preset: '@react-native/jest-preset',
  haste: { defaultPlatform: platform, platforms: ['android', 'ios', 'native'] },
  testMatch,
  testEnvironment: '<rootDir>/playground/testing/environment.js',
  setupFilesAfterEnv: ['<rootDir>/playground/testing/setup.ts'],
  moduleNameMapper: {
    '^(\\..*/nativeModules)$': '$1.web', // the stand-in host
    '/async-storage$': '@react-native-async-storage/async-storage/jest',
    // Their sources, as in the app: what they were compiled to no longer describes their native views.
    '^react-native-(camera-kit|webview)$': 'react-native-$1/src',
  },
  transform: { '^.+\\.m?[jt]sx?$': 'babel-jest' },
  transformIgnorePatterns: [`node_modules/(?!(${ours})/)`],
});

// Screens (.test.tsx) run under both platforms' rules, plain logic (.test.ts) once.
module.exports = {
  maxWorkers: 4,
  projects: [
    rulesOf('ios', ['<rootDir>/{src,playground}/**/*.test.{ts,tsx}']),
    rulesOf('android', ['<rootDir>/{src,playground}/**/*.test.tsx']),
  ],
};
