module.exports = api => {
  const testing = api.env('test');
  const options = {
    disableDeepImportWarnings: true, // libraries import deep, and nobody here can change them
    // A phone evaluates a module when something of it is first used. Tests import what also sets them up, so at once.
    lazyImportExportTransform: testing ? undefined : () => true,
  };
  return {
    presets: [['module:@react-native/babel-preset', options]],
    plugins: testing ? ['@babel/plugin-transform-dynamic-import'] : [], // jest can't import() by itself
  };
};
