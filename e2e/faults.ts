import { source } from 'axe-core';
import type { Page } from 'playwright-core';

type Found = { violations: { id: string; nodes: { html: string; failureSummary?: string }[] }[] };

/** Returns the WCAG 2.2 AA violations that axe-core finds on the page. The contents of iframes are not checked. */
export async function faultsOf(page: Page): Promise<string[]> {
  await page.evaluate(source);
  const found = await page.evaluate<Found>(`axe.run(document, {
    runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
    rules: { 'label-content-name-mismatch': { enabled: true } }, iframes: false })`);
  return found.violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 160)} ${failureSummary?.slice(0, 300)}`),
  );
}
