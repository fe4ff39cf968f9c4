import type { Service } from '../../trelliskit/service';
import { byEdition } from '../../trelliskit/service/editions';

/** The user's setting for a type of push notification. `status` is "1" if the type is enabled. */
export interface NoticeSetting {
  serviceName: string;
  serviceCode: string;
  serviceTips: string;
  status: string;
}

/** The service code of the switch that turns all notifications on or off. */
export const MASTER_SWITCH_CODE = '-1';

type NoticeType = readonly [serviceCode: string, serviceName: string, serviceTips: string];

const defaultNoticeTypes: readonly NoticeType[] = [
  ['10033', '满意度调查通知', '有新的满意度评价时，发送通知'],
  ['100004', '检查检验报告', '有新的检查检验报告时，发送通知'],
];

const noticeTypesOf = byEdition<readonly NoticeType[]>(
  {
    VOMAR: [
      [MASTER_SWITCH_CODE, '接收消息通知', '关闭时，将无法接收APP发送所有通知'],
      ['100004', '检查检验报告', '有新的检查检验报告时，发送通知'],
      ['100005', '候诊提醒', '获取候诊提醒相关业务通知'],
      ['100001', '在线复诊', '获取在线复诊相关业务通知'],
      ['100008', '初诊咨询', '获取初诊咨询相关业务通知'],
      ['100003', '住院缴费', '获取住院缴费相关业务通知'],
      ['10076', '自助入院', '获取自助入院相关业务通知'],
      ['10168', '出院带药', '获取出院带药相关业务通知'],
      ['10011', '线上咨询', '获取线上咨询相关业务通知'],
      ['10010', '病案复印', '获取病案复印相关业务通知'],
      ['10075', '出院随访', '获取出院随访相关业务通知'],
    ],
    TIGAM: [...defaultNoticeTypes, ['10168', '用药指导通知', '有新的用药指导时，发送通知']],
    PAVEK: [
      ...defaultNoticeTypes,
      ['10068', '各平台挂号通知', '预约挂号成功时，发送通知'],
      ['10168', '出院带药通知', '有新的出院带药信息时，发送通知'],
      ['100001', '互联网诊疗通知', '互联网诊疗预约成功时，发送通知'],
      ['100007', '检查通知', '检查预约成功后发送注意事项通知'],
      ['10026', '用药指导通知', '取药后发送用药指导通知'],
    ],
  },
  defaultNoticeTypes,
);

/**
 * Returns the edition's notification types with the user's saved settings. A type without a saved setting is enabled.
 * If the master switch is off, the result contains only the master switch.
 */
export function noticeSettingsOf(
  service: Service,
  savedSettings: readonly { serviceCode: string; status: string }[],
): NoticeSetting[] {
  const statusByCode = new Map(savedSettings.map(({ serviceCode, status }) => [serviceCode, status]));
  const settings = noticeTypesOf(service).map(([serviceCode, serviceName, serviceTips]) => {
    return { serviceName, serviceCode, serviceTips, status: statusByCode.get(serviceCode) || '1' };
  });
  const disabledMasterSwitch = settings.find(
    ({ serviceCode, status }) => serviceCode === MASTER_SWITCH_CODE && status === '2',
  );
  return disabledMasterSwitch ? [disabledMasterSwitch] : settings;
}
