import { useEffect, useState } from 'react';
import { memberOperations } from '../../patients';
import { deviceOS } from '../../trelliskit/device/platform';
import { FormGroup, SwitchRow } from '../../trelliskit/form';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { ScrollPage } from '../../trelliskit/views';
import { MASTER_SWITCH_CODE, type NoticeSetting, noticeSettingsOf } from './noticeSettings';

const parseSavedSettings = listParser(recordParser({ serviceCode: textOf, status: textOf }));

async function loadSettings({ service, launch, call }: Service) {
  const { app, userId } = launch;
  const result = await call(
    memberOperations.Getpushconfig,
    { appCode: app, userId },
    { parse: parseSavedSettings },
  );
  return result.ok ? { ...result, data: noticeSettingsOf(service, result.data ?? []) } : result;
}

function saveSettings({ launch, send }: Service, settings: readonly NoticeSetting[]) {
  const { app: appCode, hospitalNo, userId } = launch;
  const requestRows = settings.map(setting => ({ ...setting, appCode, hospitalNo, userId }));
  const Arr_Params = deviceOS === 'android' ? JSON.stringify(requestRows) : requestRows;
  return send(memberOperations.Addoruppushconfig, { Arr_Params });
}

/** The settings screen where the user switches each type of push notification on or off. */
export function NotifyPushPage() {
  const { service, showError, toast } = useService();
  useHeader({ title: '通知推送' });
  const settingsLoad = useLoad(() => loadSettings(service), []);
  const [settings, setSettings] = useState<readonly NoticeSetting[]>([]);
  const { data } = settingsLoad;
  useEffect(() => {
    if (data) setSettings(data);
  }, [data]);

  const switchNotification = useSubmit(async (changedSetting: NoticeSetting, isOn: boolean) => {
    const newSettings = settings.map(setting =>
      setting === changedSetting ? { ...setting, status: isOn ? '1' : '2' } : setting,
    );
    setSettings(newSettings);
    const result = await saveSettings(service, newSettings);
    const isSaved = result.ok && result.data !== undefined;
    if (!isSaved) setSettings(settings);
    if (!result.ok)
      showError(isOutcomeUnknown(result) ? result : { ...result, message: '网络异常请稍后重试' });
    else toast(isSaved ? '设置成功！' : '设置失败！', { position: 'bottom' });
  });

  const renderGroup = (groupSettings: readonly NoticeSetting[]) => (
    <FormGroup>
      {groupSettings.map(setting => (
        <SwitchRow
          key={setting.serviceCode}
          label={setting.serviceName}
          description={setting.serviceTips}
          value={setting.status === '1'}
          emphasized={setting.serviceCode === MASTER_SWITCH_CODE}
          onChange={isOn => switchNotification(setting, isOn)}
        />
      ))}
    </FormGroup>
  );
  const masterSettings = settings.filter(({ serviceCode }) => serviceCode === MASTER_SWITCH_CODE);
  const otherSettings = settings.filter(({ serviceCode }) => serviceCode !== MASTER_SWITCH_CODE);
  return (
    <Loaded load={settingsLoad}>
      {() => (
        <ScrollPage>
          {masterSettings.length > 0 && renderGroup(masterSettings)}
          {otherSettings.length > 0 && renderGroup(otherSettings)}
        </ScrollPage>
      )}
    </Loaded>
  );
}
