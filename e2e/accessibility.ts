import { source } from 'axe-core';
import type { Page } from 'playwright-core';

type AxeResults = { violations: { id: string; nodes: { html: string; failureSummary?: string }[] }[] };

/** Returns the WCAG 2.2 AA violations that axe-core finds on the page. The contents of iframes are not checked. */
export async function accessibilityViolationsOf(page: Page): Promise<string[]> {
  await page.evaluate(source);
  const results = await page.evaluate<AxeResults>(`axe.run(document, {
    runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
    rules: { 'label-content-name-mismatch': { enabled: true } }, iframes: false })`);
  return results.violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 160)} ${failureSummary?.slice(0, 300)}`),
  );
}
