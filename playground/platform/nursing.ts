import { nursingEndpoints } from '../../src/nursing/endpoints';
import { platformNow } from '../../src/trelliskit/device/clock';
import { dateTimeOf, dateTimeText } from '../../src/trelliskit/rules/dates';
import { type Fields, fieldsOf, listOf } from '../../src/trelliskit/rules/json';
import { sumAmounts, withCents } from '../../src/trelliskit/rules/money';
import type { Account } from './account';
import { currentTimeText, dateInDays } from './days';
import { hospitalStays } from './discharge';
import { createSvgUrl } from './drawing';
import { type EventHandlers, takeOrderChanges } from './externalEvents';
import { readBase64File } from './file';
import type { PlatformHandlers } from './handlers';
import { findAddress } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { refuse } from './refuse';
import { attachmentsOf, keepPicture } from './uploads';

const iconOf = (fileName: string) => `data:image/png;base64,${readBase64File(`nursing/${fileName}.png`)}`;

/** Returns a placeholder for a document photographed by a patient or nurse. */
const documentPicture = (backgroundColor: string, lineColor: string) =>
  createSvgUrl(
    96,
    96,
    `<path fill="${backgroundColor}" d="M0 0h96v96H0z"/><path fill="#fff" stroke="${lineColor}" stroke-width="2" d="M26 16h32l14 14v50H26z"/>
<path stroke="${lineColor}" stroke-width="3" d="M34 40h30M34 50h30M34 60h20"/>`,
  );

const icons = {
  wound: iconOf('plaster'),
  tube: iconOf('drip'),
  stoma: iconOf('drop'),
  illness: iconOf('heart'),
};
const categories = [
  ['伤口护理', icons.wound],
  ['管路护理', icons.tube],
  ['注射采血', iconOf('syringe')],
  ['母婴护理', iconOf('baby')],
  ['造口护理', icons.stoma],
  ['压疮护理', iconOf('bed')],
  ['康复护理', iconOf('walker')],
  ['慢病管理', icons.illness],
].map(([categoryName, icon], index) => ({ categoryId: `category-${index}`, categoryName, icon }));

const createConsumable = (counsumName: string, consumPrice: string, baseNum: number) => ({
  consumId: `consumable-${counsumName}`,
  counsumName,
  sonsumCompany: '示范医用材料厂',
  consumSpecs: '10cm*12cm',
  consumModel: 'M',
  baseNum,
  consumUnit: '片',
  consumPrice,
});
const createService = (
  serviceId: string,
  categoryName: string,
  serviceName: string,
  price: string,
  visitPrice: string,
  icon: string,
  serviceDesc: string,
) => ({
  serviceId,
  categoryName,
  serviceName,
  serviceDesc,
  icon,
  price,
  visitPrice,
  baseConsumPrice: price === '0' ? '' : '68.5',
  serviceSummar: '请在护士上门前准备好病历和用药清单。',
  serviceForPeople: '携带导管出院、行动不便的患者。',
  serviceRisk: '操作后可能有轻微渗血，护士会留观十五分钟。',
  serviceTips: '',
  serviceNotice: '护士出发前可以全额退费。',
  basicsConsumVo:
    price === '0' ? [] : [createConsumable('透明敷贴', '18.5', 3), createConsumable('无菌手套', '6.5', 2)],
  serviceOperationVos: [
    { operationName: serviceName, operationUnit: '次', operationNum: '1', operationPrice: price },
  ],
});
const services = [
  createService(
    'service-0',
    '管路护理',
    'PICC导管维护',
    '120',
    '50',
    icons.tube,
    '更换敷料与接头、冲管封管，检查穿刺点有无红肿渗液，适合出院后仍需维护的患者。',
  ),
  createService(
    'service-1',
    '伤口护理',
    '伤口换药',
    '80',
    '50',
    icons.wound,
    '术后切口、外伤及慢性伤口的清洁、消毒与包扎',
  ),
  createService(
    'service-3',
    '管路护理',
    '留置导尿管更换',
    '100',
    '50',
    icons.stoma,
    '更换导尿管与尿袋，指导家属日常护理',
  ),
  createService(
    'service-2',
    '慢病管理',
    '健康指导',
    '0',
    '0',
    icons.illness,
    '用药、饮食与测量血压血糖的指导',
  ),
];

