import { AddFirstMember, useMemberList, useShownMember } from '../../patients';
import { platform } from '../../trelliskit/device/platform';
import { useHeader } from '../../trelliskit/screens/header';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { Pager } from '../../trelliskit/views/pager';
import { Tabs } from '../../trelliskit/views/tabs';
import { RecordUploads } from '../uploads';
import { PatientEmrList } from './PatientEmrList';

/** Shows the medical records that patients have created themselves, with one tab per member. */
export function SelfCreateMedRecordPage() {
  const service = useService();
  useHeader({ title: '自建病历' });
  const list = useMemberList();
  useMount(() => void RecordUploads.load(service));
  const { member: shown, choose } = useShownMember(list.data);
  return (
    <Loaded load={list}>
      {members => {
        if (!shown) return <AddFirstMember purpose="新建病历" />;
        const selected = members.indexOf(shown);
        return (
          <>
            {members.length > 1 && (
              <Tabs names={members.map(({ name }) => name)} selected={selected} onSelect={choose} />
            )}
            <Pager
              page={selected}
              onPageChange={choose}
              disableSwipe={platform === 'ios' || members.length === 1}
            >
              {members.map(member => (
                <PatientEmrList key={member.pid} patient={member} />
              ))}
            </Pager>
          </>
        );
      }}
    </Loaded>
  );
}
