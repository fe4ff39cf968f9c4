import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { addressOf, type StoredRegistration, useStoredRegistration } from '../storedRegistration';
import {
  expenseTypeNameOf,
  type FormName,
  labelOf,
  marriageOptions,
  type QuestionName,
  questionsOf,
} from './items';
import { PatientSummary } from './PatientSummary';

const answerFormatters: Record<QuestionName, (storedRegistration: StoredRegistration) => string> = {
  nation: ({ nationName }) => nationName,
  phone: ({ phoneNumberOne }) => phoneNumberOne,
  phone2: ({ phoneNumberTwo }) => phoneNumberTwo,
  profession: ({ professionName }) => professionName,
  marriage: ({ whetherMarry }) => marriageOptions.find(({ value }) => value === whetherMarry)?.label ?? '',
  job: ({ whetherJob, organizationName }) => (whetherJob === '0' ? '无' : organizationName),
  expense: ({ expenseType, medicalInsuranceNo }) =>
    [expenseTypeNameOf(expenseType), medicalInsuranceNo].filter(Boolean).join('  '),
  allergy: ({ allergicHistory }) => allergicHistory,
};

/** Shows a submitted registration form, read-only. */
export function StoredForm({ formName, firstVisitId }: { formName: FormName; firstVisitId: string }) {
  useHeader({ title: '就诊基本信息' });
  const storedRegistration = useStoredRegistration(firstVisitId);
  return (
    <Loaded load={storedRegistration} emptyView={<EmptyView />}>
      {loadedRegistration => (
        <ScrollPage load={storedRegistration}>
          <PatientSummary
            name={loadedRegistration.patientName}
            sex={loadedRegistration.sex}
            certificateNumber={loadedRegistration.identityCard}
            address={addressOf(loadedRegistration)}
          />
          <Card>
            {questionsOf(formName, loadedRegistration.recordPatternType).map((question, index) => (
              <Fact key={question} kind="rightAligned" label={`${index + 1}.${labelOf(formName, question)}`}>
                {answerFormatters[question](loadedRegistration)}
              </Fact>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}