const optionalConsumables = [
  createConsumable('水胶体敷料', '12.5', 0),
  createConsumable('弹力绷带', '3.3', 1),
];

const consumableRow = (consumable: ReturnType<typeof createConsumable>, count: number) => ({
  ...consumable,
  consumNum: String(count),
  totleFree: String(sumAmounts([Number(consumable.consumPrice) * count])),
});
const procedureRow = (operatioName: string, price: string) => ({
  operatioName,
  operatioUnit: '次',
  operatioNum: '1',
  operatioPrice: price,
  totleFree: price,
});
const totalOf = (rows: readonly { totleFree: string }[]) =>
  withCents(sumAmounts(rows.map(({ totleFree }) => totleFree)));

/** Returns the order fields for a nursing service and the chosen consumables: names, prices and bill items. */
function serviceFieldsOf(service: (typeof services)[number] | undefined, optionCunsums: Fields[] = []) {
  const { categoryName, serviceName = '', price = '', visitPrice, basicsConsumVo = [] } = service ?? {};
  const basics = basicsConsumVo.map(consumable => consumableRow(consumable, consumable.baseNum));
  const options = optionalConsumables.flatMap(consumable => {
    const choice = optionCunsums.find(({ consumId }) => consumId === consumable.consumId);
    return choice ? [consumableRow(consumable, Number(choice.num))] : [];
  });
  const prices = {
    visitPrice,
    servicePrice: price,
    baseConsumPrice: totalOf(basics),
    optionConsumPrice: totalOf(options),
  };
  const total = sumAmounts(Object.values(prices));
  return {
    categoryName,
    serviceName,
    ...prices,
    appointTotalPrice: withCents(total),
    cost: { totleFree: String(total), paymentPayWay: '1' },
    // `consumables` is keyed by a request's `consumType`, and `procedures` by its `createType`.
    consumables: { 1: basics, 2: options, 3: [consumableRow(createConsumable('透明敷贴', '18.5', 3), 3)] },
    procedures: { 1: [procedureRow(serviceName, price)], 2: [procedureRow('换药', '30.5')] },
  };
}

const PAYMENT_PERIOD_MS = 30 * 60_000;

const assessmentsOf = (idNo: unknown) =>
  Array.from({ length: 3 }, (_, index) => {
    const pictures = [documentPicture('#E3E7DC', '#84906E'), documentPicture('#DCE6EF', '#6E8BA5')];
    const estimateSheet = index ? [] : pictures;
    return {
      assessId: `assess-${index}`,
      inpNo: `${String(idNo).slice(-4)}${index}`,
      createTime: `${dateInDays(-index * 30 - 9)} 10:00`,
      estimateSheet,
      attaches: estimateSheet,
      hospitalNo: 'H1',
    };
  });

