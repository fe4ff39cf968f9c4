import { useEffect } from 'react';
import { View } from 'react-native';
import { host } from '../../../trelliskit/host';
import { ask, busy, show } from '../../../trelliskit/overlay';
import { reasonOf } from '../../../trelliskit/request';
import { ProtocolTemplateService } from '../../../trelliskit/request/protocolTemplate';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { session } from '../../../trelliskit/session';
import { Button, ButtonRow } from '../../../trelliskit/views';
import { colors, themedStyles } from '../../../trelliskit/views/theme';
import { HtmlView, pageOf } from '../../../trelliskit/web/htmlView';
import { asksForConsent } from '../../rules';

const EMPTY = ['', '<p></p>', '<p><br></p>'];

/**
 * Shows the hospital's notice on consultations, where the edition has one, and again for another hospital. Who doesn't
 * agree to it leaves the service.
 */
export function useConsent(hospitalNo?: string) {
  useEffect(() => {
    if (!hospitalNo || !asksForConsent()) return;
    let gone = false;
    askForConsent(() => gone);
    return () => {
      gone = true;
    };
  }, [hospitalNo]);
}

async function askForConsent(isGone: () => boolean): Promise<void> {
  const answer = await busy(ProtocolTemplateService.getUserProtocolTemplate('000001_1'));
  if (isGone()) return;
  if (!answer.ok || !answer.data) {
    const text = answer.ok ? '未能获取到服务须知' : reasonOf(answer);
    const pressed = await ask({ text, buttons: ['离开', '重新加载'] });
    return pressed === 1 ? askForConsent(isGone) : closeOrReturnToPush();
  }
  const content = answer.data.content ?? '';
  const agreed =
    EMPTY.includes(content) ||
    (await show<boolean>(close => <Notice html={content} answer={close} />, { mustAnswer: true }));
  session.features = 'PatientCounseling';
  host.reportUsage(`RN_PatientCounseling_${agreed ? 'Agree' : 'Disagree'}`);
  if (!agreed) closeOrReturnToPush();
  else ProtocolTemplateService.confirmUserProtocolTemplate(answer.data);
}

function Notice({ html, answer }: { html: string; answer(agreed: boolean): void }) {
  const themed = useNoticeStyles();
  return (
    <View style={themed.panel}>
      <HtmlView html={pageOf(html)} />
      <View style={themed.buttons}>
        <ButtonRow>
          <Button text="我要离开" press={() => answer(false)} />
          <Button text="同意以上内容" kind="main" press={() => answer(true)} />
        </ButtonRow>
      </View>
    </View>
  );
}

const useNoticeStyles = themedStyles(() => ({
  panel: {
    width: '77.6%',
    height: 482,
    maxHeight: '90%',
    borderRadius: 14,
    backgroundColor: colors.card,
    overflow: 'hidden',
  },
  buttons: { padding: 12, borderTopWidth: 1, borderColor: colors.line },
}));
