import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { ProtocolTemplateService } from '../../../trelliskit/service/protocolTemplate';
import { colors } from '../../../trelliskit/views/theme';
import { HtmlView, htmlPage } from '../../../trelliskit/web/htmlView';

/** The agreement on record sharing; whether it is accepted is the host's to ask. */
export function MRAuthoInformedConsentPage() {
  const service = useService();
  useHeader({ title: '跨院病历授权病历服务协议' });
  const template = useLoad(() => ProtocolTemplateService.getUserProtocolTemplate(service, '10243_1'), []);
  return (
    <Loaded load={template}>
      {({ content }) => <HtmlView html={htmlPage(content)} style={{ backgroundColor: colors.card }} />}
    </Loaded>
  );
}
