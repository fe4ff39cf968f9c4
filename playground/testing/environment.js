const { setFlagsFromString } = require('node:v8');
const { runInNewContext } = require('node:vm');
const Environment = require('@react-native/jest-preset/jest/react-native-env');

setFlagsFromString('--expose-gc');
const collectGarbage = runInNewContext('gc');
const HEAP_LIMIT = 3e8;

// Makes a finished jest worker exit immediately. Otherwise, Node takes a long time to free the worker's memory, and
// jest reports a hanging test.
if (process.argv[1]?.includes('jest-worker')) process.once('exit', () => process.exit());

/** A jest environment that clears a test file's leftover timeouts (such as a toast's) when the file finishes. */
module.exports = class extends Environment {
  timers = new Set();

  async setup() {
    await super.setup();
    const { setTimeout } = this.global;
    this.global.setTimeout = (...args) => {
      const timer = setTimeout(...args);
      this.timers.add(timer);
      return timer;
    };
  }

  async teardown() {
    for (const timer of this.timers) clearTimeout(timer);
    await super.teardown();
    if (process.memoryUsage().heapUsed > HEAP_LIMIT) collectGarbage();
  }
};
