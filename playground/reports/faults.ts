import { pages } from '../../src/reports/pages/pages.generated';
import { jsonForPage } from '../../src/trelliskit/rules/json';
import type { Length } from './records';
import { samplePage } from './samples';

/**
 * The screen widths to check. 320 and 375 are phones. From 600 up (a phone in landscape, a tablet), reports are laid
 * out like the paper document.
 */
const widths = [320, 375, 600, 700, 768];
const smallestPrint = 13;

interface Line {
  text: string;
  at: DOMRect;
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
    for (const at of Array.from(range.getClientRects())) if (at.width > 0) lines.push({ text, at });
  }
  return lines.sort((a, b) => a.at.top - b.at.top);
}

/** Returns whether two lines of text overlap. The vertical overlap must exceed half the smaller line's height. */
function cover({ at: a }: Line, { at: b }: Line): boolean {
  const across = Math.min(a.right, b.right) - Math.max(a.left, b.left);
  const down = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
  return across > 1 && down > Math.min(a.height, b.height) / 2;
}

/** Yields a report sheet's legibility problems: text that overflows, overlaps or is too small for a phone. */
function* faultsIn(sheet: Element, isPhone: boolean): Iterable<string> {
  const edge = sheet.getBoundingClientRect().right + 1;
  for (const part of Array.from(sheet.querySelectorAll('*'))) {
    const texts = Array.from(part.childNodes).filter(node => node.nodeType === Node.TEXT_NODE);
    const text = texts.map(node => node.textContent?.trim()).join('');
    if (!text || !part.getClientRects().length) continue;
    const size = Number.parseFloat(getComputedStyle(part).fontSize);
    if (isPhone && size < smallestPrint) yield `${size} points: ${text}`;
    if (part.getBoundingClientRect().right > edge) yield `beyond the edge: ${text}`;
  }
  const lines = linesOf(sheet);
  for (const [index, line] of lines.entries())
    for (let next = index + 1; next < lines.length; next++) {
      const below = lines[next] as Line;
      if (below.at.top > line.at.bottom) break;
      if (cover(line, below)) yield `over each other: ${line.text} | ${below.text}`;
    }
}

/** Waits for a resized page to adjust its font size and render again. */
const drawnAnew = () =>
  new Promise(drawn => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(drawn, 50))));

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
  await new Promise(drawn => frame.addEventListener('load', drawn));
  return { frame, resize };
}

/** Renders the named report page with sample data at each of the `widths`, and returns the legibility problems. */
async function faultsOn(name: string, length: Length): Promise<string[]> {
  const faults: string[] = [];
  const { frame, resize } = await openFrame(samplePage(name, length));
  for (const width of widths) {
    resize(width);
    await drawnAnew();
    const sheets = Array.from(frame.contentDocument?.querySelectorAll('.sheet') ?? []);
    if (!sheets.length) faults.push(`${name}: nothing is drawn`);
    for (const sheet of sheets)
      for (const fault of faultsIn(sheet, width < 600)) faults.push(`${name} at ${width}: ${fault}`);
  }
  frame.remove();
  return faults;
}

/** Calls `check` for all report pages, 20 pages at a time, and returns the problems that it finds. */
async function checkAll(names: string[], check: (name: string) => Promise<string[]>): Promise<string[]> {
  const faults: string[] = [];
  for (let start = 0; start < names.length; start += 20)
    faults.push(...(await Promise.all(names.slice(start, start + 20).map(check))).flat());
  return faults;
}

/** Returns the legibility problems of all report pages. */
export const faultsOf = (length: Length): Promise<string[]> =>
  checkAll(Object.keys(pages), name => faultsOn(name, length));

/** Returns the report pages that are wider than a phone's screen if `text` is added to each text of the sample data. */
export const widePagesWith = (text: string, length: Length): Promise<string[]> =>
  checkAll([...Object.keys(pages), 'getErrorPage'], async name => {
    const lengthened = (_: string, value: unknown) => (typeof value === 'string' ? value + text : value);
    const page = samplePage(name, length)
      .replace(/(?<=id="payload">).*?(?=<\/script>)/s, data => jsonForPage(JSON.parse(data, lengthened)))
      .replace(/(?<=id="message">)/, text);
    const { frame } = await openFrame(page);
    await drawnAnew();
    const { scrollWidth = 0, clientWidth = 0 } = frame.contentDocument?.documentElement ?? {};
    frame.remove();
    return scrollWidth > clientWidth ? [`${name}: ${scrollWidth} of ${clientWidth}`] : [];
  });
