import { StyleSheet, View } from 'react-native';
import { type Fault, Field, FormGroup, Label } from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import { LoadingCanBack, StaleNote } from '../../trelliskit/screens/states';
import { hasQuestionnaire, needsQuestionnaire } from './purposes';
import { QuestionnaireRow } from './QuestionnaireRow';
import type { usePurposes } from './usePurposes';

const QUESTION = <Label star strong text="就诊目的" style={{ paddingTop: 15 }} />;

interface PurposeQuestionProps extends ReturnType<typeof usePurposes> {
  fault?: Fault;
}

/** What the patient comes for, with the questionnaire that the hospital has for it. */
export function PurposeQuestion({
  load: { data = [], failed, reload, loading },
  choose,
  purpose,
  questionnaire,
  fillIn,
  fault,
}: PurposeQuestionProps) {
  if (!purpose && loading) return <LoadingCanBack />;
  if (!purpose)
    return (
      failed && (
        <FormGroup>
          <Field fault={fault}>
            {QUESTION}
            <View style={styles.note}>
              <StaleNote failed={failed} retry={reload} />
            </View>
          </Field>
        </FormGroup>
      )
    );
  return (
    <FormGroup>
      <View>
        {QUESTION}
        <View style={styles.purposes}>
          <Choices
            label="就诊目的"
            options={data.map(({ visitPurpose }) => ({ label: visitPurpose, value: visitPurpose }))}
            selected={purpose.visitPurpose}
            choose={choose}
          />
        </View>
      </View>
      {hasQuestionnaire(purpose) && (
        <Field fault={fault}>
          <QuestionnaireRow
            name={purpose.questionName}
            status={questionnaire?.questionStatus}
            star={needsQuestionnaire(purpose)}
            press={fillIn}
          />
        </Field>
      )}
    </FormGroup>
  );
}

const styles = StyleSheet.create({
  purposes: { flexDirection: 'row', paddingBottom: 4 },
  note: { marginTop: 8, marginHorizontal: -16, marginBottom: 12 },
});
