import { useLoad } from '../../trelliskit/data';
import { HtmlView, pageOf } from '../../trelliskit/htmlView';
import { ProtocolTemplateService } from '../../trelliskit/protocolTemplate';
import { useHeader } from '../../trelliskit/service';
import { colors } from '../../trelliskit/theme';
import { Loaded } from '../../trelliskit/views';

/** The agreement on record sharing; whether it is accepted is the host's to ask. */
export function MRAuthoInformedConsentPage() {
  useHeader({ title: '跨院病历授权病历服务协议' });
  const template = useLoad(() => ProtocolTemplateService.getUserProtocolTemplate('10243_1'), []);
  return (
    <Loaded load={template}>
      {({ content }) => <HtmlView html={pageOf(content)} style={{ backgroundColor: colors.card }} />}
    </Loaded>
  );
}
