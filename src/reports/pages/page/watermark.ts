const words = '电子版报告仅供参考，请以医院纸质报告单为准';

const across = 'position:fixed;left:0;width:100%;pointer-events:none;';

function layer(style: string, text = ''): void {
  const element = document.createElement('div');
  element.style.cssText = across + style;
  element.textContent = text;
  document.body.appendChild(element);
}

/**
 * Converts a length in screen points to a CSS length that is unaffected by zooming. `--point` is the number of CSS
 * pixels per screen point. On a phone, this number is about 2.6 for a page that has no viewport tag.
 */
const points = (length: number) => `calc(${length}px*var(--point,2.6)/var(--zoom,1))`;

/**
 * Covers the window with a watermark image that doesn't scroll. The image is faded by default. If `notice` is true, the
 * image has full opacity and a disclaimer appears at the bottom.
 */
export function layPicture(address: string, notice = false): void {
  layer(
    `top:0;height:100%;opacity:${notice ? 1 : 0.3};mix-blend-mode:multiply;background:url("${encodeURI(address)}")`,
  );
  if (notice) {
    layer(
      `bottom:0;height:${points(40)};line-height:${points(30)};text-align:center;font-size:${points(13)};color:#333;background:#fff`,
      words,
    );
    document.body.style.paddingBottom = points(40); // keeps the disclaimer from covering the end of the report
  }
}

/**
 * Sets a repeating watermark as the background of the given elements. The watermark shows `text` at an angle. If `logo`
 * is given, a faint logo appears behind the text.
 */
export function layTile(under: HTMLElement[], text: string, logo?: string): void {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 240;
  const pen = canvas.getContext('2d');
  if (!pen) return;

  const draw = (image?: HTMLImageElement) => {
    if (image) {
      const scale = image.width < image.height ? 200 / image.height : 150 / image.width;
      pen.globalAlpha = 0.15;
      pen.drawImage(image, 35, 0, image.width * scale, image.height * scale);
    }
    pen.rotate(0.6);
    pen.translate(60, 66);
    pen.globalAlpha = logo ? 0.7 : 0.4;
    pen.fillStyle = '#d2d2d2';
    pen.textAlign = 'center';
    pen.font = '24px 宋体';
    const tooLong = pen.measureText(text).width / 190;
    if (tooLong > 1) pen.font = `${24 / tooLong}px 宋体`;
    pen.fillText(text, 80, 0);
    const tile = `url(${canvas.toDataURL()})`;
    for (const element of under) element.style.backgroundImage = tile;
  };

  if (!logo) {
    draw();
    return;
  }
  const image = new Image();
  image.crossOrigin = 'anonymous'; // without this, a cross-origin image taints the canvas and `toDataURL` throws
  image.onload = () => draw(image);
  image.src = logo;
}
