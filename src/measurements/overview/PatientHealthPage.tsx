import { useState } from 'react';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, Notice, ScrollPage } from '../../trelliskit/views';
import { WideTabs } from '../../trelliskit/views/tabs';
import { LatestChart } from '../chart/LatestChart';
import type { Kind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { byDay } from '../measurement';
import { requests } from '../requests';
import { warnsOfMeasurements } from '../rules';

interface PatientHealthProps {
  kind: Kind;
  pid?: string;
  name?: string;
}

/** Shows a patient's measurements read-only, for example from a nursing order or in a staff app. */
export function PatientHealthPage({ kind, pid: given, name }: PatientHealthProps) {
  const { service, launchText } = useService();
  const pid = given ?? launchText('pid');
  const [tab, setTab] = useState(0);
  useHeader({ title: kind.title, subtitle: name });
  return (
    <>
      {warnsOfMeasurements(service) && <Notice>患者最新健康记录信息如下，此数据仅供参考！</Notice>}
      <WideTabs names={[`${kind.title}统计`, '记录详情']} selected={tab} onSelect={setTab} />
      {tab === 0 ? <Latest kind={kind} pid={pid} /> : <Days kind={kind} pid={pid} />}
    </>
  );
}

interface LookedAt {
  kind: Kind;
  pid: string;
}

function Latest({ kind, pid }: LookedAt) {
  const service = useService();
  const latest = useLoad(() => requests[kind.name].latest(service, pid), [pid]);
  return (
    <Loaded load={latest} empty={<EmptyView />}>
      {list => (
        <ScrollPage load={latest}>
          <Card>
            <LatestChart kind={kind} pid={pid} list={list} />
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}

function Days({ kind, pid }: LookedAt) {
  const service = useService();
  const pages = usePages(page => requests[kind.name].page(service, pid, page), [pid]);
  return (
    <PageList
      pages={{ ...pages, rows: pages.rows && byDay(pages.rows) }}
      renderRow={day => <DayCard kind={kind} day={day} />}
    />
  );
}
