import { useHeader } from '../../../trelliskit/screens/header';
import { EmptyView } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useMount } from '../../../trelliskit/service/hooks';
import { useBottomInset } from '../../../trelliskit/views';
import { HtmlView } from '../../../trelliskit/web/htmlView';

export function FaceRecognitionIntroduce() {
  const { launchText, host } = useService();
  const bottomInset = useBottomInset();
  useHeader({ title: '身份认证介绍' });
  useMount(() => () => host.emit('FaceRecognitionKey'));
  const url = launchText('face_introduce_url');
  return url ? (
    <HtmlView url={url} javaScriptEnabled style={{ paddingBottom: bottomInset }} />
  ) : (
    <EmptyView />
  );
}
