export const svgDataUrl = (svg: string) => `data:image/svg+xml,${encodeURIComponent(svg)}`;

export const createSvgUrl = (width: number, height: number, shapes: string) =>
  svgDataUrl(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`,
  );

/** Returns SVG bars that look like lines of text, each with the given position and width. */
export const textLineShapes = (
  color: string,
  lines: readonly (readonly [x: number, y: number, width: number])[],
) =>
  lines
    .map(([x, y, width]) => `<rect x="${x}" y="${y}" width="${width}" height="6" rx="3" fill="${color}"/>`)
    .join('');
