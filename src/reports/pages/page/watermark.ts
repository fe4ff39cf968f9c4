const disclaimer = '电子版报告仅供参考，请以医院纸质报告单为准';

const fullWidthStyle = 'position:fixed;left:0;width:100%;pointer-events:none;';

function addLayer(style: string, text = ''): void {
  const element = document.createElement('div');
  element.style.cssText = fullWidthStyle + style;
  element.textContent = text;
  document.body.appendChild(element);
}

/**
 * Converts a length in screen points to a CSS length that is unaffected by zooming. `--point` is the number of CSS
 * pixels per screen point. On a phone, this number is about 2.6 for a page that has no viewport tag.
 */
const pointsToCss = (length: number) => `calc(${length}px*var(--point,2.6)/var(--zoom,1))`;

/**
 * Covers the window with a watermark image that doesn't scroll. The image is faded by default. If `hasDisclaimer` is
 * true, the image has full opacity and a disclaimer appears at the bottom.
 */
export function addWatermarkImage(url: string, hasDisclaimer = false): void {
  addLayer(
    `top:0;height:100%;opacity:${hasDisclaimer ? 1 : 0.3};mix-blend-mode:multiply;background:url("${encodeURI(url)}")`,
  );
  if (hasDisclaimer) {
    addLayer(
      `bottom:0;height:${pointsToCss(40)};line-height:${pointsToCss(30)};text-align:center;font-size:${pointsToCss(13)};color:#333;background:#fff`,
      disclaimer,
    );
    document.body.style.paddingBottom = pointsToCss(40); // keeps the disclaimer from covering the end of the report
  }
}

/**
 * Sets a repeating watermark as the background of the given elements. The watermark shows `text` at an angle. If `logo`
 * is given, a faint logo appears behind the text.
 */
export function addTiledWatermark(elements: HTMLElement[], text: string, logo?: string): void {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 240;
  const context = canvas.getContext('2d');
  if (!context) return;

  const draw = (image?: HTMLImageElement) => {
    if (image) {
      const scale = image.width < image.height ? 200 / image.height : 150 / image.width;
      context.globalAlpha = 0.15;
      context.drawImage(image, 35, 0, image.width * scale, image.height * scale);
    }
    context.rotate(0.6);
    context.translate(60, 66);
    context.globalAlpha = logo ? 0.7 : 0.4;
    context.fillStyle = '#d2d2d2';
    context.textAlign = 'center';
    context.font = '24px 宋体';
    const widthRatio = context.measureText(text).width / 190;
    if (widthRatio > 1) context.font = `${24 / widthRatio}px 宋体`;
    context.fillText(text, 80, 0);
    const backgroundImage = `url(${canvas.toDataURL()})`;
    for (const element of elements) element.style.backgroundImage = backgroundImage;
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
