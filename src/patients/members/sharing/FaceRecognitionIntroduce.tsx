import { host } from '../../../trelliskit/host';
import { useHeader } from '../../../trelliskit/screens/header';
import { EmptyView } from '../../../trelliskit/screens/states';
import { launchText } from '../../../trelliskit/session';
import { useMount } from '../../../trelliskit/session/hooks';
import { HtmlView } from '../../../trelliskit/web/htmlView';

export function FaceRecognitionIntroduce() {
  useHeader({ title: '身份认证介绍' });
  useMount(() => () => host.emit('FaceRecognitionKey'));
  const url = launchText('face_introduce_url');
  return url ? <HtmlView url={url} scripts /> : <EmptyView />;
}
