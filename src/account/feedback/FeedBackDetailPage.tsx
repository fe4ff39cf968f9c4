import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { FormPage, SubmitButton } from '../../trelliskit/form';
import { PhotoGrid } from '../../trelliskit/photos';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { feedbackOperations } from '../operations';
import { isFeedbackService } from '../rules';
import {
  canReplyTo,
  type FeedbackQuestionDetail,
  type FeedbackReply,
  parseQuestionDetail,
  ratingStatusOf,
  ratingText,
} from './question';
import { showReplyRatingSheet } from './rate';
import { StatusTag } from './StatusTag';

/** Shows one feedback question with its replies. */
export function FeedBackDetailPage({ route }: ScreenProps<'FeedBackDetailPage'>) {
  const { service, launch, call } = useService();
  const { questionId } = route.params.item;
  const navigate = useNavigate();
  useHeader({ title: '详情' });
  const detail = useLoad(() => {
    const { app: appCode, userId } = launch;
    const fields = { appCode, hospitalNo: '', questionId, userId };
    return call(feedbackOperations.QuestionDetail, fields, { parse: parseQuestionDetail });
  }, [questionId]);
  return (
    <Loaded load={detail}>
      {question => {
        const ratingStatus = ratingStatusOf(question);
        const openReplyForm = () => navigate('ContinueReplyPage', { item: { ...question, questionId } });
        return (
          <FormPage footer={canReplyTo(question) && <SubmitButton text="继续补充" onPress={openReplyForm} />}>
            <QuestionFacts question={question} />
            {question.answers.map((reply, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: replies have no ID
              <Reply key={index} {...reply} />
            ))}
            {ratingStatus === 'unrated' && (
              <RatingPrompt onPress={() => showReplyRatingSheet(service, questionId)} />
            )}
            {ratingStatus === 'rated' && (
              <Card style={styles.ratingCard}>
                <Text style={styles.ratingCardText}>{ratingText(question)}</Text>
              </Card>
            )}
          </FormPage>
        );
      }}
    </Loaded>
  );
}

function QuestionFacts({ question }: { question: FeedbackQuestionDetail }) {
  const { createTime, orderNo, className, hospitalName, cartNum, contcat, content, attachs } = question;
  const facts = [
    ['提交时间', withoutSeconds(createTime)],
    ['状 态', <StatusTag key="state" {...question} />],
    ['工单号', orderNo],
    ['问题类别', className],
    ['院区', hospitalName],
    ['医疗卡号', cartNum || '无'],
    ['联系方式', contcat || '无'],
  ] as const;
  return (
    <Card>
      {facts.map(([label, value]) => (
        <Fact key={label} label={label} kind="dense">
          {value}
        </Fact>
      ))}
      <View style={styles.divider} />
      <Fact kind="dense" label="问题描述">
        <Text style={styles.content}>{content}</Text>
      </Fact>
      {attachs.length > 0 && (
        <Fact kind="dense" label="图片">
          <AttachedPictures pictures={attachs} />
        </Fact>
      )}
    </Card>
  );
}

function AttachedPictures({ pictures }: { pictures: readonly string[] }) {
  const service = useService();
  const navigate = useNavigate();
  const openPicture = (index: number) => navigate('PriviewUrl', { pictures, at: index });
  return (
    <View style={styles.pictures}>
      <PhotoGrid
        photos={pictures}
        tileSize={57}
        onOpen={isFeedbackService(service) ? openPicture : undefined}
      />
    </View>
  );
}

const authors: Record<number, { name: string; isUser?: true }> = {
  1: { name: '我', isUser: true },
  2: { name: '客服' },
};

function Reply({ type = 0, content, attachs, createTime }: FeedbackReply) {
  const themed = useReplyStyles();
  const author = authors[type];
  return (
    <View style={[themed.reply, author?.isUser && themed.userReply]}>
      {author && (
        <View style={[themed.avatar, author.isUser && themed.userAvatar]}>
          <Text style={[themed.name, author.isUser && themed.userName]}>{author.name}</Text>
        </View>
      )}
      <View style={[themed.bubble, author?.isUser && themed.userBubble]}>
        <Text style={themed.text}>{content}</Text>
        {attachs.length > 0 && <AttachedPictures pictures={attachs} />}
        <Text style={themed.time}>{withoutSeconds(createTime)}</Text>
      </View>
    </View>
  );
}

function RatingPrompt({ onPress }: { onPress(): void }) {
  const { primary } = usePalette();
  return (
    <Card onPress={onPress} style={styles.ratingCard}>
      <Text style={styles.ratingCardText}>
        请为本次服务做出评价，
        <Text style={[styles.ratingCardText, styles.link, { color: primary }]}>去评价</Text>
      </Text>
      <ChevronRight size={18} color={primary} />
    </Card>
  );
}

const styles = StyleSheet.create({
  divider: { height: 1, marginVertical: 8, backgroundColor: colors.line },
  content: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
  pictures: { alignSelf: 'stretch' },
  ratingCard: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  ratingCardText: { lineHeight: 22 },
  link: { fontWeight: '600' },
});

const useReplyStyles = themedStyles(({ primary, paleTint }) => ({
  reply: { flexDirection: 'row', gap: 8 },
  userReply: { flexDirection: 'row-reverse', marginLeft: 48 },
  avatar: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: paleTint,
  },
  userAvatar: { backgroundColor: colors.card },
  name: { fontSize: 13, fontWeight: '600', color: primary },
  userName: { color: colors.secondaryText },
  bubble: { flex: 1, padding: 12, gap: 6, borderRadius: 12, backgroundColor: colors.card },
  userBubble: { backgroundColor: paleTint },
  text: { lineHeight: 23 },
  time: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
}));
