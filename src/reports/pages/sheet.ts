import { head, type Viewport } from './head';
import { Html, html } from './page/html';
import { styles } from './pages.generated';

/** Pixels of the page for a point of the screen: web views zoom pages out at first, as their viewport says. */
const points: Record<string, number> = { sheet: 2, structured: 2.5, physical: 1 / 0.6, internet: 1 };

interface Sheet {
  title: string;
  viewport?: Viewport;
  /** Pixels of a root unit. */
  root?: number;
  /** What the page's script reads of its document. */
  data?: Html;
  script: string;
}

/** The start of a document with sheets of ours: on phones they read as a list, on larger screens as on paper. */
export function sheetStart({ title, viewport = 'sheet', root = 100, data, script }: Sheet): Html {
  const point = points[viewport] ?? 1;
  const phone = `(max-width:${600 * point - 1}px)`;
  return html`<!DOCTYPE html>
<html lang="zh-CN" style="--point:${point};--root:${root}px"${data}><head>${head({ title, viewport, script })}<style>${new Html(styles.base)}</style><style media="not all and ${phone}">${new Html(styles.paper)}</style><style media="${phone}">${new Html(styles.phone)}</style></head>`;
}

// The payload is data that no browser runs: the page's own scripts read it and draw.
export const payloadStarts = new Html('<script type="application/json" id="payload">');
export const payloadEnds = new Html('</script>');
