import { nursingEndpoints } from '../../src/nursing/endpoints';
import { platformNow } from '../../src/trelliskit/device/clock';
import { dateTimeOf, dateTimeText } from '../../src/trelliskit/rules/dates';
import { type Fields, listOf } from '../../src/trelliskit/rules/json';
import { total } from '../../src/trelliskit/rules/money';
import type { Account } from './account';
import type { Answers } from './answers';
import { dayIn } from './days';
import { stays } from './discharge';
import { drawing } from './drawing';
import { type News, newsOf } from './elsewhere';
import { file } from './file';
import { addressWith } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { refuse } from './refuse';

/** Returns the icon of a nursing category or service as a data URL. */
const pictureOf = (sign: string) => `data:image/png;base64,${file(`nursing/${sign}.png`)}`;

/** Returns a placeholder for a document photographed by a patient or nurse. */
const paper = (ground: string, line: string) =>
  drawing(
    96,
    96,
    `<path fill="${ground}" d="M0 0h96v96H0z"/><path fill="#fff" stroke="${line}" stroke-width="2" d="M26 16h32l14 14v50H26z"/>
<path stroke="${line}" stroke-width="3" d="M34 40h30M34 50h30M34 60h20"/>`,
  );

const pictures = {
  wound: pictureOf('plaster'),
  tube: pictureOf('drip'),
  stoma: pictureOf('drop'),
  illness: pictureOf('heart'),
};
const categories = [
  ['伤口护理', pictures.wound],
  ['管路护理', pictures.tube],
  ['注射采血', pictureOf('syringe')],
  ['母婴护理', pictureOf('baby')],
  ['造口护理', pictures.stoma],
  ['压疮护理', pictureOf('bed')],
  ['康复护理', pictureOf('walker')],
  ['慢病管理', pictures.illness],
].map(([categoryName, icon], index) => ({ categoryId: `category-${index}`, categoryName, icon }));

const consumable = (counsumName: string, consumPrice: string, baseNum: number) => ({
  consumId: `consumable-${counsumName}`,
  counsumName,
  sonsumCompany: '示范医用材料厂',
  consumSpecs: '10cm*12cm',
  consumModel: 'M',
  baseNum,
  consumUnit: '片',
  consumPrice,
});
const service = (
  serviceId: string,
  serviceName: string,
  price: string,
  visitPrice: string,
  icon: string,
  serviceDesc: string,
) => ({
  serviceId,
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
  basicsConsumVo: price === '0' ? [] : [consumable('透明敷贴', '18.5', 3), consumable('无菌手套', '6.5', 2)],
  serviceOperationVos: [
    { operationName: 'PICC导管维护', operationUnit: '次', operationNum: '1', operationPrice: price },
  ],
});
const services = [
  service(
    'service-0',
    'PICC导管维护',
    '120',
    '50',
    pictures.tube,
    '更换敷料与接头、冲管封管，检查穿刺点有无红肿渗液，适合出院后仍需维护的患者。',
  ),
  service('service-1', '伤口换药', '80', '50', pictures.wound, '术后切口、外伤及慢性伤口的清洁、消毒与包扎'),
  service('service-3', '留置导尿管更换', '100', '50', pictures.stoma, '更换导尿管与尿袋，指导家属日常护理'),
  service('service-2', '健康指导', '0', '0', pictures.illness, '用药、饮食与测量血压血糖的指导'),
];

const extras = [consumable('水胶体敷料', '12.5', 0), consumable('弹力绷带', '3.3', 1)];
/** Returns the total price of a nursing service, including the chosen optional consumables. */
const priceOf = (known: (typeof services)[number] | undefined, chosen: Fields[]) =>
  total([
    ...[known?.price, known?.visitPrice, known?.baseConsumPrice || 0],
    ...chosen.map(({ consumId, num }) => {
      const { consumPrice } = extras.find(extra => extra.consumId === consumId) ?? {};
      return Number(consumPrice) * Number(num);
    }),
  ]);

const PAY_TIME = 30 * 60_000;

const assessment = {
  inpNo: '0048213',
  createTime: dayIn(-30),
  attaches: [{ attachUrl: paper('#E3E7DC', '#84906E') }],
};