/** The day of a sample visit by the order's status, in days from today. All other visits were two days ago. */
const visitDayOf: Record<string, number | undefined> = { 1: 2, 50: 0 };
let lastNumber = 0;
const createOrder = (status: string, fields: Fields = {}): Fields => ({
  orderId: `nursing-${++lastNumber}`,
  status,
  statusOther: '',
  failReason: '',
  ...serviceFieldsOf(services[0]),
  patientName: '林国栋',
  sex: '1',
  age: '71',
  pid: 'p-1001',
  serviceTime: `${dateInDays(visitDayOf[status] ?? -2)} 10:30`,
  orderTime: `${dateInDays((visitDayOf[status] ?? -2) - 2)} 08:14`,
  address: '东岭省云溪市城东区春和街道云栖路88号云栖花园',
  serviceAddress: { address: '东岭省云溪市城东区春和街道云栖路88号云栖花园' },
  payTimeOut: `${dateTimeText(dateTimeOf(platformNow(PAYMENT_PERIOD_MS)))}:00`,
  recordId: status === '200' ? 'record-1' : ' ',
  isRemark: '2',
  nurseId: 'N1',
  nurseName: '何静',
  onlineVisitId: 'HL20261223000478',
  trafficPrice: '26',
  suppConsumPrice: '',
  operationConsumPrice: '',
  clearMind: '1',
  accompanied: '1',
  illnessDesc: '右上臂PICC置管第5周，本周敷料边缘卷起，穿刺点周围有点发红，不发热。',
  attaches: [documentPicture('#DCE6EF', '#6E8BA5'), documentPicture('#EFE0D7', '#A58672')],
  questionAttachVos: [
    {
      questionTitle: '上门护理安全评估问卷',
      questionWriteFlag: '1',
      questionForceFlag: '1',
      attachUrl: 'https://questions.example/questionnaire/1',
    },
    { questionTitle: '居家环境问卷', questionWriteFlag: '1', attachUrl: '' },
  ],
  records: [
    {
      ...hospitalStays[0],
      deptName: hospitalStays[0]?.visitDept,
      visitTime: hospitalStays[0]?.startDateTime,
    },
    {
      deptName: '消化内科',
      visitTime: dateInDays(-5),
      treatmentPlat: '2',
      furthConsultOrderId: 'order-old-0',
    },
  ],
  healthRecordList: [{ msg: `血压 132/84mmHg ${dateInDays(-3)}`, type: '1' }],
  assess: assessmentsOf('004821')[0],
  ...fields,
});
const sampleOrders = () => [
  createOrder('1', { ...serviceFieldsOf(services[1]), payTimeOut: `${dateInDays(-1)} 08:14:00` }),
  createOrder('1'),
  createOrder('50'),
  createOrder('70', {
    suppConsumPrice: '55.5',
    operationConsumPrice: '30.5',
    cost: { totleFree: '86', paymentPayWay: '1' },
  }),
  createOrder('200'),
  createOrder('-500', { statusOther: '20' }),
  ...Array.from({ length: 20 }, () => createOrder('200', { isRemark: '1' })),
];
const storedOrdersOf = perAccount(({ members }): Fields[] => (members.length ? sampleOrders() : []));
const eventHandlers: EventHandlers = {
  cancelled: () => ({ status: '-500', statusOther: '20' }),
  ranOut: () => ({ status: '-500', statusOther: '10' }),
  costs: totleFree => ({ cost: { totleFree, paymentPayWay: '1' }, appointTotalPrice: totleFree }),
  left: () => ({ status: '50' }),
  owes: totleFree => ({
    status: '70',
    cost: { totleFree, paymentPayWay: '1' },
    suppConsumPrice: totleFree,
  }),
};
function ordersOf(account: Account): Fields[] {
  const orders = storedOrdersOf(account);
  for (const order of orders) Object.assign(order, takeOrderChanges(account, order.orderId, eventHandlers));
  // Applies any payments made through the host since the last request.
  for (const order of orders) {
    if (order.status === '1' && account.externalEvents.delete(`paid ${order.orderId}`)) order.status = '30';
    if (order.status === '70' && account.externalEvents.delete(`paid ${order.orderId} 2`)) {
      const total = sumAmounts([order.appointTotalPrice, fieldsOf(order.cost).totleFree]);
      Object.assign(order, { status: '200', appointTotalPrice: withCents(total) });
    }
  }
  return orders;
}
const findOrder = (account: Account, id: unknown) => ordersOf(account).find(({ orderId }) => orderId === id);

