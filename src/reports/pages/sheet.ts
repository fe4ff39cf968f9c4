import { head, type Viewport } from './head';
import { Html, html } from './page/html';
import { styles } from './pages.generated';

/**
 * The number of CSS pixels per screen point, by viewport preset (see `head.ts`). Each value is 1 divided by the
 * preset's `initial-scale`.
 */
const points: Record<string, number> = { sheet: 2, structured: 2.5, physical: 1 / 0.6, internet: 1 };

interface Sheet {
  title: string;
  viewport?: Viewport;
  /** CSS pixels per rem in the paper layout, which large screens use. The phone layout ignores this value. */
  root?: number;
  /** Data attributes for the root element. The page's script reads these attributes. */
  data?: Html;
  script: string;
}

/**
 * Returns the start of a report page's HTML, up to the end of `<head>`. The head includes styles for phones and for
 * larger screens.
 */
export function sheetStart({ title, viewport = 'sheet', root = 100, data, script }: Sheet): Html {
  const point = points[viewport] ?? 1;
  const phone = `(max-width:${600 * point - 1}px)`;
  return html`<!DOCTYPE html>
<html lang="zh-CN" style="--point:${point};--root:${root}px"${data}><head>${head({ title, viewport, script })}<style>${new Html(styles.base)}</style><style media="not all and ${phone}">${new Html(styles.paper)}</style><style media="${phone}">${new Html(styles.phone)}</style></head>`;
}

// These tags enclose the report's data (the payload) as JSON. The browser doesn't execute JSON; the page's own script
// reads the data and renders it.
export const payloadStarts = new Html('<script type="application/json" id="payload">');
export const payloadEnds = new Html('</script>');
