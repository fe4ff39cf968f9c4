import { introductions } from '../src/hospital/introduction/records';

/**
 * Describes one service. `firstText` is text that appears on the service's first screen. Tests and benchmarks wait for
 * this text to know that the service has loaded.
 */
type ServiceRow = readonly [moduleName: string, title: string, purpose: string, firstText: string];

/** The services that a host app can open, grouped by topic. */
export const serviceGroups: readonly { title: string; services: readonly ServiceRow[] }[] = [
  {
    title: '成员与就诊卡',
    services: [
      ['Mine_ManageMember', '成员列表', '家人的资料、实人认证和病历授权', '林知夏'],
      ['bindCard', '绑定医疗卡', '添加医院的就诊卡，首次就诊建档', '林知夏'],
    ],
  },
  {
    title: '看医生',
    services: [
      ['InternetHospital', '互联网医院', '预约线上复诊，与医生图文或视频沟通', '消化内科'],
      ['NurseService', '护理服务', '预约护士上门', '伤口护理'],
      ['Mine_MyDoctor', '我的医生', '看过的医生和次数', '沈怀瑾'],
      ['VisitInfo', '出诊信息', '各科室医生的出诊时间', '内科'],
      ['10109', '专家介绍', '各科室的专家', '沈怀瑾'],
      ['HospitalIntroduce', '医院介绍', '地址、电话和路线', '医院地址'],
    ],
  },
  {
    title: '报告与病历',
    services: [
      ['Scan_reports', '查看报告', '检验、检查等报告原文', '血常规'],
      ['Med_VisitRecord', '就诊详情', '一次就诊的报告、处方和评价', '就诊日期'],
      ['MedicineRecord', '查看病历', '医生写下的病历', '现病史'],
      ['SelfCreateMedRecord', '自建病历', '自己保存的纸质病历照片', '慢性非萎缩性胃炎'],
      ['HealthRecord', '健康记录', '记录血压、血糖，查看趋势', '近期血压'],
      ['OperationState', '手术查询', '家人的手术进行到哪一步', '更新时间'],
      ['Mine_NurseEvaluate', '护理服务评估记录', '住院期间的护理评估', '00290'],
    ],
  },
  {
    title: '用药',
    services: [
      ['Prescription', '处方详情', '选择取药方式并支付', '药品配送'],
      ['TigamOutHosBringMedical', '出院带药', '出院时带回家的药', '心脏大血管外科'],
      ['MedicationGuide', '用药指导', '每种药怎样服用', '华法林钠片'],
    ],
  },
  {
    title: '费用',
    services: [
      ['QueryCost', '费用查询', '住院和门诊的费用明细', '住院费用'],
      ['QueryPrice', '价格查询', '检查、药品等的价格', '检查费'],
      ['MyInvoice', '我的发票', '电子发票及其二维码', '12.50'],
    ],
  },
  {
    title: '账号与设置',
    services: [
      ['Mine_MyAccount', '我的账号', '修改手机号、密码，注销账号', '修改手机号'],
      ['Mine_NotifyPush', '通知推送', '选择接收哪些消息', '检查检验报告'],
      ['MyFeedBack', '意见反馈', '常见问题，向医院提问', '报告查询'],
      ['ServiceAgreement', '用户服务协议', '使用服务的约定', '用户服务协议'],
      ['PrivacyPolicy', '隐私政策', '个人信息的使用和保护', '隐私政策'],
    ],
  },
];

export const firstTexts: Readonly<Record<string, string>> = Object.fromEntries(
  serviceGroups.flatMap(({ services }) =>
    services.map(([moduleName, , , firstText]) => [moduleName, firstText]),
  ),
);

/**
 * Returns whether the playground lists a service for an edition. The hospital introduction is listed only if the
 * edition has an entry in `introductions`. All other services are always listed.
 */
export const isListed = (moduleName: string, edition: string) =>
  moduleName !== 'HospitalIntroduce' || edition in introductions;

/** The network and server conditions that the stand-in platform can simulate. */
export const scenarios: readonly (readonly [name: string, title: string])[] = [
  ['', '一切正常'],
  ['slow', '网络很慢（2 秒）'],
  ['offline', '没有网络'],
  ['lost', '办理成功，但收不到回应'],
  ['silent', '没有回应（30 秒后超时）'],
  ['broken', '返回网页而不是数据'],
  ['down', '系统维护'],
  ['empty', '没有任何数据的新账号'],
  ['expired', '登录已过期'],
  ['elsewhere', '已在其他设备登录'],
];
