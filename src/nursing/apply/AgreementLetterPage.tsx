import { useRef } from 'react';
import { View } from 'react-native';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { type ProtocolTemplate, ProtocolTemplateService } from '../../trelliskit/service/protocolTemplate';
import { Button, Footer } from '../../trelliskit/views';
import { hasText } from '../../trelliskit/web/consent';
import { createHtmlPage, HtmlView } from '../../trelliskit/web/htmlView';
import { CONSENT_LETTER_CODE } from '../home/consent';

const TITLE = '护理服务知情同意书';

/** Shows the consent letter for a nurse's visit, with a button to agree. Going back doesn't count as consent. */
export function AgreementLetterPage({ route }: ScreenProps<'AgreementLetterPage'>) {
  const service = useService();
  const closeScreen = useCloseScreen();
  const hasAgreed = useRef(false);
  useHeader({ title: TITLE });
  const agree = (template: ProtocolTemplate) => {
    if (hasAgreed.current) return;
    hasAgreed.current = true;
    const { callBack } = route.params ?? {};
    // `closeScreen()` returns false if the user has already left the page. In that case, record no consent.
    if (callBack && !closeScreen()) return;
    ProtocolTemplateService.confirmUserProtocolTemplate(service, template);
    if (callBack) callBack();
    else closeOrReturnToPush(service);
  };
  const letter = useLoad(async () => {
    const result = await ProtocolTemplateService.getUserProtocolTemplate(service, CONSENT_LETTER_CODE);
    // An empty consent letter is accepted automatically.
    if (result.ok && result.data && !hasText(result.data)) agree(result.data);
    return result;
  }, []);
  return (
    <Loaded load={letter} emptyView={<EmptyView />}>
      {template =>
        hasText(template) ? (
          <>
            <HtmlView html={createHtmlPage(template.content)} label={TITLE} />
            <Footer>
              <Button text={`我已阅读并同意《${TITLE}》`} kind="main" wide onPress={() => agree(template)} />
            </Footer>
          </>
        ) : (
          <View />
        )
      }
    </Loaded>
  );
}
