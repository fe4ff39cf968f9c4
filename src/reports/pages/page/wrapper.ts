import { layPicture, layTile } from './watermark';
import { zoomIn } from './zoom';

// The options are data attributes on `<html>`. They can't be on `<body>`, because the hospital supplies that element.
const { fit = '', picture, mark } = document.documentElement.dataset;
const devices = ['Android', 'iPhone', 'SymbianOS', 'Windows Phone', 'iPad', 'iPod'];
// An iframe also counts as a phone, because the browser playground shows report pages in an iframe.
const onPhone = window.parent !== window || devices.some(word => navigator.userAgent.indexOf(word) > 0);

const all = (tag: string) => Array.from(document.querySelectorAll<HTMLElement>(tag));

/**
 * The page's target width after zooming, in CSS pixels. At this width, body text is about 14 points high on a phone.
 * With the "large" option, the font is 20 pixels instead of 16, so the page can be wider.
 */
const readableWidth = fit.includes('large') ? 540 : 430;

function zoomToRead(): void {
  const { documentElement: page } = document;
  zoomIn(
    document.body,
    Math.max(1, page.clientWidth / readableWidth),
    () => page.scrollWidth / page.clientWidth,
  );
}

const isSmallPrint = (element: HTMLElement) =>
  Array.from(element.childNodes).some(node => node.nodeType === Node.TEXT_NODE && node.nodeValue?.trim()) &&
  Number.parseFloat(getComputedStyle(element).fontSize) < 20;

/**
 * Resizes the report's tables, which were designed for paper, to fit the phone's width. Also enlarges small text if the
 * `fit` option includes "large".
 */
function fitToPhone(): void {
  document.body.style.cssText = 'background:#fff;';
  for (const table of all('table')) table.style.cssText = 'width:100%;';
  if (fit.includes('large')) {
    for (const element of all('body *'))
      if (element.tagName === 'SPAN' || isSmallPrint(element)) element.style.fontSize = '20px';
    for (const heading of all('#font')) heading.style.fontSize = '30px';
  }
  const [first] = all('table');
  if (first) first.style.cssText = 'width:90%;border:1px solid #fff;';
  zoomToRead();
  window.addEventListener('resize', zoomToRead);
}

function clearTables(): void {
  for (const table of all('table')) {
    table.style.backgroundColor = 'transparent';
    table.style.opacity = '0.9';
  }
}

/**
 * Inserts the hospital's HTML, stored as JSON in `#payload`, into the `<pre>` element inside `sheet`.
 * Scripts in that HTML can't run: `innerHTML` doesn't execute `<script>` elements, and the Content Security Policy
 * blocks inline event handlers.
 */
function fillSheet(sheet: HTMLElement): void {
  const report = sheet.querySelector('pre') as HTMLElement;
  const sent = document.getElementById('payload')?.textContent ?? '';
  const markup: unknown = JSON.parse(sent);
  if (typeof markup === 'string') report.innerHTML = markup;
  else report.textContent = sent;
  for (const table of all('table')) table.style.width = '100%';
}

const sheet = document.getElementById('bodyBox');
if (sheet) fillSheet(sheet);
else
  window.addEventListener('load', () => {
    const notice = fit.includes('notice');
    if (notice && !onPhone) return;
    if (onPhone) fitToPhone();
    if (picture) layPicture(picture, notice);
    if (mark) {
      layTile([document.body], mark);
      document.body.style.backgroundSize = '50%';
    }
    // Make the tables transparent. The delay gives the browser time to lay out the tables at their new width first.
    if (fit.includes('clear')) setTimeout(clearTables, 100);
  });