let made = 0;
const order = (status: string, fields: Fields = {}): Fields => ({
  orderId: `nursing-${++made}`,
  status,
  statusOther: '',
  failReason: '',
  categoryName: '管路护理',
  serviceName: 'PICC导管维护',
  patientName: '林国栋',
  sex: '1',
  age: '71',
  pid: 'p-1001',
  serviceTime: `${dayIn(2)} 10:30`,
  orderTime: `${dayIn(0)} 08:14`,
  address: '东岭省云溪市城东区春和街道云栖路88号云栖花园',
  serviceAddress: { address: '东岭省云溪市城东区春和街道云栖路88号云栖花园' },
  payTimeOut: `${dateTimeText(dateTimeOf(platformNow(PAY_TIME)))}:00`,
  cost: { totleFree: status === '70' ? '86' : '238.5', paymentPayWay: '1' },
  recordId: status === '200' ? 'record-1' : ' ',
  isRemark: status === '200' ? '2' : '1',
  nurseId: 'N1',
  nurseName: '何静',
  onlineVisitId: 'HL20261223000478',
  visitPrice: '50',
  servicePrice: '120',
  baseConsumPrice: '68.50',
  optionConsumPrice: '0',
  trafficPrice: '26',
  suppConsumPrice: '',
  operationConsumPrice: '',
  appointTotalPrice: '238.50',
  clearMind: '1',
  accompanied: '1',
  illnessDesc: '右上臂PICC置管第5周，本周敷料边缘卷起，穿刺点周围有点发红，不发热。',
  attaches: [paper('#DCE6EF', '#6E8BA5'), paper('#EFE0D7', '#A58672')],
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
    { ...stays[0], deptName: stays[0]?.visitDept, visitTime: stays[0]?.startDateTime },
    { deptName: '消化内科', visitTime: dayIn(-5), treatmentPlat: '2', furthConsultOrderId: 'order-old-0' },
  ],
  healthRecordList: [{ msg: `血压 132/84mmHg ${dayIn(-3)}`, type: '1' }],
  assess: assessment,
  ...fields,
});
const firstOrders = () => [
  order('1', { serviceName: '伤口换药', payTimeOut: `${dayIn(-1)} 08:14:00` }),
  order('1'),
  order('50'),
  order('70'),
  order('200'),
  order('-500', { statusOther: '20' }),
  ...Array.from({ length: 20 }, () => order('200', { isRemark: '1' })),
];
const keptFor = perAccount(({ members }): Fields[] => (members.length ? firstOrders() : []));
const news: News = {
  cancelled: () => ({ status: '-500', statusOther: '20' }),
  ranOut: () => ({ status: '-500', statusOther: '10' }),
  costs: totleFree => ({ cost: { totleFree, paymentPayWay: '1' } }),
  left: () => ({ status: '50' }),
  owes: totleFree => ({ status: '70', cost: { totleFree, paymentPayWay: '1' } }),
};
function ordersOf(account: Account): Fields[] {
  const known = keptFor(account);
  for (const kept of known) Object.assign(kept, newsOf(account, kept.orderId, news));
  // Applies any payments made through the host since the last request.
  for (const kept of known) {
    if (kept.status === '1' && account.doneByHost.delete(`paid ${kept.orderId}`)) kept.status = '30';
    if (kept.status === '70' && account.doneByHost.delete(`paid ${kept.orderId} 2`)) kept.status = '200';
  }
  return known;
}
const found = (account: Account, id: unknown) => ordersOf(account).find(({ orderId }) => orderId === id);

