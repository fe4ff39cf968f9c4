import { textOf } from '../../../trelliskit/rules/json';
import { html } from './html';
import type { AnyPage, Height, Mark } from './page';
import { listOf } from './values';
import { layPicture, layTile } from './watermark';
import { zoomIn } from './zoom';

type Sent = { data?: unknown; waterMarkId?: string };

const records = (sent: unknown) => listOf([sent].flat() as Sent[]);

const single = (sent: unknown): Sent => records(sent)[0] ?? {};

/** The payload as the page takes it, whatever the hospital left out of it. */
export function payloadFor(page: AnyPage, sent: unknown): never {
  const shapes: Record<string, () => unknown> = {
    response: () => ({ ...single(single(sent).data), waterMarkId: single(sent).waterMarkId }),
    data: () => single(sent),
  };
  return (shapes[page.takes]?.() ?? records(sent)) as never;
}

/** How much wider than its sheet the widest content is. */
const excessOf = (box: HTMLElement): number =>
  Math.max(
    ...[box, ...Array.from(box.querySelectorAll('.sheet'))].map(
      sheet => sheet.scrollWidth / sheet.clientWidth,
    ),
  );

/**
 * Sheets made for paper have small print, and some are wider than the page: they open zoomed so that they can be read
 * and nothing lies beyond the edge. Heights follow from the widths.
 */
function fit(box: HTMLElement, height?: Height): void {
  const { style, classList } = box;
  style.setProperty('zoom', '1');
  const page = document.body.offsetWidth;
  // Some 11 points on a phone.
  const readable = (Math.min(page, 940) * 0.03) / Number.parseFloat(getComputedStyle(box).fontSize);
  classList.toggle('near', readable > 1);
  const zoom = zoomIn(box, Math.max(readable, Math.min(1, page / box.offsetWidth)), () => excessOf(box));
  if (!height) return;

  const { ratio, of = 'own', fixed } = height;
  const own = box.offsetWidth;
  const widths = { page: page / zoom, page90: (page / zoom) * 0.9, each: own * 0.9, own };
  style.setProperty(of === 'each' ? '--each' : 'min-height', `${widths[of] * ratio}px`);
  style.height = fixed && zoom <= 1 ? style.minHeight : '';
}

function lay({ text, logo, through, picture, notice }: Mark, box: HTMLElement, files = ''): void {
  if (through) document.body.className = 'through';
  if (text || logo) layTile(through ? document.body : box, textOf(text), logo && files + logo);
  if (picture) layPicture(files + picture, notice);
}

const lost = '未能查询到您的报告，请稍候重试';

/** Draws the page that the document names, once there is a size to draw it for: a new web view may have none yet. */
export function show(pages: Record<string, AnyPage>): void {
  if (document.body.offsetWidth) draw(pages);
  else requestAnimationFrame(() => show(pages));
}

/** Draws it from the payload that the document carries. */
function draw(pages: Record<string, AnyPage>): void {
  const { page: name = '', ...hosts } = document.documentElement.dataset;
  const page = pages[name] as AnyPage;
  const box = document.getElementById('bodyBox') as HTMLElement;
  try {
    const payload = payloadFor(page, JSON.parse(document.getElementById('payload')?.textContent ?? ''));
    const height = typeof page.height === 'function' ? page.height(payload) : page.height;
    // Most pages need no other size once they are drawn, so that they are laid out only once.
    fit(box, height);
    box.innerHTML = html`${page.draw(payload, hosts)}`.markup || lost;
    if (box.classList.contains('near')) fit(box, height);
    window.addEventListener('resize', () => fit(box, height));
    // The report shows first, then what lies under it.
    requestAnimationFrame(() => setTimeout(lay, 0, page.mark?.(payload) ?? {}, box, hosts.files));
  } catch {
    box.textContent = lost;
  }
}
