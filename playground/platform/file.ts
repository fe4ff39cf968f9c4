import { readFileSync } from 'node:fs';

/** One of the platform's pictures and papers, as it sends them. */
export const file = (name: string) => readFileSync(`playground/platform/pictures/${name}`, 'base64');
