import type { Result } from '../rules/result';
import type { Page } from './load';

/** The maximum number of pages to request. Some hospitals' platforms always report that another page follows. */
const MAX_PAGES = 20;

/**
 * Requests a list page by page and returns the first matching row. Returns `undefined` if a request fails or no row in
 * the first `MAX_PAGES` pages matches.
 */
export async function findRow<R>(
  load: (page: number) => Promise<Result<Page<R>>>,
  matches: (row: R) => boolean,
): Promise<R | undefined> {
  for (let page = 1; page <= MAX_PAGES; page++) {
    const result = await load(page);
    if (!result.ok || !result.data) break;
    const { rows, next, pages = 0 } = result.data;
    const row = rows.find(matches);
    if (row) return row;
    if (!rows.length || (next === undefined && page >= pages)) break;
  }
  return undefined;
}
