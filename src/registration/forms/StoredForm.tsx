import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { addressOf, type StoredRegistration, useStoredRegistration } from '../storedRegistration';
import { expenseName, type FormItem, type FormName, itemsOf, labelOf, marriageOptions } from './items';
import { PatientCard } from './PatientCard';

const answerTextOf: Record<FormItem, (detail: StoredRegistration) => string> = {
  nation: ({ nationName }) => nationName,
  phone: ({ phoneNumberOne }) => phoneNumberOne,
  phone2: ({ phoneNumberTwo }) => phoneNumberTwo,
  profession: ({ professionName }) => professionName,
  marriage: ({ whetherMarry }) => marriageOptions.find(({ value }) => value === whetherMarry)?.label ?? '',
  job: ({ whetherJob, organizationName }) => (whetherJob === '0' ? '无' : organizationName),
  expense: ({ expenseType, medicalInsuranceNo }) =>
    [expenseName(expenseType), medicalInsuranceNo].filter(Boolean).join('  '),
  allergy: ({ allergicHistory }) => allergicHistory,
};

/** Shows a submitted registration form, read-only. */
export function StoredForm({ form, firstVisitId }: { form: FormName; firstVisitId: string }) {
  useHeader({ title: '就诊基本信息' });
  const load = useStoredRegistration(firstVisitId);
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {detail => (
        <ScrollPage load={load}>
          <PatientCard
            name={detail.patientName}
            sex={detail.sex}
            number={detail.identityCard}
            address={addressOf(detail)}
          />
          <Card>
            {itemsOf(form, detail.recordPatternType).map((item, index) => (
              <Fact key={item} kind="rightAligned" label={`${index + 1}.${labelOf(form, item)}`}>
                {answerTextOf[item](detail)}
              </Fact>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}
