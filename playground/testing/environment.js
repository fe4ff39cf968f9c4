// Node takes half a second to take a finished worker's memory apart, which jest reports as a test that hangs.
if (process.argv[1]?.includes('jest-worker')) process.once('exit', () => process.exit());

module.exports = require('@react-native/jest-preset/jest/react-native-env');
