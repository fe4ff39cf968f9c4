import { useEffect, useState } from 'react';
import { members } from '../../patients';
import { platform } from '../../trelliskit/device/platform';
import { FormGroup, SwitchRow } from '../../trelliskit/form';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { ScrollPage } from '../../trelliskit/views';
import { MASTER, noticesOf, type PushConfigItem } from './rows';

const readStored = listParser(recordParser({ serviceCode: textOf, status: textOf }));

async function loadNotices({ service, launch, call }: Service) {
  const { app, userId } = launch;
  const result = await call(members.Getpushconfig, { appCode: app, userId }, { parse: readStored });
  return result.ok ? { ...result, data: noticesOf(service, result.data ?? []) } : result;
}

function save({ launch, send }: Service, rows: readonly PushConfigItem[]) {
  const { app: appCode, hospitalNo, userId } = launch;
  const list = rows.map(row => ({ ...row, appCode, hospitalNo, userId }));
  const Arr_Params = platform === 'android' ? JSON.stringify(list) : list;
  return send(members.Addoruppushconfig, { Arr_Params });
}

/** The settings screen where the user switches each type of push notification on or off. */
export function NotifyPushPage() {
  const { service, showError, toast } = useService();
  useHeader({ title: '通知推送' });
  const load = useLoad(() => loadNotices(service), []);
  const [rows, setRows] = useState<readonly PushConfigItem[]>([]);
  const { data } = load;
  useEffect(() => {
    if (data) setRows(data);
  }, [data]);

  const change = useSubmit(async (changed: PushConfigItem, on: boolean) => {
    const next = rows.map(row => (row === changed ? { ...row, status: on ? '1' : '2' } : row));
    setRows(next);
    const result = await save(service, next);
    const saved = result.ok && result.data !== undefined;
    if (!saved) setRows(rows);
    if (!result.ok) showError(result, '网络异常请稍后重试');
    else toast(saved ? '设置成功！' : '设置失败！', { position: 'bottom' });
  });

  const group = (kinds: readonly PushConfigItem[]) => (
    <FormGroup>
      {kinds.map(row => (
        <SwitchRow
          key={row.serviceCode}
          label={row.serviceName}
          description={row.serviceTips}
          value={row.status === '1'}
          emphasized={row.serviceCode === MASTER}
          onChange={on => change(row, on)}
        />
      ))}
    </FormGroup>
  );
  const master = rows.filter(({ serviceCode }) => serviceCode === MASTER);
  const others = rows.filter(({ serviceCode }) => serviceCode !== MASTER);
  return (
    <Loaded load={load}>
      {() => (
        <ScrollPage>
          {master.length > 0 && group(master)}
          {others.length > 0 && group(others)}
        </ScrollPage>
      )}
    </Loaded>
  );
}
