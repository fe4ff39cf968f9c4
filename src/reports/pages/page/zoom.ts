/** Zooms in as far as nothing leaves the page; lines break anew. */
export function zoomIn(element: HTMLElement, wanted: number, excess: () => number): void {
  let zoom = wanted;
  // Margins don't grow with the print, so that a first guess may still be too much.
  for (let tries = 0; tries < 8; tries++) {
    element.style.setProperty('zoom', String(zoom));
    element.style.setProperty('--zoom', String(zoom)); // for what shall keep its size
    const over = zoom > 1 ? excess() : 1;
    if (over <= 1) return;
    zoom = Math.max(1, zoom / over);
  }
}
