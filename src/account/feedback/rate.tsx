import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Choices } from '../../trelliskit/form/choices';
import { ListSheet } from '../../trelliskit/overlay/pickers';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button } from '../../trelliskit/views';
import { Stars } from '../../trelliskit/views/stars';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { feedbackOperations, requireData } from '../operations';

/** Opens a sheet in which the user rates the replies to a feedback question. */
export const showReplyRatingSheet = ({ show }: Service, questionId: unknown) =>
  show<void>(close => <RatingSheet questionId={questionId} onClose={close} />, {
    animation: 'bottom',
    dim: 0.2,
  });

const ratingTexts = ['', '非常不满意', '不满意', '一般，需要改善', '满意', '非常满意'];
const solvedOptions = [
  { label: '未解决', value: '2' },
  { label: '已解决', value: '1' },
];

function RatingSheet({ questionId, onClose }: { questionId: unknown; onClose(): void }) {
  const { send, showError } = useService();
  const [score, setScore] = useState(0);
  const [solvedChoice, setSolvedChoice] = useState('');
  const submit = useSubmit(async () => {
    const requestFields = { questionId, score, solved: Number(solvedChoice) };
    const result = requireData(await send(feedbackOperations.QuestionCommitAss, requestFields));
    // Close the sheet even if the outcome is unknown. The screen underneath then reloads and shows whether the rating
    // was saved.
    if (result.ok || isOutcomeUnknown(result)) onClose();
    if (!result.ok) showError(result);
  });
  return (
    <ListSheet title="请为本次服务做出评价" onClose={onClose}>
      <View style={styles.rating}>
        <Stars score={score} onSelect={setScore} />
        <Text style={styles.ratingText}>{ratingTexts[score]}</Text>
        <Text style={styles.question}>本次问题是否得到解决</Text>
        <Choices
          wide
          label="本次问题是否得到解决"
          options={solvedOptions}
          selected={solvedChoice}
          onSelect={setSolvedChoice}
        />
        <Button text="提交" kind="main" wide disabled={!score || !solvedChoice} onPress={submit} />
      </View>
    </ListSheet>
  );
}

const styles = StyleSheet.create({
  rating: { paddingHorizontal: 16, paddingTop: 8, paddingBottom: 16, gap: 8 },
  ratingText: {
    minHeight: 24,
    lineHeight: 24,
    fontWeight: '600',
    color: colors.warning,
    textAlign: 'center',
  },
  question: { marginTop: 4, lineHeight: 22, color: colors.secondaryText, textAlign: 'center' },
});
