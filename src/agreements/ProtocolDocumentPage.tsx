import { useEffect } from 'react';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { EmptyView, Loaded } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { ProtocolTemplateService } from '../trelliskit/service/protocolTemplate';
import { useBottomInset } from '../trelliskit/views';
import { colors } from '../trelliskit/views/theme';
import { createHtmlPage, HtmlView } from '../trelliskit/web/htmlView';
import { notifiesOfReadDocuments } from './rules';

/** Shows the user agreement if `moduleName` is "ServiceAgreement". Otherwise shows the privacy policy. */
export function ProtocolDocumentPage() {
  const service = useService();
  const bottomInset = useBottomInset();
  const isAgreement = service.launchText('moduleName') === 'ServiceAgreement';
  const templateCode = isAgreement ? '10133_1' : '10133_2';
  const title = isAgreement ? '用户服务协议' : '隐私政策';
  useHeader({ title });

  const template = useLoad(
    () => ProtocolTemplateService.getUserProtocolTemplate(service, templateCode),
    [templateCode],
  );
  const { data: loadedTemplate } = template;
  // biome-ignore lint/correctness/useExhaustiveDependencies: reloads must not report the same document again
  useEffect(() => {
    if (!loadedTemplate?.content || !notifiesOfReadDocuments(service) || !service.launchText('userId'))
      return;
    ProtocolTemplateService.confirmUserProtocolTemplate(service, loadedTemplate).then(isConfirmed => {
      if (isConfirmed) service.host.app?.updatePrivacyPolicyIsReadedStatus?.(templateCode);
    });
  }, [service, loadedTemplate?.informedTemplateId, templateCode]);

  return (
    <Loaded load={template}>
      {({ content }) =>
        content ? (
          <HtmlView
            html={createHtmlPage(content)}
            label={title}
            style={{ paddingBottom: bottomInset, backgroundColor: colors.card }}
          />
        ) : (
          <EmptyView />
        )
      }
    </Loaded>
  );
}
