const preset = 'module:@react-native/babel-preset';
const options = { disableDeepImportWarnings: true }; // libraries import deep, and nobody here can change them

module.exports = {
  presets: [[preset, options]],
  overrides: [
    {
      // Libraries bring much that no screen needs: each of their modules waits until something of it is used.
      test: /node_modules/,
      presets: [[preset, { ...options, lazyImportExportTransform: () => true }]],
    },
  ],
  env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } }, // jest can't import() by itself
};
