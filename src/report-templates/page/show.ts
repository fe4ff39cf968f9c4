import { html, textOf } from './html';
import type { AnyPage, Height, Mark } from './page';
import { listOf } from './values';
import { layPicture, layTile } from './watermark';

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

/** Heights and the first zoom follow from widths, which are known before anything is drawn: so it is laid out once. */
function heightOf(box: HTMLElement, { ratio, of, fixed }: Height): { height?: string; minHeight?: string } {
  const page = document.body.offsetWidth;
  const widths = { page, page90: page * 0.9, each: box.offsetWidth * 0.9, own: box.offsetWidth };
  const height = widths[of ?? 'own'] * ratio;
  return fixed ? { height: `${Math.round(height)}px` } : { minHeight: `${height}px` };
}

function zoomOut(box: HTMLElement): void {
  const excess = box.offsetWidth / document.documentElement.clientWidth;
  if (excess > 1) document.body.style.setProperty('zoom', String(1 / excess));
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
    const style = height ? heightOf(box, height) : {};
    zoomOut(box);
    box.innerHTML = html`${page.draw(payload, hosts)}`.markup || lost;
    const sheets = height?.of === 'each' ? Array.from(box.querySelectorAll<HTMLElement>('.sheet')) : [box];
    for (const sheet of sheets) Object.assign(sheet.style, style);
    // The report shows first, then what lies under it.
    requestAnimationFrame(() => setTimeout(lay, 0, page.mark?.(payload) ?? {}, box, hosts.files));
  } catch {
    box.textContent = lost;
  }
}
