import { View } from 'react-native';
import { ask, busy, show } from '../overlay';
import { reasonOf } from '../request';
import { type ProtocolTemplate, ProtocolTemplateService } from '../request/protocolTemplate';
import { Button, ButtonRow } from '../views';
import { colors, themedStyles } from '../views/theme';
import { HtmlView, htmlPage } from './htmlView';

/** Whether the hospital has written anything into its template. */
export const hasText = ({ content }: ProtocolTemplate) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

/**
 * Shows what the hospital has written under a code and asks for consent; nothing to read is nothing to ask. Answers
 * with nothing when the text can't be had, or nobody waits for it any more.
 */
export async function askForConsent(code: string, isGone = () => false): Promise<boolean | undefined> {
  const answer = await busy(ProtocolTemplateService.getUserProtocolTemplate(code));
  if (isGone()) return undefined;
  if (!answer.ok || !answer.data) {
    const text = answer.ok ? '未能获取到服务须知' : reasonOf(answer);
    const pressed = await ask({ text, buttons: ['离开', '重新加载'] });
    return pressed === 1 ? askForConsent(code, isGone) : undefined;
  }
  const template = answer.data;
  const agreed =
    !hasText(template) ||
    !!(await show<boolean>(close => <Notice html={template.content} answer={close} />, { mustAnswer: true }));
  if (agreed) ProtocolTemplateService.confirmUserProtocolTemplate(template);
  return agreed;
}

function Notice({ html, answer }: { html: string; answer(agreed: boolean): void }) {
  const themed = useNoticeStyles();
  return (
    <View style={themed.panel}>
      <HtmlView html={htmlPage(html)} />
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
