import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';

let browser: Browser;
/**
 * A unique prefix for account IDs, so that test files never share an account. The prefix includes the time because
 * several test files may run in the same process.
 */
const accountsOf = `e2e-${process.pid}-${Date.now()}`;
let accounts = 0;

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
});
afterAll(() => browser.close());

/** Makes `Date` reject non-standard date strings, as a phone does. A browser would accept them. */
function readDatesAsPhones() {
  const Guessing = Date;
  const standard =
    /^(\d{4}(-\d\d){0,2}(T\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:\d\d)?)?|\w{3}, \d\d \w{3} \d{4} [\d:]{8} GMT)$/;
  const parse = (text: string) => (standard.test(text) ? Guessing.parse(text) : Number.NaN);
  globalThis.Date = new Proxy(Guessing, {
    construct: (_, given, made) =>
      Reflect.construct(Guessing, typeof given[0] === 'string' ? [parse(given[0])] : given, made),
    get: (_, name) => (name === 'parse' ? parse : Reflect.get(Guessing, name)),
  });
}

async function newPage(options?: BrowserContextOptions): Promise<Page> {
  const page = await browser.newPage(options);
  page.setDefaultTimeout(60000); // generous, so that journeys don't fail just because the machine is busy
  await page.addInitScript(readDatesAsPhones);
  return page;
}

/** Opens the given URL path of the app's web build in a new browser page. */
export async function openPage(address: string): Promise<Page> {
  const page = await newPage();
  await page.goto(`${process.env.SITE}${address}`);
  return page;
}

/** Opens a service in a phone-sized window, with a fresh account. */
export async function openService(
  moduleName: string,
  fields: Record<string, string> = {},
  phone: BrowserContextOptions = {},
): Promise<Page> {
  const page = await newPage({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'zh-CN',
    ...phone,
  });
  const userId = `${accountsOf}-${++accounts}`;
  await page.goto(`${process.env.SITE}/?${new URLSearchParams({ moduleName, userId, ...fields })}`);
  return page;
}

/**
 * Clicks the element with exactly this text. If several elements match, clicks the last one, because the topmost screen
 * comes last in the DOM.
 */
export const press = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();

export const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).last().fill(text);

/** Returns the arguments of every call of the host operation `op`, in order. */
export const askedOfHost = (page: Page, op: string) =>
  page.evaluate(
    name =>
      (globalThis as unknown as { hostLog: { op: string; arg: unknown }[] }).hostLog
        .filter(call => call.op === name)
        .map(({ arg }) => arg),
    op,
  );
