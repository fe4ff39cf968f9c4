import { useState } from 'react';
import { memberOperations, parseMember } from '../../patients';
import { listParser } from '../../trelliskit/rules/json';
import { NO_MEMBERS_CODE, success } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { TabbedPages } from '../../trelliskit/views/tabs';
import { AssessmentList } from './AssessmentList';

const TITLE = '护理服务评估记录';

/** Lets the user choose one nursing assessment to attach to a home nursing application. */
export function ChooseEvaluationRecordPage({ route }: ScreenProps<'ChooseEvaluationRecordPage'>) {
  const { patient, chosen: selectedRecord, callBack } = route.params;
  const closeScreen = useCloseScreen();
  useHeader({ title: TITLE });
  return (
    <AssessmentList
      patient={patient}
      selectedRecord={selectedRecord}
      onSelect={record => {
        if (closeScreen()) callBack(record);
      }}
      emptyText="暂无护理服务评估记录"
    />
  );
}

/** Shows the assessments of the account's members, with one tab per member. */
export function AssessmentsPage() {
  const { launch, call } = useService();
  const [selectedPid, setSelectedPid] = useState<string>();
  useHeader({ title: TITLE });
  const { app, userId } = launch;
  const memberList = useLoad(async () => {
    const result = await call(
      memberOperations.GetMemberList,
      { app, userId },
      { parse: listParser(parseMember) },
    );
    return result.code === NO_MEMBERS_CODE ? success([]) : result;
  }, []);
  const emptyText = '暂无护理服务记录';
  return (
    <Loaded load={memberList} emptyView={<EmptyView title={emptyText} />}>
      {loadedMembers => {
        const selectedIndex = Math.max(
          0,
          loadedMembers.findIndex(({ pid }) => pid === selectedPid),
        );
        const selectMember = (memberIndex: number) => setSelectedPid(loadedMembers[memberIndex]?.pid);
        return (
          <TabbedPages
            labels={loadedMembers.map(({ name }) => name)}
            selectedIndex={selectedIndex}
            onSelect={selectMember}
          >
            {loadedMembers.map(patient => (
              <AssessmentList key={patient.pid} patient={patient} emptyText={emptyText} />
            ))}
          </TabbedPages>
        );
      }}
    </Loaded>
  );
}
