// The launch page imports some stand-in platform modules in the browser, where a named import from `node:fs` would
// fail. A namespace import avoids that error.
import * as fs from 'node:fs';

/** Returns one of the platform's image or PDF files as base64. */
export const file = (name: string) => fs.readFileSync(`playground/platform/pictures/${name}`, 'base64');
