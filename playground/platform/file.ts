// The playground's launch page loads this module indirectly in the browser. A named import from `node:fs` would fail
// there, so this module uses a namespace import.
import * as fs from 'node:fs';

/** Returns one of the platform's image or PDF files as base64. */
export const file = (name: string) => fs.readFileSync(`playground/platform/pictures/${name}`, 'base64');
