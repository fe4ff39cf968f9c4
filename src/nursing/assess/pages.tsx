import { useState } from 'react';
import { members, readMember } from '../../patients';
import { platform } from '../../trelliskit/device/platform';
import { NO_MEMBERS, success } from '../../trelliskit/rules/answer';
import { listParser } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Pager } from '../../trelliskit/views/pager';
import { Tabs } from '../../trelliskit/views/tabs';
import { AssessList } from './AssessList';

const TITLE = '护理服务评估记录';

/** Lets the user choose one nursing assessment to attach to a request for home nursing. */
export function ChooseEvaluationRecordPage({ route }: ScreenProps<'ChooseEvaluationRecordPage'>) {
  const { patient, chosen: selected, callBack } = route.params;
  const closeScreen = useCloseScreen();
  useHeader({ title: TITLE });
  return (
    <AssessList
      patient={patient}
      selected={selected}
      choose={record => {
        if (closeScreen()) callBack(record);
      }}
      none="暂无护理服务评估记录"
    />
  );
}

/** Shows the assessments of the account's members, with one tab per member. */
export function AssessmentsPage() {
  const { launch, call } = useService();
  const [selected, choose] = useState<string>();
  useHeader({ title: TITLE });
  const { app, userId } = launch;
  const listed = useLoad(async () => {
    const result = await call(members.GetMemberList, { app, userId }, { parse: listParser(readMember) });
    return result.code === NO_MEMBERS ? success([]) : result;
  }, []);
  const none = '暂无护理服务记录';
  return (
    <Loaded load={listed} empty={<EmptyView title={none} />}>
      {list => {
        const page = Math.max(
          0,
          list.findIndex(({ pid }) => pid === selected),
        );
        const turn = (next: number) => choose(list[next]?.pid);
        return (
          <>
            <Tabs names={list.map(({ name }) => name)} selected={page} onSelect={turn} />
            <Pager page={page} onPageChange={turn} disableSwipe={platform === 'ios'}>
              {list.map(patient => (
                <AssessList key={patient.pid} patient={patient} none={none} />
              ))}
            </Pager>
          </>
        );
      }}
    </Loaded>
  );
}
