import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { ProtocolTemplateService } from '../../../trelliskit/service/protocolTemplate';
import { useBottomInset } from '../../../trelliskit/views';
import { colors } from '../../../trelliskit/views/theme';
import { createHtmlPage, HtmlView } from '../../../trelliskit/web/htmlView';

/** Shows the record sharing agreement. The host is responsible for prompting the user to accept it. */
export function MRAuthoInformedConsentPage() {
  const service = useService();
  const bottomInset = useBottomInset();
  useHeader({ title: '跨院病历授权病历服务协议' });
  const agreement = useLoad(() => ProtocolTemplateService.getUserProtocolTemplate(service, '10243_1'), []);
  return (
    <Loaded load={agreement}>
      {({ content }) => (
        <HtmlView
          html={createHtmlPage(content)}
          style={{ paddingBottom: bottomInset, backgroundColor: colors.card }}
        />
      )}
    </Loaded>
  );
}
