import { useState } from 'react';
import { members, parseMember } from '../../patients';
import { platform } from '../../trelliskit/device/platform';
import { listParser } from '../../trelliskit/rules/json';
import { NO_MEMBERS, success } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Pager } from '../../trelliskit/views/pager';
import { Tabs } from '../../trelliskit/views/tabs';
import { AssessmentList } from './AssessmentList';

const TITLE = '护理服务评估记录';

/** Lets the user choose one nursing assessment to attach to a home nursing application. */
export function ChooseEvaluationRecordPage({ route }: ScreenProps<'ChooseEvaluationRecordPage'>) {
  const { patient, chosen: selected, callBack } = route.params;
  const closeScreen = useCloseScreen();
  useHeader({ title: TITLE });
  return (
    <AssessmentList
      patient={patient}
      selected={selected}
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
    const result = await call(members.GetMemberList, { app, userId }, { parse: listParser(parseMember) });
    return result.code === NO_MEMBERS ? success([]) : result;
  }, []);
  const emptyText = '暂无护理服务记录';
  return (
    <Loaded load={memberList} empty={<EmptyView title={emptyText} />}>
      {list => {
        const page = Math.max(
          0,
          list.findIndex(({ pid }) => pid === selectedPid),
        );
        const selectPage = (newPage: number) => setSelectedPid(list[newPage]?.pid);
        return (
          <>
            <Tabs names={list.map(({ name }) => name)} selected={page} onSelect={selectPage} />
            <Pager page={page} onPageChange={selectPage} disableSwipe={platform === 'ios'}>
              {list.map(patient => (
                <AssessmentList key={patient.pid} patient={patient} emptyText={emptyText} />
              ))}
            </Pager>
          </>
        );
      }}
    </Loaded>
  );
}
