// As a whole: the first page shares some of these modules, and a browser refuses any single name of this one.
import * as fs from 'node:fs';

/** One of the platform's pictures and papers, as it sends them. */
export const file = (name: string) => fs.readFileSync(`playground/platform/pictures/${name}`, 'base64');
