/**
 * Zooms an element by the factor `wanted`. If the content then overflows, the zoom is reduced, but never below 1.
 * The callback `excess` must return the content's width divided by the available width.
 */
export function zoomIn(element: HTMLElement, wanted: number, excess: () => number): void {
  let zoom = wanted;
  // Try several times: each zoom change reflows the content, so the content may still overflow after one reduction.
  for (let tries = 0; tries < 8; tries++) {
    element.style.setProperty('zoom', String(zoom));
    // Elements that must keep their size, such as the watermark, divide their lengths by `--zoom`.
    element.style.setProperty('--zoom', String(zoom));
    const over = zoom > 1 ? excess() : 1;
    if (over <= 1) return;
    zoom = Math.max(1, zoom / over);
  }
}
