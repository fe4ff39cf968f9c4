/**
 * Zooms an element by the factor `wanted`. If the content then overflows, reduces the zoom, but never below 1. `excess`
 * returns the ratio of content width to available width.
 */
export function zoomIn(element: HTMLElement, wanted: number, excess: () => number): void {
  let zoom = wanted;
  // The content reflows at each zoom, so one reduction may not remove the overflow.
  for (let tries = 0; tries < 8; tries++) {
    element.style.setProperty('zoom', String(zoom));
    element.style.setProperty('--zoom', String(zoom)); // fixed-size elements divide their lengths by `--zoom`
    const over = zoom > 1 ? excess() : 1;
    if (over <= 1) return;
    zoom = Math.max(1, zoom / over);
  }
}
