import { useState } from 'react';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, Notice, ScrollPage } from '../../trelliskit/views';
import { WideTabs } from '../../trelliskit/views/tabs';
import { LatestChart } from '../chart/LatestChart';
import type { MeasurementKind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { groupByDay } from '../measurement';
import { requestsByKind } from '../requests';
import { hasReferenceOnlyNotice } from '../rules';

interface PatientHealthProps {
  kind: MeasurementKind;
  pid?: string;
  name?: string;
}

/** Shows a patient's measurements read-only, for example from a nursing order or in a staff app. */
export function PatientHealthPage({ kind, pid: pidParam, name }: PatientHealthProps) {
  const { service, launchText } = useService();
  const pid = pidParam ?? launchText('pid');
  const [tabIndex, setTabIndex] = useState(0);
  useHeader({ title: kind.title, subtitle: name });
  return (
    <>
      {hasReferenceOnlyNotice(service) && <Notice>患者最新健康记录信息如下，此数据仅供参考！</Notice>}
      <WideTabs labels={[`${kind.title}统计`, '记录详情']} selectedIndex={tabIndex} onSelect={setTabIndex} />
      {tabIndex === 0 ? (
        <LatestMeasurements kind={kind} pid={pid} />
      ) : (
        <MeasurementList kind={kind} pid={pid} />
      )}
    </>
  );
}

interface PatientMeasurementsProps {
  kind: MeasurementKind;
  pid: string;
}

function LatestMeasurements({ kind, pid }: PatientMeasurementsProps) {
  const service = useService();
  const latestMeasurements = useLoad(() => requestsByKind[kind.name].loadLatest(service, pid), [pid]);
  return (
    <Loaded load={latestMeasurements} emptyView={<EmptyView />}>
      {measurements => (
        <ScrollPage load={latestMeasurements}>
          <Card>
            <LatestChart kind={kind} pid={pid} measurements={measurements} />
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}

function MeasurementList({ kind, pid }: PatientMeasurementsProps) {
  const service = useService();
  const pages = usePages(page => requestsByKind[kind.name].loadPage(service, pid, page), [pid]);
  return (
    <PageList
      pages={{ ...pages, rows: pages.rows && groupByDay(pages.rows) }}
      renderRow={day => <DayCard kind={kind} day={day} />}
    />
  );
}
