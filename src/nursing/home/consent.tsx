import { StyleSheet, View } from 'react-native';
import { ask, show } from '../../trelliskit/overlay';
import { reasonOf } from '../../trelliskit/request';
import { type ProtocolTemplate, ProtocolTemplateService } from '../../trelliskit/request/protocolTemplate';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { launchText } from '../../trelliskit/session';
import { Button, ButtonRow } from '../../trelliskit/views';
import { colors } from '../../trelliskit/views/theme';
import { HtmlView, pageOf } from '../../trelliskit/web/htmlView';

const NURSING = '10185';
export const LETTER = `${NURSING}_10002`;

/** Whether a hospital has written anything into its template. */
export const hasText = ({ content }: ProtocolTemplate) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

/** Asks for consent to home nursing each time the service opens; who doesn't give it leaves. */
export async function askForNursingConsent(): Promise<void> {
  const code = `${launchText('serviceCode') || NURSING}_10001`;
  const answer = await ProtocolTemplateService.getUserProtocolTemplate(code);
  if (!answer.ok) {
    const pressed = await ask({ title: reasonOf(answer), buttons: ['我要离开', '重新加载'] });
    return pressed === 1 ? askForNursingConsent() : closeOrReturnToPush();
  }
  const template = answer.data;
  if (!template) return closeOrReturnToPush();
  const agreed =
    !hasText(template) ||
    (await show<boolean>(close => <ConsentDialog html={template.content} answer={close} />, {
      mustAnswer: true,
    }));
  if (agreed) ProtocolTemplateService.confirmUserProtocolTemplate(template);
  else closeOrReturnToPush();
}

const ConsentDialog = ({ html, answer }: { html: string; answer(agreed: boolean): void }) => (
  <View style={styles.card} role="dialog" accessibilityLabel="知情同意书">
    <HtmlView html={pageOf(html)} style={styles.text} label="知情同意书" />
    <ButtonRow>
      <Button text="我要离开" wide press={() => answer(false)} />
      <Button text="同意以上内容" kind="main" wide press={() => answer(true)} />
    </ButtonRow>
  </View>
);

const styles = StyleSheet.create({
  card: {
    width: '88%',
    maxWidth: 420,
    height: '70%',
    padding: 16,
    gap: 12,
    borderRadius: 14,
    backgroundColor: colors.card,
  },
  text: { flex: 1 },
});
