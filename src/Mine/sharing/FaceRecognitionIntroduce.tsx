import { useMount } from '../../trelliskit/data';
import { host } from '../../trelliskit/host';
import { HtmlView } from '../../trelliskit/htmlView';
import { useHeader } from '../../trelliskit/service';
import { launchText } from '../../trelliskit/session';
import { EmptyView } from '../../trelliskit/views';

export function FaceRecognitionIntroduce() {
  useHeader({ title: '身份认证介绍' });
  useMount(() => () => host.emit('FaceRecognitionKey'));
  const url = launchText('face_introduce_url');
  return url ? <HtmlView url={url} scripts /> : <EmptyView />;
}
