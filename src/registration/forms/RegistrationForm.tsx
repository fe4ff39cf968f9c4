import { StyleSheet, View } from 'react-native';
import { FormGroup, FormPage } from '../../trelliskit/form';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { EditableFormParams } from '..';
import { Origin } from '../registration';
import { type FormName, formConfigs, type QuestionName } from './items';
import { PatientSummary } from './PatientSummary';
import { Question } from './questions';
import { StoredForm } from './StoredForm';
import { InsertType } from './send';
import { useRegistrationForm } from './useRegistrationForm';

/**
 * The registration step that asks for additional patient details, such as the phone number. If the route has a
 * `firstVisitId`, the screen shows that stored registration read-only.
 */
export function RegistrationForm({ route: { name, params } }: ScreenProps<FormName>) {
  return 'firstVisitId' in params ? (
    <StoredForm formName={name} firstVisitId={params.firstVisitId} />
  ) : (
    <EditableForm formName={name} {...params} />
  );
}

function EditableForm({ formName, ...formParams }: EditableFormParams & { formName: FormName }) {
  const { registration, info, draft } = formParams;
  const { config, origin } = registration;
  const formState = useRegistrationForm(formName, formParams);
  const { submitOrSaveDraft, deleteDraft } = formState;
  const { remarks, isGeneric } = formConfigs[formName];
  const canSaveDraft = origin === Origin.FirstVisitRegistration && (isGeneric || config.saveTemporarilyFlag);
  return (
    <FormPage
      footer={
        <ButtonRow>
          {canSaveDraft && <Button text="暂存" wide onPress={() => submitOrSaveDraft(InsertType.Store)} />}
          <Button text="提交" kind="main" wide onPress={() => submitOrSaveDraft(InsertType.Commit)} />
        </ButtonRow>
      }
    >
      <PatientSummary
        name={info.patientName}
        sex={info.sex}
        certificateNumber={info.identityCard}
        address={info.familyAddress}
      />
      {groupQuestions(formState.questions).map(groupedQuestions => (
        <FormGroup key={groupedQuestions[0]}>
          {groupedQuestions.map(question => (
            <Question key={question} formName={formName} question={question} formState={formState} />
          ))}
        </FormGroup>
      ))}
      {remarks && (
        <View style={styles.remarks}>
          <Text style={styles.heading}>注意事项</Text>
          {remarks.map((remark, index) => (
            <Text key={remark} style={styles.remark}>{`${index + 1}. ${remark}`}</Text>
          ))}
        </View>
      )}
      {draft && <Button text="删除此次填报" kind="danger" onPress={deleteDraft} />}
    </FormPage>
  );
}

const singleLineQuestions: readonly QuestionName[] = ['nation', 'profession', 'marriage'];
/** Groups the questions into cards. Consecutive single-line questions share a card. */
function groupQuestions(questions: readonly QuestionName[]): QuestionName[][] {
  const groups: QuestionName[][] = [];
  for (const question of questions) {
    const lastGroup = groups.at(-1);
    const canJoinLastGroup =
      lastGroup && [...lastGroup, question].every(questionName => singleLineQuestions.includes(questionName));
    if (canJoinLastGroup) lastGroup.push(question);
    else groups.push([question]);
  }
  return groups;
}

const styles = StyleSheet.create({
  remark: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  remarks: { gap: 12, paddingHorizontal: 4 },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
});
