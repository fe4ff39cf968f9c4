import { head, type Viewport } from './head';
import { Html, html } from './page/html';
import { styles } from './pages.generated';

/**
 * The number of CSS pixels per screen point, for each viewport in `head.ts` that sets an initial scale. Each value is
 * `1 / initial-scale`.
 */
const viewportPixelsPerPoint: Record<string, number> = {
  sheet: 2,
  structured: 2.5,
  physical: 1 / 0.6,
  internet: 1,
};

interface PageStartOptions {
  title: string;
  viewport?: Viewport;
  /** The root font size (1rem) in CSS pixels. It applies only on large screens; the styles for phones ignore it. */
  rootFontSize?: number;
  /** Data attributes for the root element. The page's script reads these attributes. */
  dataAttributes?: Html;
  scriptName: string;
}

/**
 * Returns the start of a report page's HTML, up to the end of `<head>`. The head includes styles for phones and for
 * larger screens.
 */
export function pageStart({
  title,
  viewport = 'sheet',
  rootFontSize = 100,
  dataAttributes,
  scriptName,
}: PageStartOptions): Html {
  const pixelsPerPoint = viewportPixelsPerPoint[viewport] ?? 1;
  const phoneMediaQuery = `(max-width:${600 * pixelsPerPoint - 1}px)`;
  return html`<!DOCTYPE html>
<html lang="zh-CN" style="--point:${pixelsPerPoint};--root:${rootFontSize}px"${dataAttributes}><head>${head({ title, viewport, scriptName })}<style>${new Html(styles.base)}</style><style media="not all and ${phoneMediaQuery}">${new Html(styles.paper)}</style><style media="${phoneMediaQuery}">${new Html(styles.phone)}</style></head>`;
}

// A report page embeds its data as JSON between these two tags. The page's script reads the JSON to render the report.
// The `type` attribute stops the browser from running the JSON as code.
export const payloadStartTag = new Html('<script type="application/json" id="payload">');
export const payloadEndTag = new Html('</script>');
