import { Dimensions } from 'react-native';
import { phoneZoom } from '../../trelliskit/web/viewport';
import { noticeOnReports } from '../rules';

/** Puts above a report what its edition says of all of them, in 12 points however far the phone zooms the page out. */
export function withNotice(page: string): string {
  const text = noticeOnReports();
  if (!text) return page;
  const size = 12 / phoneZoom(page, Dimensions.get('window').width);
  const style = `font-size:calc(${size}px/var(--zoom,1));line-height:2;text-align:center;color:#BE6131;background:#FEF6D6`;
  return page.replace(/<body[^>]*>/i, start => `${start}<div style="${style}">${text}</div>`);
}
