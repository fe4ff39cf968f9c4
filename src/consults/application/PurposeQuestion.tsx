import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Field, type FieldError, FormGroup, Label } from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import { ErrorBanner } from '../../trelliskit/screens/states';
import { colors } from '../../trelliskit/views/theme';
import { hasQuestionnaire, needsQuestionnaire } from './purposes';
import { QuestionnaireRow } from './QuestionnaireRow';
import type { usePurposeSelection } from './usePurposes';

const purposeLabel = <Label required strong text="就诊目的" style={{ paddingTop: 15 }} />;
/** The label if the purposes fail to load. The patient can then submit the application without a purpose. */
const optionalPurposeLabel = <Label strong text="就诊目的" style={{ paddingTop: 15 }} />;

interface PurposeQuestionProps extends ReturnType<typeof usePurposeSelection> {
  error?: FieldError;
}

/** Lets the patient select the purpose of the visit and open the hospital's questionnaire for that purpose. */
export function PurposeQuestion({
  purposes: { data: purposeItems = [], failure, reload, loading },
  selectPurpose,
  purpose,
  questionnaireResult,
  openQuestionnaire,
  error,
}: PurposeQuestionProps) {
  if (!purpose && loading)
    return (
      <FormGroup>
        <View>
          {purposeLabel}
          <ActivityIndicator style={styles.spinner} color={colors.hint} accessibilityLabel="正在加载" />
        </View>
      </FormGroup>
    );
  if (!purpose)
    return (
      failure && (
        <FormGroup>
          <View>
            {optionalPurposeLabel}
            <View style={styles.errorBanner}>
              <ErrorBanner failure={failure} onRetry={reload} />
            </View>
          </View>
        </FormGroup>
      )
    );
  return (
    <FormGroup>
      <View>
        {purposeLabel}
        <View style={styles.purposes}>
          <Choices
            label="就诊目的"
            options={purposeItems.map(({ visitPurpose }) => ({ label: visitPurpose, value: visitPurpose }))}
            selected={purpose.visitPurpose}
            onSelect={selectPurpose}
          />
        </View>
      </View>
      {hasQuestionnaire(purpose) && (
        <Field error={error}>
          <QuestionnaireRow
            name={purpose.questionName}
            status={questionnaireResult?.questionStatus}
            required={needsQuestionnaire(purpose)}
            onPress={openQuestionnaire}
          />
        </Field>
      )}
    </FormGroup>
  );
}

const styles = StyleSheet.create({
  purposes: { flexDirection: 'row', paddingBottom: 4 },
  spinner: { height: 56 }, // the spinner is as tall as the row of options that replaces it
  errorBanner: { marginTop: 8, marginHorizontal: -16, marginBottom: 12 },
});
