import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FormGroup, FormPage, NextStep } from '../../trelliskit/form';
import { toast } from '../../trelliskit/overlay';
import { Text } from '../../trelliskit/text';
import { colors, palette } from '../../trelliskit/theme';
import type { Question } from '../BindCardService';

interface ChoiceProps {
  text: string;
  hint?: string;
  chosen: boolean;
  choose(): void;
}

/** One of several, with a mark on the chosen one. */
export function Choice({ text, hint, chosen, choose }: ChoiceProps) {
  const { ink } = palette();
  const Mark = chosen ? CircleCheck : Circle;
  return (
    <Pressable
      style={styles.choice}
      onPress={choose}
      accessibilityRole="radio"
      accessibilityState={{ checked: chosen }}
    >
      <Mark size={22} color={chosen ? ink : colors.hint} />
      <View style={styles.words}>
        <Text style={[styles.text, chosen && { color: ink }]}>{text}</Text>
        {!!hint && <Text style={[styles.hint, { color: ink }]}>{hint}</Text>}
      </View>
    </Pressable>
  );
}

interface QuestionPageProps {
  question: Question;
  next: string;
  answered(answer: string): void;
}

/** One question with its choices; the answer goes on with the next step. */
export function QuestionPage({ question, next, answered }: QuestionPageProps) {
  const [answer, setAnswer] = useState<string>();
  const goOn = () => (answer === undefined ? toast('请选择一个选项') : answered(answer));
  return (
    <FormPage foot={<NextStep text={next} press={goOn} />}>
      <Text style={styles.lead}>请回答以下问题，核实您的身份</Text>
      <Text style={styles.title}>{question.title}</Text>
      <FormGroup>
        {question.questionSelectes.map(text => (
          <Choice key={text} text={text} chosen={text === answer} choose={() => setAnswer(text)} />
        ))}
      </FormGroup>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  lead: { fontSize: 14, lineHeight: 20, color: colors.third, paddingHorizontal: 4 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', paddingHorizontal: 4 },
  choice: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
  words: { flex: 1, gap: 2 },
  text: { fontSize: 16, lineHeight: 22 },
  hint: { fontSize: 13, lineHeight: 19 },
});