export const nursingHandlers: PlatformHandlers = {
  endpoints: nursingEndpoints,
  operations: {
    Querycategorys: () => categories,
    Querypopularservices: () => services,
    Querycategoryservices: () => services,
    GetAds: () => [],
    Queryservicedetail: ({ serviceId }) => services.find(service => service.serviceId === serviceId),
    Queryconsumbyservice: () => optionalConsumables,
    QueryList: () =>
      ['上门护理安全评估问卷', '居家环境问卷'].map((questionTitle, index) => ({
        questionTitle,
        questionUrl: 'https://questions.example/questionnaire/',
        questionWriteFlag: '1',
        questionForceFlag: index ? '0' : '1',
      })),
    Queryassesslistbypatinet: ({ idNo, ...paging }) => pageOf(assessmentsOf(idNo), paging),
    nurseUploadattach: ({ attach }, account) => keepPicture(account, attach),
    Savenursingorder(fields, account) {
      if (String(fields.illnessDesc).includes('拒绝这次申请'))
        return refuse('该时间段护士已约满，请选择其他时间');
      const service = services.find(({ serviceId }) => serviceId === fields.serviceId);
      const isFree = service?.price === '0';
      const serviceFields = serviceFieldsOf(service, listOf(fields.optionCunsums));
      const { address, villageDetailAddress } = findAddress(account, fields.addressId) ?? {};
      const homeAddress = [address, villageDetailAddress].join('');
      const newOrder = createOrder(isFree ? '30' : '1', {
        ...serviceFields,
        pid: fields.pid,
        patientName: fields.patientName,
        sex: fields.sex,
        age: fields.age,
        serviceTime: fields.serviceTime,
        orderTime: currentTimeText(),
        address: homeAddress,
        serviceAddress: { address: homeAddress },
        clearMind: fields.clearMind,
        accompanied: fields.accompanied,
        illnessDesc: fields.illnessDesc,
        attaches: attachmentsOf(account, fields.attachIds),
        questionAttachVos: fields.questionAttachDtos,
        records: fields.visits,
        healthRecordList: [],
        assess: assessmentsOf(fields.patientSn).find(({ assessId }) => assessId === fields.assessId),
      });
      ordersOf(account).unshift(newOrder);
      return {
        orderId: newOrder.orderId,
        payTimeOutSecond: 1800,
        paymentPayWay: isFree ? '2' : '1',
        totalFree: serviceFields.cost.totleFree,
      };
    },
    NGetnurseorderlist: ({ pageNo, pageSize }, account) =>
      pageOf(ordersOf(account), { pageNum: pageNo, pageSize }),
    NQuerynusringorderdetail({ orderId }, account) {
      const order = findOrder(account, orderId);
      if (!order) return refuse('未找到该预约');
      // Imitate the real platform, which may omit `cost`: send `cost` only when a surcharge is due (status "70").
      return order.status === '70' ? order : { ...order, cost: undefined };
    },
    NCancelorder({ orderId, cancelType }, account) {
      const order = findOrder(account, orderId);
      if (!order || !cancelType) return 0;
      Object.assign(order, { status: '-500', statusOther: '20' });
      return 1;
    },
    NQueryconsumedetail({ orderId, consumType, createType }, account) {
      const { consumables, procedures } = findOrder(account, orderId) ?? {};
      return {
        consumDetailVos: fieldsOf(consumables)[String(consumType)] ?? [],
        operationDetailVos: fieldsOf(procedures)[String(createType)] ?? [],
      };
    },
    NGetrecordinfo: () => ({
      patientInfo: '林国栋 男 71岁',
      nursingType: 'PICC导管维护',
      recordTime: `${dateInDays(-2)} 10:42:00`,
      temperature: '36.5',
      systolic: '132',
      diastolic: '84',
      allergy: '青霉素过敏',
      records: '更换敷料，冲管封管通畅，穿刺点无红肿。',
      createBy: '何静',
      createTime: `${dateInDays(-2)} 11:05:00`,
      lastEditBy: '沈若兰',
      lastEditTime: `${dateInDays(-1)} 09:00:00`,
    }),
    Submitevaluate({ remarkObjId }, account) {
      const order = findOrder(account, remarkObjId);
      if (order) order.isRemark = '1';
      return '';
    },
  },
};
