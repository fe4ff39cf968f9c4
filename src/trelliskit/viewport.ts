/** How a phone lays out a page at first: as wide as its viewport line asks for, then shrunk to the screen. */
export function phoneLayout(html: string, screenWidth: number): { width: number; scale: number } {
  const viewport = /<meta name="viewport" content="([^"]*)"/.exec(html)?.[1];
  const scale =
    viewport === undefined ? screenWidth / 980 : Number(/initial-scale=([\d.]+)/.exec(viewport)?.[1] ?? 1);
  return { width: Math.round(screenWidth / scale), scale };
}
