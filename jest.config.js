const ours = '(jest-)?react-native[^/]*|@react-native[^/]*|@react-navigation|lucide-react-native|@noble';

const rulesOf = (platform, testMatch) => ({
  displayName: platform,
  preset: '@react-native/jest-preset',
  haste: { defaultPlatform: platform, platforms: ['android', 'ios', 'native'] },
  testMatch,
  setupFilesAfterEnv: ['<rootDir>/playground/testing/setup.ts'],
  moduleNameMapper: {
    '/async-storage$': '@react-native-async-storage/async-storage/jest',
    '^(\\..*/device/\\w+)$': '$1.web', // files in device/ are twins; './x' between them isn't mapped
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
