import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, NextStep, useFaults } from '../../trelliskit/form';
import { usePhotos } from '../../trelliskit/photos';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { feedback } from '../operations';
import { Description, isTooShort, Photos, TOO_SHORT, useSendMessage } from './message';

/** The form for adding a reply to an existing feedback question. */
export function ContinueReplyPage({ route }: ScreenProps<'ContinueReplyPage'>) {
  const { launch } = useService();
  const { item } = route.params;
  const send = useSendMessage();
  const open = useOpen();
  const [content, setContent] = useState('');
  const faults = useFaults({ content });
  const photos = usePhotos(3, { of: 'feedback', quality: 0.3 });
  useHeader({ title: '回复', loses: !!(content || photos.photos.length) && UNSAVED });
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (faults.found([['content', isTooShort(content), TOO_SHORT]])) return;
    const { questionId } = item;
    const fields = { questionId, userId: launch.userId, content };
    const look = () => open('FeedBackDetailPage', { item });
    await send(feedback.QuestionGoOnCommit, { fields, photos: photos.photos, look, to: item });
  });
  return (
    <FormPage foot={<NextStep text="提交" press={submit} />}>
      <FormGroup>
        <Description value={content} change={setContent} fault={faults.at('content')} />
        <Photos {...photos} />
      </FormGroup>
    </FormPage>
  );
}
