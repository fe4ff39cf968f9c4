import { noMembersText, useMemberList, useSelectedMember } from '../../patients';
import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { TabbedPages } from '../../trelliskit/views/tabs';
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
        return (
          <TabbedPages
            labels={members.map(({ name }) => name)}
            selectedIndex={members.indexOf(selectedMember)}
            onSelect={selectMember}
            hidesSingleTab
          >
            {members.map(member => (
              <PatientEmrList key={member.pid} patient={member} />
            ))}
          </TabbedPages>
        );
      }}
    </Loaded>
  );
}
