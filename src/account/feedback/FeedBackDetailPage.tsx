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
import { feedback } from '../operations';
import { isFeedbackService } from '../rules';
import {
  CLOSED,
  type FeedbackAnswer,
  type FeedbackQuestionDetail,
  ratedText,
  ratingOf,
  readDetail,
} from './question';
import { rateQuestion } from './rate';
import { StateTag } from './StateTag';

/** Shows one feedback question with its replies. */
export function FeedBackDetailPage({ route }: ScreenProps<'FeedBackDetailPage'>) {
  const { service, launch, call } = useService();
  const { questionId } = route.params.item;
  const navigate = useNavigate();
  useHeader({ title: '详情' });
  const detail = useLoad(() => {
    const { app: appCode, userId } = launch;
    const fields = { appCode, hospitalNo: '', questionId, userId };
    return call(feedback.QuestionDetail, fields, { parse: readDetail });
  }, [questionId]);
  return (
    <Loaded load={detail}>
      {question => {
        const rating = ratingOf(question);
        const add = () => navigate('ContinueReplyPage', { item: question });
        return (
          <FormPage
            footer={question.questionStatus !== CLOSED && <SubmitButton text="继续补充" onPress={add} />}
          >
            <QuestionFacts question={question} />
            {question.answers.map((answer, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: replies have no ID
              <Answer key={index} {...answer} />
            ))}
            {rating === 'open' && <AskForRating onPress={() => rateQuestion(service, questionId)} />}
            {rating === 'rated' && (
              <Card style={styles.rate}>
                <Text style={styles.rateText}>{ratedText(question)}</Text>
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
    ['状 态', <StateTag key="state" {...question} />],
    ['工单号', orderNo],
    ['问题类别', className],
    ['院区', hospitalName],
    ['医疗卡号', cartNum || '无'],
    ['联系方式', contcat || '无'],
  ] as const;
  return (
    <Card>
      {facts.map(([label, value]) => (
        <Fact key={label} label={label} kind="close">
          {value}
        </Fact>
      ))}
      <View style={styles.line} />
      <Fact kind="close" label="问题描述">
        <Text style={styles.content}>{content}</Text>
      </Fact>
      {attachs.length > 0 && (
        <Fact kind="close" label="图片">
          <SentPictures pictures={attachs} />
        </Fact>
      )}
    </Card>
  );
}

function SentPictures({ pictures }: { pictures: readonly string[] }) {
  const service = useService();
  const navigate = useNavigate();
  const show = (index: number) => navigate('PriviewUrl', { pictures, at: index });
  return (
    <View style={styles.pictures}>
      <PhotoGrid photos={pictures} size={57} onOpen={isFeedbackService(service) ? show : undefined} />
    </View>
  );
}

const speakers: Record<number, { name: string; own?: true }> = {
  1: { name: '我', own: true },
  2: { name: '客服' },
};

function Answer({ type = 0, content, attachs, createTime }: FeedbackAnswer) {
  const themed = useAnswerStyles();
  const speaker = speakers[type];
  return (
    <View style={[themed.answer, speaker?.own && themed.own]}>
      {speaker && (
        <View style={[themed.mark, speaker.own && themed.ownMark]}>
          <Text style={[themed.name, speaker.own && themed.ownName]}>{speaker.name}</Text>
        </View>
      )}
      <View style={[themed.words, speaker?.own && themed.ownWords]}>
        <Text style={themed.text}>{content}</Text>
        {attachs.length > 0 && <SentPictures pictures={attachs} />}
        <Text style={themed.time}>{withoutSeconds(createTime)}</Text>
      </View>
    </View>
  );
}

function AskForRating({ onPress }: { onPress(): void }) {
  const { primary } = usePalette();
  return (
    <Card onPress={onPress} style={styles.rate}>
      <Text style={styles.rateText}>
        请为本次服务做出评价，<Text style={[styles.rateText, styles.go, { color: primary }]}>去评价</Text>
      </Text>
      <ChevronRight size={18} color={primary} />
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { height: 1, marginVertical: 8, backgroundColor: colors.line },
  content: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
  pictures: { alignSelf: 'stretch' },
  rate: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  rateText: { lineHeight: 22 },
  go: { fontWeight: '600' },
});

const useAnswerStyles = themedStyles(({ primary, paleTint }) => ({
  answer: { flexDirection: 'row', gap: 8 },
  own: { flexDirection: 'row-reverse', marginLeft: 48 },
  mark: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: paleTint,
  },
  ownMark: { backgroundColor: colors.card },
  name: { fontSize: 13, fontWeight: '600', color: primary },
  ownName: { color: colors.secondaryText },
  words: { flex: 1, padding: 12, gap: 6, borderRadius: 12, backgroundColor: colors.card },
  ownWords: { backgroundColor: paleTint },
  text: { lineHeight: 23 },
  time: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
}));
