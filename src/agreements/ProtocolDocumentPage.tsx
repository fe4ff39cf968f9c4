import { useEffect } from 'react';
import { host } from '../trelliskit/host';
import { ProtocolTemplateService } from '../trelliskit/request/protocolTemplate';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { EmptyView, Loaded } from '../trelliskit/screens/states';
import { isEdition, launchText } from '../trelliskit/session';
import { colors } from '../trelliskit/views/theme';
import { HtmlView, htmlPage } from '../trelliskit/web/htmlView';

/** The service agreement in the service of that name, the privacy policy anywhere else. */
export function ProtocolDocumentPage() {
  const isAgreement = launchText('moduleName') === 'ServiceAgreement';
  const templateCode = isAgreement ? '10133_1' : '10133_2';
  const title = isAgreement ? '用户服务协议' : '隐私政策';
  useHeader({ title });

  const template = useLoad(
    () => ProtocolTemplateService.getUserProtocolTemplate(templateCode),
    [templateCode],
  );
  const { data } = template;
  useEffect(() => {
    if (!data?.content || isEdition('RILOM') || !launchText('userId')) return;
    ProtocolTemplateService.confirmUserProtocolTemplate(data).then(confirmed => {
      if (confirmed) host.app?.updatePrivacyPolicyIsReadedStatus?.(templateCode);
    });
  }, [data, templateCode]);

  return (
    <Loaded load={template}>
      {({ content }) =>
        content ? (
          <HtmlView html={htmlPage(content)} label={title} style={{ backgroundColor: colors.card }} />
        ) : (
          <EmptyView />
        )
      }
    </Loaded>
  );
}
