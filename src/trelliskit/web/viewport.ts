/** How far a phone zooms a page out at first: to what its viewport line says, or until 980 points fit. */
export function phoneZoom(html: string, screenWidth: number): number {
  const viewport = /<meta name="viewport" content="([^"]*)"/.exec(html)?.[1];
  if (viewport === undefined) return screenWidth / 980;
  return Number(/initial-scale=([\d.]+)/.exec(viewport)?.[1] ?? 1);
}
