import { pages } from '../../src/reports/pages/pages.generated';
import type { Length } from './records';
import { samplePage } from './samples';

const smallest = { width: 320, print: 13 };

/** What can't be read in a sheet: print too small, or words beyond its edge. */
function* faultsIn(sheet: Element): Iterable<string> {
  const edge = sheet.getBoundingClientRect().right + 1;
  for (const part of Array.from(sheet.querySelectorAll('*'))) {
    const texts = Array.from(part.childNodes).filter(node => node.nodeType === Node.TEXT_NODE);
    const text = texts.map(node => node.textContent?.trim()).join('');
    if (!text || !part.getClientRects().length) continue;
    const size = Number.parseFloat(getComputedStyle(part).fontSize);
    if (size < smallest.print) yield `${size} points: ${text}`;
    if (part.getBoundingClientRect().right > edge) yield `beyond the edge: ${text}`;
  }
}

/** Draws every page with a made-up report as a small phone does, and tells what can't be read there. */
export async function faultsOf(length: Length): Promise<string[]> {
  const faults: string[] = [];
  for (const name of Object.keys(pages)) {
    const frame = document.createElement('iframe');
    frame.srcdoc = samplePage(name, length);
    const point = Number(/--point:([\d.]+)/.exec(frame.srcdoc)?.[1]);
    frame.style.cssText = `width:${smallest.width * point}px;height:600px`;
    document.body.append(frame);
    await new Promise(drawn => frame.addEventListener('load', drawn));
    const sheets = Array.from(frame.contentDocument?.querySelectorAll('.sheet') ?? []);
    if (!sheets.length) faults.push(`${name}: nothing is drawn`);
    for (const sheet of sheets) for (const fault of faultsIn(sheet)) faults.push(`${name}: ${fault}`);
    frame.remove();
  }
  return faults;
}
