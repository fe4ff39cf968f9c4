import { useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { EmptyView } from '../../../trelliskit/screens/states';
import { useBottomInset } from '../../../trelliskit/views';
import { HtmlView } from '../../../trelliskit/web/htmlView';

/** Shows a report's medical images in the hospital's own web page. */
export function LookDcimWebview({ route }: ScreenProps<'LookDcimWebview'>) {
  const { imageUrl } = route.params;
  const bottomInset = useBottomInset();
  useHeader({ title: '查看影像' });
  if (!/^https?:\/\//i.test(imageUrl)) return <EmptyView title="暂无影像" />;
  return <HtmlView url={imageUrl} javaScriptEnabled style={{ paddingBottom: bottomInset }} />;
}
