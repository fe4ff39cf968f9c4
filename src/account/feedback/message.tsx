import { StyleSheet, View } from 'react-native';
import type { FieldError } from '../../trelliskit/form';
import { TextBox } from '../../trelliskit/form/textBox';
import { PhotoGrid, readPhoto, type usePhotos } from '../../trelliskit/photos';
import { type Fields, recordParser, textOf } from '../../trelliskit/rules/json';
import { SILENT_FAILURE } from '../../trelliskit/rules/result';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

// Parts shared by the question form and the reply form: a description and up to three photos.

export const isTooShort = (content: string) => content.length < 10;
export const TOO_SHORT_MESSAGE = '请填写10字以上问题描述';

interface DescriptionInputProps {
  value: string;
  onChange(text: string): void;
  error?: FieldError;
}

export const DescriptionInput = (props: DescriptionInputProps) => (
  <TextBox
    {...props}
    label="问题描述"
    heading="问题描述*:"
    max={400}
    tooLongMessage="意见反馈描述不能超过400个字符！"
    placeholder="请提供10个字以上的描述，以便我们更好的为您提供帮助"
  />
);

export function PhotoPicker(photos: ReturnType<typeof usePhotos>) {
  return (
    <View style={styles.field}>
      <View style={styles.header}>
        <Text style={styles.label}>图片（选填，提供问题截图):</Text>
        <Text style={styles.count}>{`${photos.photos.length}/${photos.max}`}</Text>
      </View>
      <View style={styles.photos}>
        <PhotoGrid {...photos} isAddTileFirst tileSize={76} />
      </View>
    </View>
  );
}

const parseTicket = recordParser({ orderNo: textOf });
type Ticket = ReturnType<typeof parseTicket>;

interface Message {
  fields: Fields;
  photos: readonly string[];
  /**
   * Opens a screen where the user can check whether the message was saved. The user is offered this action if the
   * outcome of the request is unknown.
   */
  openList(): void;
  /** The question that this message replies to. Omitted for a new question. */
  questionTicket?: Ticket;
}

/**
 * Returns a function that sends a message and its photos. On success, the function opens the confirmation page, which
 * shows the question's ticket number. On failure, the form keeps its contents for a retry.
 */
export function useSendMessage() {
  const { send, busy, toast } = useService();
  const navigate = useNavigate();
  return async (operation: Operation, { fields, photos, openList, questionTicket }: Message) => {
    const attachs = await busy(() => Promise.all(photos.map(readPhoto)).catch(() => undefined));
    if (!attachs) return toast('图片已失效，请重新选择');
    const result = await send(
      operation,
      { attachs, ...fields },
      { parse: parseTicket, openList, isUpload: true },
    );
    if (result.ok)
      navigate('CommitFeedBackPage', { commitdata: questionTicket ?? result.data ?? { orderNo: '' } });
    else if (result !== SILENT_FAILURE) toast('提交失败', { isError: true });
  };
}

const styles = StyleSheet.create({
  field: { paddingTop: 14 },
  header: { flexDirection: 'row', gap: 8 },
  label: { flex: 1, lineHeight: 22, color: colors.secondaryText },
  count: { fontSize: 13, lineHeight: 22, color: colors.hint },
  photos: { paddingVertical: 14 },
});
