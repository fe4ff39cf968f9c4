// Use a namespace import, because a named import from `node:fs` fails in a browser. The browser loads this module as an
// indirect dependency of the playground's launch page.
import * as fs from 'node:fs';

/** Returns one of the platform's image or PDF files as base64. */
export const readBase64File = (name: string) =>
  fs.readFileSync(`playground/platform/pictures/${name}`, 'base64');
