/**
 * Returns a page's initial zoom on a phone, taken from the page's viewport tag. Without that tag, a phone lays the page
 * out 980 px wide and scales it to fit the screen.
 */
export function phoneZoom(html: string, screenWidth: number): number {
  const viewport = /<meta name="viewport" content="([^"]*)"/.exec(html)?.[1];
  if (viewport === undefined) return screenWidth / 980;
  return Number(/initial-scale=([\d.]+)/.exec(viewport)?.[1] ?? 1);
}
