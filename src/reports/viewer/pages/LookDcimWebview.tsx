import { useHeader } from '../../../trelliskit/screens/service';
import { EmptyView } from '../../../trelliskit/views';
import { HtmlView } from '../../../trelliskit/web/htmlView';

interface Parameters {
  route: { params: { imageUrl: string } };
}

/** A report's images, on a page of the hospital's own. */
export function LookDcimWebview({ route }: Parameters) {
  const { imageUrl } = route.params;
  useHeader({ title: '查看影像' });
  if (!/^https?:\/\//i.test(imageUrl)) return <EmptyView title="暂无影像" />;
  return <HtmlView url={imageUrl} scripts />;
}
