import { useRef } from 'react';
import { ask } from '../../trelliskit/overlay';
import { fieldsOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { launchText } from '../../trelliskit/session';
import { HtmlView, type PageHandle } from '../../trelliskit/web/htmlView';
import { knowsPatient } from './purposes';

/** The hospital's questionnaire for a purpose: a page of the platform that says when it is done. */
export function Questionnaire({ route }: ScreenProps<'Questionnaire'>) {
  const { pid, consultPurposeItem, filled, cacheQuestionId, patientInfo, questionnaireComplete } =
    route.params;
  const { questionUrl, questionName } = consultPurposeItem;
  const leave = useLeave();
  const page = useRef<PageHandle>(null);
  const name = encodeURIComponent(questionName);
  const address = `${questionUrl}${pid}/${launchText('app')}/1/${name}/${cacheQuestionId}`;
  const back = useSubmit(async () => {
    const question = { title: '提示', text: '关闭页面将清空已填写的信息', buttons: ['取消', '确定'] };
    if (filled || (await ask(question)) === 1) leave();
  });
  useHeader({ title: questionName, back });

  const hear = (message: unknown) => {
    const { functionName, value } = fieldsOf(message);
    const isDone = message === 'backBeforePage' || functionName === 'backBeforePage';
    if (!isDone && message !== 'noAgree') return;
    if (!leave() || !isDone) return;
    const result = { questionStatus: '已填写', questionUrl: address } as const;
    questionnaireComplete(functionName ? { ...result, rowDatas: value } : result);
  };
  return (
    <HtmlView
      ref={page}
      url={address}
      scripts
      hear={hear}
      loaded={() => {
        if (knowsPatient(consultPurposeItem) && patientInfo) page.current?.send(patientInfo);
      }}
    />
  );
}
