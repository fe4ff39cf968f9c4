/** Zooms an element to `wanted`, or as far as possible without overflowing the page. The text reflows. */
export function zoomIn(element: HTMLElement, wanted: number, excess: () => number): void {
  let zoom = wanted;
  // Margins don't scale with the text, so the first estimate may still overflow.
  for (let tries = 0; tries < 8; tries++) {
    element.style.setProperty('zoom', String(zoom));
    element.style.setProperty('--zoom', String(zoom)); // for elements that must keep their size
    const over = zoom > 1 ? excess() : 1;
    if (over <= 1) return;
    zoom = Math.max(1, zoom / over);
  }
}
