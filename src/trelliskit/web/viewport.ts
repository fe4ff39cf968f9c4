/**
 * Returns a page's initial zoom on a phone: the scale in its viewport tag or, without that tag, the scale that fits 980
 * px.
 */
export function phoneZoom(html: string, screenWidth: number): number {
  const viewport = /<meta name="viewport" content="([^"]*)"/.exec(html)?.[1];
  if (viewport === undefined) return screenWidth / 980;
  return Number(/initial-scale=([\d.]+)/.exec(viewport)?.[1] ?? 1);
}
