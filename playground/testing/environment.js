const { setFlagsFromString } = require('node:v8');
const { runInNewContext } = require('node:vm');
const Environment = require('@react-native/jest-preset/jest/react-native-env');

setFlagsFromString('--expose-gc');
const collectGarbage = runInNewContext('gc');
const MUCH = 3e8;

// Node takes a finished worker's memory apart for so long that jest reports a test that hangs.
if (process.argv[1]?.includes('jest-worker')) process.once('exit', () => process.exit());

/** What a test file leaves behind, as a message that would go by itself, ends with the file. */
module.exports = class extends Environment {
  timers = new Set();

  async setup() {
    await super.setup();
    const { setTimeout } = this.global;
    this.global.setTimeout = (...given) => {
      const timer = setTimeout(...given);
      this.timers.add(timer);
      return timer;
    };
  }

  async teardown() {
    for (const timer of this.timers) clearTimeout(timer);
    await super.teardown();
    if (process.memoryUsage().heapUsed > MUCH) collectGarbage();
  }
};
