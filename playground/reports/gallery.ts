import { reportSettings } from '../../src/reports/pages/settings';
import { phoneZoomOf } from '../../src/trelliskit/web/viewport';
import { addElement, addHomeLink, addLinks } from '../elements';
import { type SampleName, sampleTitles } from './reportData';
import { samplePage, samplesByHospital } from './samples';

// Shows any report page with sample data, at the width of a phone or tablet.
// The URL query selects the page, the sample record and the width: `?page=examineDEF&record=long&width=320`.

const query = new URLSearchParams(location.search);
const selected = {
  page: query.get('page') ?? 'examineDEF',
  record: query.get('record') ?? 'short',
  width: query.get('width') ?? '375',
};

const menu = document.querySelector('nav') as Element;
addHomeLink(menu);
const addChoices = (name: keyof typeof selected, values: Record<string, string>) => {
  const list = addElement(menu, 'div');
  list.className = name;
  addLinks(list, values, selected[name], value => ({ ...selected, [name]: value }));
};
addChoices('record', sampleTitles);
addChoices('width', { '320': '320', '375': '375', '430': '430', '768': '768' });
for (const [hospital, pages] of samplesByHospital()) {
  addElement(menu, 'h2', hospital);
  addChoices('page', pages);
}
menu.querySelector('.page [aria-current]')?.scrollIntoView({ block: 'center' });

reportSettings.files = `${location.origin}/platform`;
reportSettings.barcodes = reportSettings.files;
const page = samplePage(selected.page, selected.record as SampleName);
const phoneScreen = document.querySelector('main') as HTMLElement;
const frame = addElement(phoneScreen, 'iframe');
frame.sandbox.add('allow-scripts');
frame.title = selected.page;
phoneScreen.style.width = `${selected.width}px`;
frame.style.zoom = String(phoneZoomOf(page, Number(selected.width)));
frame.srcdoc = page;
