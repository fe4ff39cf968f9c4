// A namespace import, because the start page also loads some platform modules, and a named import from `node:fs` fails
// in a browser.
import * as fs from 'node:fs';

/** Returns one of the platform's image or PDF files as base64. */
export const file = (name: string) => fs.readFileSync(`playground/platform/pictures/${name}`, 'base64');
