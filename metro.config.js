const { readFileSync } = require('node:fs');
const { getDefaultConfig, mergeConfig } = require('@react-native/metro-config');

module.exports = mergeConfig(getDefaultConfig(__dirname), {
  // A change to the Babel config invalidates the cache.
  cacheVersion: readFileSync(`${__dirname}/babel.config.js`, 'utf8'),
});
