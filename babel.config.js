const preset = 'module:@react-native/babel-preset';
const options = { disableDeepImportWarnings: true }; // the warnings come from deep imports in libraries, which we can't change

module.exports = {
  presets: [[preset, options]],
  overrides: [
    {
      // Libraries contain much code that no screen needs, so their modules are evaluated only on first use.
      test: /node_modules/,
      presets: [[preset, { ...options, lazyImportExportTransform: () => true }]],
    },
  ],
  env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } }, // jest has no native support for import()
};
