/**
 * Returns the zoom at which a phone first shows an HTML page. The page's viewport tag sets this zoom. If the page has
 * no viewport tag, a phone treats the page as 980 px wide and scales it to fit the screen.
 */
export function phoneZoomOf(html: string, screenWidth: number): number {
  const viewport = /<meta name="viewport" content="([^"]*)"/.exec(html)?.[1];
  if (viewport === undefined) return screenWidth / 980;
  return Number(/initial-scale=([\d.]+)/.exec(viewport)?.[1] ?? 1);
}
