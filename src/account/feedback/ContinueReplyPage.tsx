import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, NextStep, useFaults } from '../../trelliskit/form';
import { usePhotos } from '../../trelliskit/photos';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { feedback } from '../operations';
import { Description, isTooShort, Photos, TOO_SHORT, useSendMessage } from './message';

/** Adds to a question. */
export function ContinueReplyPage({ route }: ScreenProps<'ContinueReplyPage'>) {
  const { item } = route.params;
  const send = useSendMessage();
  const faults = useFaults<'content'>();
  const [content, setContent] = useState('');
  const photos = usePhotos(3, { of: 'feedback', quality: 0.3 });
  useHeader({ title: '回复' });
  const change = (text: string) => {
    faults.clear();
    setContent(text);
  };
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (faults.found([['content', isTooShort(content), TOO_SHORT]])) return;
    const { questionId } = item;
    const fields = { questionId, userId: variables.userId, content };
    await send(feedback.QuestionGoOnCommit, photos.photos, fields, item);
  });
  return (
    <FormPage foot={<NextStep text="提交" press={submit} />}>
      <FormGroup>
        <Description value={content} change={change} fault={faults.at('content')} />
        <Photos {...photos} />
      </FormGroup>
    </FormPage>
  );
}
