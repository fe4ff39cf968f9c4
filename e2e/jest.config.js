module.exports = {
  rootDir: '..',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  globalSetup: '<rootDir>/e2e/server.mjs',
  globalTeardown: '<rootDir>/e2e/stop.mjs',
  testTimeout: 180000, // generous, so that tests don't fail just because the machine is busy
  maxWorkers: 3,
};
