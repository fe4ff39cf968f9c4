import { fieldsOf, matchesCode, textOf } from '../../trelliskit/rules/json';

/** Returns an HTML page that shows one image at full width. */
const createImageHtmlPage = (imageUrl: string, altText = ''): string =>
  `<!DOCTYPE html><html lang="zh-CN"><head><meta charset="UTF-8"><meta name="viewport" content="width=device-width, initial-scale=0.5, maximum-scale=3"><style>*{margin:0}html{background:#fff}img{display:block;width:100%}</style></head><body><img src="${imageUrl}" alt="${altText}"></body></html>`;

/** The base64 prefixes of JPEG, PNG, GIF, WebP and BMP files. */
const imagePrefixPattern = /^(\/9j\/|iVBOR|R0lGOD|UklGR|Qk)/;

/**
 * Returns an HTML page that shows the base64 image in `raw.reportValue`, or `undefined` if that field is empty. Throws
 * if the data isn't in a known image format, because a web view would just show a blank page.
 */
export function pictureHtmlPageOf(raw: unknown): string | undefined {
  const base64 = textOf(fieldsOf(raw).reportValue)
    .replace(/^data:.*?,/, '')
    .replace(/[^A-Za-z0-9+/=]/g, '');
  if (!base64) return undefined;
  if (!imagePrefixPattern.test(base64)) throw new TypeError('no picture');
  return createImageHtmlPage(`data:image/jpeg;base64,${base64}`);
}

function createPlaceholderImageUrl(color: string, iconSvg: string, title: string, lines: string[]): string {
  const textLines = lines.map(
    (line, lineIndex) =>
      `<text x="413" y="${656 + lineIndex * 52}" font-size="32" fill="#5b6470">${line}</text>`,
  );
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 826 1169" font-family="sans-serif" text-anchor="middle"><rect width="826" height="1169" fill="#fff"/><g fill="none" stroke="${color}" stroke-width="14" stroke-linecap="round" stroke-linejoin="round"><circle cx="413" cy="380" r="104"/>${iconSvg}</g><text x="413" y="580" font-size="48" font-weight="bold" fill="#1f2329">${title}</text>${textLines.join('')}</svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

/** Placeholder images for an uploaded document that is under review or was rejected. */
const AuditStatusImages = {
  examineImg: createPlaceholderImageUrl('#b45309', '<path d="M413 320v64l44 28"/>', '资料审核中', [
    '您上传的资料正在审核',
    '审核通过后即可查看',
  ]),
  failureImg: createPlaceholderImageUrl(
    '#c8201d',
    '<path d="M376 343l74 74M450 343l-74 74"/>',
    '审核未通过',
    ['您上传的资料未通过审核', '请核对后重新上传'],
  ),
};

/** Returns the page shown instead of an uploaded photo that is under review or was rejected. */
export const auditStatusHtmlPageOf = ({ auditStatus }: { auditStatus?: unknown }) =>
  matchesCode(auditStatus, '3')
    ? createImageHtmlPage(AuditStatusImages.failureImg, '审核未通过')
    : createImageHtmlPage(AuditStatusImages.examineImg, '资料审核中');
