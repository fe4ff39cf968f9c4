module.exports = {
  // Libraries import deep, and nobody here can change them.
  presets: [['module:@react-native/babel-preset', { disableDeepImportWarnings: true }]],
  env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } }, // jest can't import() by itself
};
