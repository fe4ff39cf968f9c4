import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { usePhotos } from '../../trelliskit/photos';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { feedbackOperations } from '../operations';
import { DescriptionInput, isTooShort, PhotoPicker, TOO_SHORT_MESSAGE, useSendMessage } from './message';

/** The form for adding a reply to an existing feedback question. */
export function ContinueReplyPage({ route }: ScreenProps<'ContinueReplyPage'>) {
  const { launch } = useService();
  const { item } = route.params;
  const sendMessage = useSendMessage();
  const navigate = useNavigate();
  const [content, setContent] = useState('');
  const errors = useFormErrors({ content });
  const photos = usePhotos(3, { formKind: 'feedback', quality: 0.3 });
  useHeader({ title: '回复', leaveWarning: !!(content || photos.photos.length) && UNSAVED_WARNING });
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (errors.showAny([['content', isTooShort(content), TOO_SHORT_MESSAGE]])) return;
    const { questionId } = item;
    const requestFields = { questionId, userId: launch.userId, content };
    const openList = () => navigate('FeedBackDetailPage', { item });
    await sendMessage(feedbackOperations.QuestionGoOnCommit, {
      fields: requestFields,
      photos: photos.photos,
      openList,
      questionTicket: item,
    });
  });
  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <FormGroup>
        <DescriptionInput value={content} onChange={setContent} error={errors.get('content')} />
        <PhotoPicker {...photos} />
      </FormGroup>
    </FormPage>
  );
}
