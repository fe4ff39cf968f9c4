import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormGroup, FormPage, SelectableRow, SubmitButton } from '../../../trelliskit/form';
import { useService } from '../../../trelliskit/service';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';
import type { Question } from '../BindCardService';

interface QuestionPageProps {
  question: Question;
  buttonText: string;
  onAnswer(answer: string): void;
}

/** Shows one multiple-choice question. The footer button passes the selected answer to `onAnswer`. */
export function QuestionPage({ question, buttonText, onAnswer }: QuestionPageProps) {
  const { toast } = useService();
  const [answer, setAnswer] = useState<string>();
  const submit = () => {
    if (answer === undefined) toast('请选择一个选项');
    else onAnswer(answer);
  };
  return (
    <FormPage footer={<SubmitButton text={buttonText} onPress={submit} />}>
      <Text style={styles.instruction}>请回答以下问题，核实您的身份</Text>
      <Text style={styles.title}>{question.title}</Text>
      <FormGroup>
        {question.questionSelectes.map(text => (
          <SelectableRow key={text} text={text} selected={text === answer} onSelect={() => setAnswer(text)} />
        ))}
      </FormGroup>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  instruction: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText, paddingHorizontal: 4 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', paddingHorizontal: 4 },
});
