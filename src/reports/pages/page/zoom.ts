/**
 * Zooms an element by the factor `targetZoom`. If the content then overflows, the zoom is reduced, but never below 1.
 * The callback `getOverflowRatio` must return the content's width divided by the available width.
 */
export function zoomIn(element: HTMLElement, targetZoom: number, getOverflowRatio: () => number): void {
  let zoom = targetZoom;
  // Try several times: each zoom change reflows the content, so the content may still overflow after one reduction.
  for (let attempt = 0; attempt < 8; attempt++) {
    element.style.setProperty('zoom', String(zoom));
    // Elements that must keep their size, such as the watermark, divide their lengths by `--zoom`.
    element.style.setProperty('--zoom', String(zoom));
    const overflowRatio = zoom > 1 ? getOverflowRatio() : 1;
    if (overflowRatio <= 1) return;
    zoom = Math.max(1, zoom / overflowRatio);
  }
}
