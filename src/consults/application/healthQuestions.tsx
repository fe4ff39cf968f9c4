import { StyleSheet, View } from 'react-native';
import { type FieldError, FormGroup, Label, YesNoRow } from '../../trelliskit/form';
import { TextBox } from '../../trelliskit/form/textBox';
import { type Service, useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import type { HealthAnswers } from './form';

interface QuestionProps {
  answers: HealthAnswers;
  onChange(changes: Partial<HealthAnswers>): void;
  error?: FieldError;
}

export const AllergyQuestion = ({ answers, onChange, error }: QuestionProps) => (
  <FormGroup>
    <View>
      <YesNoRow
        required
        strong
        label="是否有过敏史"
        selected={answers.isAllergies}
        onSelect={isAllergies => onChange({ isAllergies })}
      />
      {answers.isAllergies === '1' && (
        <View style={styles.allergyDescription}>
          <TextBox
            label="过敏史描述"
            placeholder="过敏史描述（2~20字）"
            max={20}
            tooLongMessage="过敏史描述不能超过20个字符！"
            value={answers.allergiesDesc}
            onChange={allergiesDesc => onChange({ allergiesDesc })}
            error={error}
          />
        </View>
      )}
    </View>
  </FormGroup>
);

/** Asks whether the illness is a special or chronic disease that health insurance covers under separate rules. */
export const InsuranceQuestion = ({ answers, onChange }: QuestionProps) => (
  <FormGroup>
    <View>
      <Label required strong text="本次就诊是否属于门特门慢范围疾病" style={styles.questionLabel} />
      <YesNoRow
        label="（最终以医生核准为实）"
        groupLabel="门特门慢"
        selected={answers.specailSlowFlag}
        onSelect={specailSlowFlag => onChange({ specailSlowFlag })}
      />
    </View>
  </FormGroup>
);

export function IllnessQuestion({ answers, onChange, error }: QuestionProps) {
  const service = useService();
  const { primary } = usePalette();
  return (
    <FormGroup>
      <View>
        <View style={styles.illnessHeader}>
          <Label required strong text="病情描述及续方要求" />
          <Pressable hitSlop={12} onPress={() => showDescriptionHelp(service)} accessibilityRole="button">
            <Text style={[styles.helpLink, { color: primary }]}>如何描述？</Text>
          </Pressable>
        </View>
        <TextBox
          label="病情描述"
          placeholder="请描述发病信息、主要症状、治疗经过、目前状况、及续方要求（5~400字）....."
          max={400}
          tooLongMessage="病情描述不能超过400个字符！"
          value={answers.illnessDesc}
          onChange={illnessDesc => onChange({ illnessDesc })}
          error={error}
        />
      </View>
    </FormGroup>
  );
}

function showDescriptionHelp({ showDialog }: Service) {
  showDialog({
    title: '如何描述？',
    text: '请描述您的疾病名称或症状，患病时间，做过何种检查，用药情况，目前病情是加重还是缓解？描述越详细，医生掌握病情越精准。\n\n【例】本人36岁，萎缩性胃炎，前年做胃镜检查出来的，最近也去医院做了个胃镜检查（报告单见照片），吃了点药，稍有好转，我应该继续吃药吗？',
    buttons: ['知道了'],
    outsidePressButtonIndex: 0,
  });
}

const styles = StyleSheet.create({
  questionLabel: { paddingTop: 15 },
  allergyDescription: { marginTop: -8 },
  illnessHeader: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingTop: 15 },
  helpLink: { lineHeight: 22, fontWeight: '600' },
});
