import { useRef } from 'react';
import { ask } from '../../trelliskit/overlay';
import { fieldsOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { HtmlView, type PageHandle } from '../../trelliskit/web/htmlView';

/** A questionnaire of the hospital: a page of the platform that says when it is done. */
export function Questionnaire({ route }: ScreenProps<'Questionnaire'>) {
  const { title, address, filled, patientInfo, done } = route.params;
  const leave = useLeave();
  const page = useRef<PageHandle>(null);
  const back = useSubmit(async () => {
    const question = { title: '提示', text: '关闭页面将清空已填写的信息', buttons: ['取消', '确定'] };
    if (filled || (await ask(question)) === 1) leave();
  });
  useHeader({ title, back });

  const hear = (message: unknown) => {
    const told = fieldsOf(message);
    const isDone =
      message === 'backBeforePage' || told.functionName === 'backBeforePage' || told.type === 'nursFormData';
    if (!isDone && message !== 'noAgree') return;
    if (leave() && isDone) done(told);
  };
  return (
    <HtmlView
      ref={page}
      url={address}
      scripts
      hear={hear}
      loaded={() => patientInfo && page.current?.send(patientInfo)}
    />
  );
}
