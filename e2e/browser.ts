import { type Browser, chromium, type Page } from 'playwright-core';

let browser: Browser;
/** Of this file: the next one may run in the same process. */
const accountsOf = `e2e-${process.pid}-${Date.now()}`;
let accounts = 0;

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
});
afterAll(() => browser.close());

/** Opens a page of the browser version by its address. */
export async function openPage(address: string): Promise<Page> {
  const page = await browser.newPage();
  page.setDefaultTimeout(15000);
  await page.goto(`${process.env.SITE}${address}`);
  return page;
}

/** Opens a service on a phone's screen, for an account of its own. */
export async function openService(moduleName: string, fields: Record<string, string> = {}): Promise<Page> {
  const page = await browser.newPage({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'zh-CN',
  });
  page.setDefaultTimeout(15000);
  const userId = `${accountsOf}-${++accounts}`;
  await page.goto(`${process.env.SITE}/?${new URLSearchParams({ moduleName, userId, ...fields })}`);
  return page;
}

/** Presses what says this; of several, the one that stands in front. */
export const press = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();

export const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).last().fill(text);

/** What the host was asked under one name, in order. */
export const askedOfHost = (page: Page, op: string) =>
  page.evaluate(
    name =>
      (globalThis as unknown as { hostLog: { op: string; arg: unknown }[] }).hostLog
        .filter(call => call.op === name)
        .map(({ arg }) => arg),
    op,
  );
