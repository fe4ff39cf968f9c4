const preset = 'module:@react-native/babel-preset';
// Some libraries import React Native's internal files. We can't change those libraries, so turn off the warnings.
const options = { disableDeepImportWarnings: true };

module.exports = {
  presets: [[preset, options]],
  overrides: [
    {
      // Libraries contain much code that no screen needs. Make their imports lazy, so that each imported module is
      // evaluated only on first use.
      test: /node_modules/,
      presets: [[preset, { ...options, lazyImportExportTransform: () => true }]],
    },
  ],
  env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } }, // jest has no native support for import()
};
