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
import { MASTER_CODE, noticesOf, type PushConfigItem } from './rows';

const parseSavedSettings = listParser(recordParser({ serviceCode: textOf, status: textOf }));

async function loadNotices({ service, launch, call }: Service) {
  const { app, userId } = launch;
  const result = await call(members.Getpushconfig, { appCode: app, userId }, { parse: parseSavedSettings });
  return result.ok ? { ...result, data: noticesOf(service, result.data ?? []) } : result;
}

function saveNotices({ launch, send }: Service, rows: readonly PushConfigItem[]) {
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

  const toggleNotice = useSubmit(async (changedRow: PushConfigItem, isOn: boolean) => {
    const newRows = rows.map(row => (row === changedRow ? { ...row, status: isOn ? '1' : '2' } : row));
    setRows(newRows);
    const result = await saveNotices(service, newRows);
    const isSaved = result.ok && result.data !== undefined;
    if (!isSaved) setRows(rows);
    if (!result.ok) showError(result, '网络异常请稍后重试');
    else toast(isSaved ? '设置成功！' : '设置失败！', { position: 'bottom' });
  });

  const renderGroup = (groupRows: readonly PushConfigItem[]) => (
    <FormGroup>
      {groupRows.map(row => (
        <SwitchRow
          key={row.serviceCode}
          label={row.serviceName}
          description={row.serviceTips}
          value={row.status === '1'}
          emphasized={row.serviceCode === MASTER_CODE}
          onChange={isOn => toggleNotice(row, isOn)}
        />
      ))}
    </FormGroup>
  );
  const masterRows = rows.filter(({ serviceCode }) => serviceCode === MASTER_CODE);
  const otherRows = rows.filter(({ serviceCode }) => serviceCode !== MASTER_CODE);
  return (
    <Loaded load={load}>
      {() => (
        <ScrollPage>
          {masterRows.length > 0 && renderGroup(masterRows)}
          {otherRows.length > 0 && renderGroup(otherRows)}
        </ScrollPage>
      )}
    </Loaded>
  );
}
