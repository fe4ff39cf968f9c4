/** Zooms in as far as nothing leaves the page; lines break anew. Answers with the zoom that it found. */
export function zoomIn(element: HTMLElement, wanted: number, excess: () => number): number {
  const set = (zoom: number) => {
    element.style.setProperty('zoom', String(zoom));
    element.style.setProperty('--zoom', String(zoom)); // for what shall keep its size
    return zoom;
  };
  set(wanted);
  const over = wanted > 1 ? excess() : 1;
  return over > 1 ? set(Math.max(1, wanted / over)) : wanted;
}
