import { ProtocolTemplateService } from '../../../trelliskit/request/protocolTemplate';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { Loaded } from '../../../trelliskit/screens/states';
import { colors } from '../../../trelliskit/views/theme';
import { HtmlView, htmlPage } from '../../../trelliskit/web/htmlView';

/** The agreement on record sharing; whether it is accepted is the host's to ask. */
export function MRAuthoInformedConsentPage() {
  useHeader({ title: '跨院病历授权病历服务协议' });
  const template = useLoad(() => ProtocolTemplateService.getUserProtocolTemplate('10243_1'), []);
  return (
    <Loaded load={template}>
      {({ content }) => <HtmlView html={htmlPage(content)} style={{ backgroundColor: colors.card }} />}
    </Loaded>
  );
}
