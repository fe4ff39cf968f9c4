import { sexText } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact, SubjectCard } from '../../trelliskit/views/facts';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { type StoredRegistration, useStored } from '../stored';
import { type FormName, type Item, itemsOf, marriages, nameOf } from './items';

const answerTo: Record<Item, (stored: StoredRegistration) => string> = {
  nation: ({ nationName }) => nationName,
  phone: ({ phoneNumberOne }) => phoneNumberOne,
  phone2: ({ phoneNumberTwo }) => phoneNumberTwo,
  profession: ({ professionName }) => professionName,
  marriage: ({ whetherMarry }) => marriages.find(({ value }) => value === whetherMarry)?.label ?? '',
  job: ({ whetherJob, organizationName }) => (whetherJob === '0' ? '无' : organizationName),
  allergy: ({ allergicHistory }) => allergicHistory,
};

/** A form that has been sent: nothing in it can be changed any more. */
export function StoredForm({ form, firstVisitId }: { form: FormName; firstVisitId: string }) {
  useHeader({ title: '首诊建档登记表' });
  const load = useStored(firstVisitId);
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {stored => (
        <ScrollPage load={load}>
          <SubjectCard
            facts={[
              ['患者', `${stored.patientName}  ${sexText(stored.sex) || '未知'}`],
              ['证件号', stored.identityCard],
              ['地址', stored.familyAddress],
            ]}
          />
          <Card>
            {itemsOf(form, stored.recordPatternType).map((item, at) => (
              <Fact key={item} label={`${at + 1}.${nameOf(form, item)}`}>
                {answerTo[item](stored)}
              </Fact>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}
