import { Dimensions } from 'react-native';
import type { Service } from '../../trelliskit/service';
import { phoneZoomOf } from '../../trelliskit/web/viewport';
import { noticeOnReports } from '../rules';

/**
 * Inserts the edition's notice, if any, at the top of a report's HTML. The font size is divided by the page's zoom
 * factor, so that the text is always 12 points on screen.
 */
export function withNotice(service: Service, pageHtml: string): string {
  const noticeText = noticeOnReports(service);
  if (!noticeText) return pageHtml;
  const fontSize = 12 / phoneZoomOf(pageHtml, Dimensions.get('window').width);
  const style = `font-size:calc(${fontSize}px/var(--zoom,1));line-height:2;text-align:center;color:#BE6131;background:#FEF6D6`;
  return pageHtml.replace(/<body[^>]*>/i, bodyTag => `${bodyTag}<div style="${style}">${noticeText}</div>`);
}
