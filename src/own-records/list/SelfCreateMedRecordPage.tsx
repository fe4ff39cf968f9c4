import { noMembersText, useMemberList, useSelectedMember } from '../../patients';
import { deviceOS } from '../../trelliskit/device/platform';
import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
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
  const memberList = useMemberList();
  useMount(() => void RecordUploads.restore(service));
  const { member: selectedMember, selectMember } = useSelectedMember(memberList.data);
  return (
    <Loaded load={memberList}>
      {members => {
        if (!selectedMember) return <EmptyView text={noMembersText(service)} />;
        const selectedIndex = members.indexOf(selectedMember);
        return (
          <>
            {members.length > 1 && (
              <Tabs
                labels={members.map(({ name }) => name)}
                selectedIndex={selectedIndex}
                onSelect={selectMember}
              />
            )}
            <Pager
              page={selectedIndex}
              onPageChange={selectMember}
              disableSwipe={deviceOS === 'ios' || members.length === 1}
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
