import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Notice } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { feedbackOperations } from '../operations';
import {
  type FeedbackQuestion,
  parseQuestions,
  QuestionStatus,
  questionStatusTags,
  ratingStatusOf,
  ratingText,
} from './question';
import { showReplyRatingSheet } from './rate';
import { StatusTag } from './StatusTag';

/** Lists all of the user's feedback questions. The platform returns them as a single page. */
export function HistoryProblemPage() {
  const { service, launch, call } = useService();
  const navigate = useNavigate();
  useHeader({ title: '反馈记录' });
  const questions = usePages(() => {
    const { app: appCode, userId } = launch;
    const fields = { appCode, hospitalNo: '', userId };
    return call(feedbackOperations.QuestionRecoder, fields, {
      parse: raw => ({ rows: parseQuestions(raw) }),
    });
  }, []);
  return (
    <PageList
      pages={questions}
      renderRow={item => (
        <QuestionCard
          question={item}
          onPress={() => navigate('FeedBackDetailPage', { item })}
          onRate={() => showReplyRatingSheet(service, item.questionId)}
        />
      )}
      emptyView={<EmptyView title="无反馈记录" />}
    />
  );
}

interface QuestionCardProps {
  question: FeedbackQuestion;
  onPress(): void;
  onRate(): void;
}

function QuestionCard({ question, onPress, onRate }: QuestionCardProps) {
  const { orderNo, questionStatus = 0, content, createTime } = question;
  const ratingStatus = ratingStatusOf(question);
  return (
    <Card>
      <Pressable style={styles.question} onPress={onPress} accessibilityRole="button">
        <View style={styles.header}>
          <Text style={styles.orderNo}>工单号 {orderNo}</Text>
          <StatusTag
            questionStatus={
              questionStatus in questionStatusTags ? questionStatus : QuestionStatus.AwaitingReply
            }
          />
        </View>
        <Text style={styles.content} numberOfLines={2}>
          {content}
        </Text>
        {!!createTime && <Text style={styles.time}>更新时间：{withoutSeconds(createTime)}</Text>}
        {ratingStatus === 'rated' && <Notice>{ratingText(question)}</Notice>}
      </Pressable>
      {ratingStatus === 'unrated' && (
        <View style={styles.rateButton}>
          <Button text="评价" kind="outlined" onPress={onRate} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  question: { gap: 8 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  orderNo: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  content: { fontSize: 16, lineHeight: 24 },
  time: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  rateButton: { marginTop: 12, alignItems: 'flex-end' },
});
