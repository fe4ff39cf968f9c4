import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormGroup } from '../../trelliskit/form';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { ScrollPage, tagColors } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { feedbackOperations } from '../operations';

const parseCommonQuestions = listParser(recordParser({ questionDescription: textOf, content: textOf }));

/** Lists the frequently asked questions of one category. Only one answer is expanded at a time. */
export function QuestionListPage({ route }: ScreenProps<'QuestionListPage'>) {
  const { launch, call } = useService();
  const { classId, className } = route.params.listItem;
  const [expandedIndex, setExpandedIndex] = useState<number>();
  useHeader({ title: className });
  const questions = useLoad(() => {
    const { hospitalNo } = launch;
    return call(
      feedbackOperations.QuestionTypeDetail,
      { classId, hospitalNo },
      { parse: parseCommonQuestions },
    );
  }, [classId]);
  return (
    <Loaded load={questions} emptyView={<EmptyView title={`暂无${className}详情数据`} />}>
      {loadedQuestions => (
        <ScrollPage>
          <FormGroup>
            {loadedQuestions.map(({ questionDescription, content }, index) => (
              <CommonQuestion
                // biome-ignore lint/suspicious/noArrayIndexKey: the questions have no ID
                key={index}
                question={questionDescription}
                answer={content}
                isExpanded={index === expandedIndex}
                onPress={() => setExpandedIndex(index === expandedIndex ? undefined : index)}
              />
            ))}
          </FormGroup>
        </ScrollPage>
      )}
    </Loaded>
  );
}

interface CommonQuestionProps {
  question: string;
  answer: string;
  isExpanded: boolean;
  onPress(): void;
}

function CommonQuestion({ question, answer, isExpanded, onPress }: CommonQuestionProps) {
  const Arrow = isExpanded ? ChevronDown : ChevronRight;
  return (
    <View>
      <Pressable
        style={styles.row}
        onPress={onPress}
        accessibilityRole="button"
        accessibilityState={{ expanded: isExpanded }}
      >
        <Text style={styles.question}>{question}</Text>
        <Arrow size={18} color={colors.arrow} />
      </Pressable>
      {isExpanded && <Text style={styles.answer}>{answer}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 14 },
  question: { flex: 1, fontSize: 16, lineHeight: 24, color: tagColors.blue[1] },
  answer: { paddingBottom: 16, fontSize: 16, lineHeight: 26, color: colors.secondaryText },
});
