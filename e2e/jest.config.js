module.exports = {
  rootDir: '..',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  globalSetup: '<rootDir>/e2e/server.mjs',
  globalTeardown: '<rootDir>/e2e/stop.mjs',
  testTimeout: 180000, // a busy machine is slow, not wrong
  maxWorkers: 3,
};
