import { addTiledWatermark, addWatermarkImage } from './watermark';
import { zoomIn } from './zoom';

// The options are data attributes on `<html>`. They can't be on `<body>`, because the hospital supplies that element.
const {
  fit: adjustment = '',
  picture: watermarkImageUrl,
  mark: watermarkText,
} = document.documentElement.dataset;
const mobileDevices = ['Android', 'iPhone', 'SymbianOS', 'Windows Phone', 'iPad', 'iPod'];
// An iframe also counts as a phone, because the browser playground shows report pages in an iframe.
const showsPhoneLayout =
  window.parent !== window || mobileDevices.some(device => navigator.userAgent.indexOf(device) > 0);

const findAll = (selector: string) => Array.from(document.querySelectorAll<HTMLElement>(selector));

/**
 * The page's target width after zooming, in CSS pixels. At this width, body text is about 14 points high on a phone.
 * With the adjustment "large", the font is 20 pixels instead of 16, so the page can be wider.
 */
const readableWidth = adjustment.includes('large') ? 540 : 430;

function zoomToReadableSize(): void {
  const { documentElement: root } = document;
  zoomIn(
    document.body,
    Math.max(1, root.clientWidth / readableWidth),
    () => root.scrollWidth / root.clientWidth,
  );
}

const isSmallPrint = (element: HTMLElement) =>
  Array.from(element.childNodes).some(node => node.nodeType === Node.TEXT_NODE && node.nodeValue?.trim()) &&
  Number.parseFloat(getComputedStyle(element).fontSize) < 20;

/**
 * Resizes the report's tables, which were designed for paper, to fit the phone's width. Also enlarges small text if
 * `adjustment` includes "large".
 */
function fitToPhone(): void {
  document.body.style.cssText = 'background:#fff;';
  for (const table of findAll('table')) table.style.cssText = 'width:100%;';
  if (adjustment.includes('large')) {
    for (const element of findAll('body *'))
      if (element.tagName === 'SPAN' || isSmallPrint(element)) element.style.fontSize = '20px';
    for (const heading of findAll('#font')) heading.style.fontSize = '30px';
  }
  const [firstTable] = findAll('table');
  if (firstTable) firstTable.style.cssText = 'width:90%;border:1px solid #fff;';
  zoomToReadableSize();
  window.addEventListener('resize', zoomToReadableSize);
}

function makeTablesTransparent(): void {
  for (const table of findAll('table')) {
    table.style.backgroundColor = 'transparent';
    table.style.opacity = '0.9';
  }
}

/**
 * Inserts the hospital's HTML, stored as JSON in `#payload`, into the `<pre>` element inside `container`.
 * Scripts in that HTML can't run: `innerHTML` doesn't execute `<script>` elements, and the Content Security Policy
 * blocks inline event handlers.
 */
function fillSheet(container: HTMLElement): void {
  const reportElement = container.querySelector('pre') as HTMLElement;
  const json = document.getElementById('payload')?.textContent ?? '';
  const markup: unknown = JSON.parse(json);
  if (typeof markup === 'string') reportElement.innerHTML = markup;
  else reportElement.textContent = json;
  for (const table of findAll('table')) table.style.width = '100%';
}

const bodyBox = document.getElementById('bodyBox');
if (bodyBox) fillSheet(bodyBox);
else
  window.addEventListener('load', () => {
    const hasDisclaimer = adjustment.includes('notice');
    if (hasDisclaimer && !showsPhoneLayout) return;
    if (showsPhoneLayout) fitToPhone();
    if (watermarkImageUrl) addWatermarkImage(watermarkImageUrl, hasDisclaimer);
    if (watermarkText) {
      addTiledWatermark([document.body], watermarkText);
      document.body.style.backgroundSize = '50%';
    }
    // Make the tables transparent. The delay gives the browser time to lay out the tables at their new width first.
    if (adjustment.includes('clear')) setTimeout(makeTablesTransparent, 100);
  });
