import { reportSettings } from '../../src/report-templates/settings';
import { phoneZoom } from '../../src/trelliskit/viewport';
import { type Length, lengths } from './records';
import { samplePage, samples } from './samples';

// Every report page with made-up reports, as a phone shows it: ?page=examineDEF&record=long&width=320

const asked = new URLSearchParams(location.search);
const now = {
  page: asked.get('page') ?? 'examineDEF',
  record: asked.get('record') ?? 'short',
  width: asked.get('width') ?? '375',
};

function add<Tag extends keyof HTMLElementTagNameMap>(
  to: Element,
  tag: Tag,
  text = '',
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  element.textContent = text;
  to.append(element);
  return element;
}

function addLinks(name: keyof typeof now, choices: Record<string, string>): void {
  const list = add(document.querySelector('nav') as Element, 'div');
  list.className = name;
  for (const [value, text] of Object.entries(choices)) {
    const link = add(list, 'a', text);
    link.href = `?${new URLSearchParams({ ...now, [name]: value })}`;
    if (value === now[name]) link.setAttribute('aria-current', 'true');
  }
}

addLinks('record', lengths);
addLinks('width', { '320': '320', '375': '375', '430': '430' });
addLinks('page', samples);

reportSettings.files = `${location.origin}/platform`;
const page = samplePage(now.page, now.record as Length);
const screen = document.querySelector('main') as HTMLElement;
const frame = add(screen, 'iframe');
frame.sandbox.add('allow-scripts');
frame.title = samples[now.page] ?? now.page;
screen.style.width = `${now.width}px`;
frame.style.zoom = String(phoneZoom(page, Number(now.width)));
frame.srcdoc = page;
