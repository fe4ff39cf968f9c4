import { reportSettings } from '../../src/reports/pages/settings';
import { phoneZoom } from '../../src/trelliskit/web/viewport';
import { add, addHomeLink, addLinks } from '../elements';
import { type Length, lengths } from './records';
import { samplePage, samplesByHospital } from './samples';

// Shows any report page with sample data, at the width of a phone or tablet.
// The URL query selects the page, the sample record and the width: `?page=examineDEF&record=long&width=320`.

const asked = new URLSearchParams(location.search);
const now = {
  page: asked.get('page') ?? 'examineDEF',
  record: asked.get('record') ?? 'short',
  width: asked.get('width') ?? '375',
};

const menu = document.querySelector('nav') as Element;
addHomeLink(menu);
const addChoices = (name: keyof typeof now, values: Record<string, string>) => {
  const list = add(menu, 'div');
  list.className = name;
  addLinks(list, values, now[name], value => ({ ...now, [name]: value }));
};
addChoices('record', lengths);
addChoices('width', { '320': '320', '375': '375', '430': '430', '768': '768' });
for (const [hospital, pages] of samplesByHospital()) {
  add(menu, 'h2', hospital);
  addChoices('page', pages);
}
menu.querySelector('.page [aria-current]')?.scrollIntoView({ block: 'center' });

reportSettings.files = `${location.origin}/platform`;
reportSettings.barcodes = reportSettings.files;
const page = samplePage(now.page, now.record as Length);
const screen = document.querySelector('main') as HTMLElement;
const frame = add(screen, 'iframe');
frame.sandbox.add('allow-scripts');
frame.title = now.page;
screen.style.width = `${now.width}px`;
frame.style.zoom = String(phoneZoom(page, Number(now.width)));
frame.srcdoc = page;
