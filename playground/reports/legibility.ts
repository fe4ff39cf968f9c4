import { pages } from '../../src/reports/pages/pages.generated';
import { jsonForPage } from '../../src/trelliskit/rules/json';
import type { SampleName } from './reportData';
import { samplePage } from './samples';

/**
 * The screen widths to check. 320 and 375 are phones. From 600 up (a phone in landscape, a tablet), reports are laid
 * out like the paper document.
 */
const widths = [320, 375, 600, 700, 768];
const MIN_FONT_SIZE = 13;

interface Line {
  text: string;
  box: DOMRect;
}

/** Returns the rendered lines of text in a sheet, from top to bottom. */
function linesOf(sheet: Element): Line[] {
  const lines: Line[] = [];
  const texts = document.createTreeWalker(sheet, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent?.trim();
    if (!text) continue;
    const range = document.createRange();
    range.selectNodeContents(texts.currentNode);
    for (const box of Array.from(range.getClientRects())) if (box.width > 0) lines.push({ text, box });
  }
  return lines.sort((a, b) => a.box.top - b.box.top);
}

/** Returns whether two lines of text overlap. The vertical overlap must exceed half the smaller line's height. */
function isOverlapping({ box: a }: Line, { box: b }: Line): boolean {
  const horizontalOverlap = Math.min(a.right, b.right) - Math.max(a.left, b.left);
  const verticalOverlap = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
  return horizontalOverlap > 1 && verticalOverlap > Math.min(a.height, b.height) / 2;
}

/** Yields a report sheet's legibility problems: text that overflows, overlaps or is too small for a phone. */
function* problemsInSheet(sheet: Element, isPhone: boolean): Iterable<string> {
  const rightEdge = sheet.getBoundingClientRect().right + 1;
  for (const element of Array.from(sheet.querySelectorAll('*'))) {
    const texts = Array.from(element.childNodes).filter(node => node.nodeType === Node.TEXT_NODE);
    const text = texts.map(node => node.textContent?.trim()).join('');
    if (!text || !element.getClientRects().length) continue;
    const size = Number.parseFloat(getComputedStyle(element).fontSize);
    if (isPhone && size < MIN_FONT_SIZE) yield `${size} points: ${text}`;
    if (element.getBoundingClientRect().right > rightEdge) yield `beyond the edge: ${text}`;
  }
  const lines = linesOf(sheet);
  for (const [index, line] of lines.entries())
    for (let nextIndex = index + 1; nextIndex < lines.length; nextIndex++) {
      const nextLine = lines[nextIndex] as Line;
      if (nextLine.box.top > line.box.bottom) break;
      if (isOverlapping(line, nextLine)) yield `over each other: ${line.text} | ${nextLine.text}`;
    }
}

/** Waits for a resized page to adjust its font size and render again. */
const waitForRender = () =>
  new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve, 50))));

/** Opens a report page in an iframe, at the smallest of the `widths`. */
async function openFrame(page: string) {
  const frame = document.createElement('iframe');
  frame.srcdoc = page;
  const point = Number(/--point:([\d.]+)/.exec(page)?.[1] ?? 2);
  const resize = (width: number) => {
    frame.style.cssText = `position:fixed;width:${width * point}px;height:600px`;
  };
  resize(320);
  document.body.append(frame);
  await new Promise(resolve => frame.addEventListener('load', resolve));
  return { frame, resize };
}

/** Renders the named report page with sample data at each of the `widths`, and returns the legibility problems. */
async function problemsOnPage(name: string, sampleName: SampleName): Promise<string[]> {
  const problems: string[] = [];
  const { frame, resize } = await openFrame(samplePage(name, sampleName));
  for (const width of widths) {
    resize(width);
    await waitForRender();
    const sheets = Array.from(frame.contentDocument?.querySelectorAll('.sheet') ?? []);
    if (!sheets.length) problems.push(`${name}: nothing is drawn`);
    for (const sheet of sheets)
      for (const problem of problemsInSheet(sheet, width < 600))
        problems.push(`${name} at ${width}: ${problem}`);
  }
  frame.remove();
  return problems;
}

/** Calls `check` for all report pages, 20 pages at a time, and returns the problems that it finds. */
async function checkAll(names: string[], check: (name: string) => Promise<string[]>): Promise<string[]> {
  const problems: string[] = [];
  for (let start = 0; start < names.length; start += 20)
    problems.push(...(await Promise.all(names.slice(start, start + 20).map(check))).flat());
  return problems;
}

export const legibilityProblemsOf = (sampleName: SampleName): Promise<string[]> =>
  checkAll(Object.keys(pages), name => problemsOnPage(name, sampleName));

/** Returns the report pages that are wider than a phone's screen if `text` is added to each text of the sample data. */
export const widePagesWith = (text: string, sampleName: SampleName): Promise<string[]> =>
  checkAll([...Object.keys(pages), 'getErrorPage'], async name => {
    const lengthened = (_: string, value: unknown) => (typeof value === 'string' ? value + text : value);
    const page = samplePage(name, sampleName)
      .replace(/(?<=id="payload">).*?(?=<\/script>)/s, data => jsonForPage(JSON.parse(data, lengthened)))
      .replace(/(?<=id="message">)/, text);
    const { frame } = await openFrame(page);
    await waitForRender();
    const { scrollWidth = 0, clientWidth = 0 } = frame.contentDocument?.documentElement ?? {};
    frame.remove();
    return scrollWidth > clientWidth ? [`${name}: ${scrollWidth} of ${clientWidth}`] : [];
  });
