import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { addressOf, type StoredRegistration, useStored } from '../stored';
import { expenseName, type FormName, type Item, itemsOf, marriages, nameOf } from './items';
import { PatientCard } from './PatientCard';

const answerTo: Record<Item, (stored: StoredRegistration) => string> = {
  nation: ({ nationName }) => nationName,
  phone: ({ phoneNumberOne }) => phoneNumberOne,
  phone2: ({ phoneNumberTwo }) => phoneNumberTwo,
  profession: ({ professionName }) => professionName,
  marriage: ({ whetherMarry }) => marriages.find(({ value }) => value === whetherMarry)?.label ?? '',
  job: ({ whetherJob, organizationName }) => (whetherJob === '0' ? '无' : organizationName),
  expense: ({ expenseType, medicalInsuranceNo }) =>
    [expenseName(expenseType), medicalInsuranceNo].filter(Boolean).join('  '),
  allergy: ({ allergicHistory }) => allergicHistory,
};

/** Shows a submitted registration form, read-only. */
export function StoredForm({ form, firstVisitId }: { form: FormName; firstVisitId: string }) {
  useHeader({ title: '就诊基本信息' });
  const load = useStored(firstVisitId);
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {stored => (
        <ScrollPage load={load}>
          <PatientCard
            name={stored.patientName}
            sex={stored.sex}
            number={stored.identityCard}
            address={addressOf(stored)}
          />
          <Card>
            {itemsOf(form, stored.recordPatternType).map((item, index) => (
              <Fact key={item} kind="ends" label={`${index + 1}.${nameOf(form, item)}`}>
                {answerTo[item](stored)}
              </Fact>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}
