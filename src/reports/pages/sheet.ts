import { head, type Viewport } from './head';
import { Html, html } from './page/html';
import { styles } from './pages.generated';

/**
 * The number of CSS pixels per screen point for each viewport preset. The number is the inverse of the initial zoom.
 */
const points: Record<string, number> = { sheet: 2, structured: 2.5, physical: 1 / 0.6, internet: 1 };

interface Sheet {
  title: string;
  viewport?: Viewport;
  /** Pixels per rem. */
  root?: number;
  /** Data attributes for the root element. The page's script reads these attributes. */
  data?: Html;
  script: string;
}

/**
 * Returns the start of an HTML document for the app's own report sheets, with styles for phones and for larger screens.
 */
export function sheetStart({ title, viewport = 'sheet', root = 100, data, script }: Sheet): Html {
  const point = points[viewport] ?? 1;
  const phone = `(max-width:${600 * point - 1}px)`;
  return html`<!DOCTYPE html>
<html lang="zh-CN" style="--point:${point};--root:${root}px"${data}><head>${head({ title, viewport, script })}<style>${new Html(styles.base)}</style><style media="not all and ${phone}">${new Html(styles.paper)}</style><style media="${phone}">${new Html(styles.phone)}</style></head>`;
}

// The payload is embedded as JSON, which browsers don't execute. The page's script reads and renders the payload.
export const payloadStarts = new Html('<script type="application/json" id="payload">');
export const payloadEnds = new Html('</script>');
