import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';

let browser: Browser;
/**
 * A unique prefix for account IDs, so that test files never share an account. The prefix includes the time because
 * several test files may run in the same process.
 */
const accountPrefix = `e2e-${process.pid}-${Date.now()}`;
let accountCount = 0;

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
});
afterAll(() => browser.close());

/** Makes `Date` reject non-standard date strings, as a phone does. A browser would accept them. */
function rejectNonStandardDates() {
  const BrowserDate = Date;
  const standardFormat =
    /^(\d{4}(-\d\d){0,2}(T\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:\d\d)?)?|\w{3}, \d\d \w{3} \d{4} [\d:]{8} GMT)$/;
  const parse = (text: string) => (standardFormat.test(text) ? BrowserDate.parse(text) : Number.NaN);
  globalThis.Date = new Proxy(BrowserDate, {
    construct: (_, args, newTarget) =>
      Reflect.construct(BrowserDate, typeof args[0] === 'string' ? [parse(args[0])] : args, newTarget),
    get: (_, name) => (name === 'parse' ? parse : Reflect.get(BrowserDate, name)),
  });
}

async function newPage(options?: BrowserContextOptions): Promise<Page> {
  const page = await browser.newPage(options);
  page.setDefaultTimeout(60000); // generous, so that journeys don't fail just because the machine is busy
  await page.addInitScript(rejectNonStandardDates);
  return page;
}

/** Opens the given URL path of the app's web build in a new browser page. */
export async function openPage(path: string): Promise<Page> {
  const page = await newPage();
  await page.goto(`${process.env.SITE}${path}`);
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
  const userId = `${accountPrefix}-${++accountCount}`;
  await page.goto(`${process.env.SITE}/?${new URLSearchParams({ moduleName, userId, ...fields })}`);
  return page;
}

/**
 * Clicks the element with exactly this text. If several elements match, clicks the last one, because the topmost screen
 * comes last in the DOM. If the previous press changed the view, wait 500 ms before you press the same position again:
 * the app ignores the second tap of a double tap.
 */
export const press = (page: Page, text: string | RegExp) =>
  page.getByText(text, { exact: true }).last().click();

/** Clicks the first visible button with exactly this name: in a list of orders, the button of the newest one. */
export const pressButton = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().click();

export const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).last().fill(text);

/** Returns the arguments of every call of the host operation `op`, in order. */
export const hostCallArguments = (page: Page, op: string) =>
  page.evaluate(
    name =>
      (globalThis as unknown as { hostLog: { op: string; arg: unknown }[] }).hostLog
        .filter(call => call.op === name)
        .map(({ arg }) => arg),
    op,
  );