export const nursingAnswers: Answers = {
  endpoints: nursingEndpoints,
  operations: {
    Querycategorys: () => categories,
    Querypopularservices: () => services,
    Querycategoryservices: () => services,
    GetAds: () => [],
    Queryservicedetail: ({ serviceId }) => services.find(known => known.serviceId === serviceId),
    Queryconsumbyservice: () => extras,
    QueryList: () =>
      ['上门护理安全评估问卷', '居家环境问卷'].map((questionTitle, index) => ({
        questionTitle,
        questionUrl: 'https://questions.example/questionnaire/',
        questionWriteFlag: '1',
        questionForceFlag: index ? '0' : '1',
      })),
    Queryassesslistbypatinet: ({ idNo, pageNum, pageSize }) =>
      pageOf(
        Array.from({ length: 3 }, (_, index) => ({
          assessId: `assess-${index}`,
          inpNo: `${String(idNo).slice(-4)}${index}`,
          createTime: `${dayIn(-index * 30 - 9)} 10:00`,
          estimateSheet: index ? [] : [paper('#E3E7DC', '#84906E'), paper('#DCE6EF', '#6E8BA5')],
          hospitalNo: 'H1',
        })),
        { pageNum, pageSize },
      ),
    nurseUploadattach: () => `nursing-attach-${++made}`,
    Savenursingorder(fields, account) {
      if (String(fields.illnessDesc).includes('拒绝这次申请'))
        return refuse('该时间段护士已约满，请选择其他时间');
      const known = services.find(({ serviceId }) => serviceId === fields.serviceId);
      const isFree = known?.price === '0';
      const totleFree = String(priceOf(known, listOf(fields.optionCunsums)));
      const { address, villageDetailAddress } = addressWith(account, fields.addressId) ?? {};
      const home = [address, villageDetailAddress].join('');
      const created = order(isFree ? '30' : '1', {
        cost: { totleFree, paymentPayWay: '1' },
        serviceName: known?.serviceName,
        patientName: fields.patientName,
        sex: fields.sex,
        age: fields.age,
        serviceTime: fields.serviceTime,
        address: home,
        serviceAddress: { address: home },
        clearMind: fields.clearMind,
        accompanied: fields.accompanied,
        illnessDesc: fields.illnessDesc,
        // `order()` supplies sample attachments and records by default. Replace them with the submitted ones, using a
        // placeholder image for each uploaded picture.
        attaches: listOf(fields.attachIds).map(() => paper('#DCE6EF', '#6E8BA5')),
        questionAttachVos: fields.questionAttachDtos,
        records: fields.visits,
        healthRecordList: [],
        assess: fields.assessId && assessment,
      });
      ordersOf(account).unshift(created);
      return {
        orderId: created.orderId,
        payTimeOutSecond: 1800,
        paymentPayWay: isFree ? '2' : '1',
        totalFree: totleFree,
      };
    },
    NGetnurseorderlist: ({ pageNo, pageSize }, account) =>
      pageOf(ordersOf(account), { pageNum: pageNo, pageSize }),
    NQuerynusringorderdetail({ orderId }, account) {
      const kept = found(account, orderId);
      if (!kept) return refuse('未找到该预约');
      // Imitate the real platform, which may omit `cost`: send `cost` only when a surcharge is due (status "70").
      return kept.status === '70' ? kept : { ...kept, cost: undefined };
    },
    NCancelorder({ orderId, cancelType }, account) {
      const kept = found(account, orderId);
      if (!kept || !cancelType) return 0;
      Object.assign(kept, { status: '-500', statusOther: '20' });
      return 1;
    },
    NQueryconsumedetail: () => ({
      consumDetailVos: [{ ...consumable('透明敷贴', '18.5', 3), consumNum: '3', totleFree: '55.5' }],
      operationDetailVos: [
        {
          operatioName: '换药',
          operatioUnit: '次',
          operatioNum: '1',
          operatioPrice: '30.5',
          totleFree: '30.5',
        },
      ],
    }),
    NGetrecordinfo: () => ({
      patientInfo: '林国栋 男 71岁',
      nursingType: 'PICC导管维护',
      recordTime: `${dayIn(-2)} 10:42:00`,
      temperature: '36.5',
      systolic: '132',
      diastolic: '84',
      allergy: '青霉素过敏',
      records: '更换敷料，冲管封管通畅，穿刺点无红肿。',
      createBy: '何静',
      createTime: `${dayIn(-2)} 11:05:00`,
      lastEditBy: '沈若兰',
      lastEditTime: `${dayIn(-1)} 09:00:00`,
    }),
    Submitevaluate({ remarkObjId }, account) {
      const kept = found(account, remarkObjId);
      if (kept) kept.isRemark = '1';
      return '';
    },
  },
};
