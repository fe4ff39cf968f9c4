import { orderEndpoints } from '../../src/orders/endpoints';
import { type Fields, listOf } from '../../src/trelliskit/rules/json';
import { decoction } from '../reports/orders';
import { reportData } from '../reports/reportData';
import type { Account } from './account';
import { currentTimeText, dateInDays } from './days';
import { type EventHandlers, takeOrderChanges } from './externalEvents';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { medicineHandlers } from './medicines';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of a prescription order in manual testing. */
export const orderTestCases: readonly { title: string; instruction: string }[] = [
  { title: '没有可配送的药店', instruction: '由社会药房配送' },
  { title: '地址不在服务范围，也不能配送', instruction: '详细地址里有“偏远”' },
  { title: '未匹配到地址', instruction: '联系人“查无此人”' },
  { title: '未在规定时间内支付', instruction: '第二张处方，20 秒后超时' },
  { title: '付款的各种结果', instruction: '由模拟的医院 App 询问' },
  { title: '在别处付款、取消或改价', instruction: '控制台里的 elsewhere' },
];

const coordinates = {
  tencentLongitude: '120.61',
  tencentLatitude: '31.32',
  amapLongitude: '120.61',
  amapLatitude: '31.32',
  baiduLongitude: '120.62',
  baiduLatitude: '31.33',
};
const createMedicine = (drugName: string, drugSpec: string, totalPrice: string, drugDose: string) => ({
  drugName,
  drugSpec,
  drugQuantity: '1',
  drugQuantityBaseunit: '盒',
  itemTypeCode: '1',
  drugUsage: '口服',
  drugFrequencyDesc: '每日一次',
  drugDose,
  drugDoseUnit: 'mg',
  drugDays: '30',
  remark: '早饭后',
  totalPrice,
});

let lastNumber = 0;
const createPrescription = (status: string, statusDesc: string, fields: Fields = {}): Fields => {
  const number = ++lastNumber;
  return {
    recipeOrderId: `recipe-${number}`,
    status,
    statusOther: '',
    statusDesc,
    remindTips: '',
    payTimeOut: '1721',
    costType: '2',
    viewDrugDetailFlag: '1',
    supportMail: 1,
    supportSelf: 1,
    getDrugWay: '',
    drugstoreName: '',
    receiveAddressCache: '',
    recipeNo: `CF2612250${170 + number}`,
    recipeBillTime: `${dateInDays(0)} 10:21`,
    doctorUserName: '陈思远',
    userTitle: '主任医师',
    deptName: '心血管内科',
    hospitalNameCn: '示范医院',
    doctorCode: '20318',
    auditPharmacistName: '沈若兰',
    recipeValidDay: 3,
    details: [{}, {}],
    recipeDetailVos: [
      createMedicine('氯苯唑酸软胶囊', '61mg*30粒', '9600', '61'),
      createMedicine('呋塞米片', '20mg*100片', '18.4', '20'),
    ],
    specailSlowFlag: '0',
    patientName: '林国栋',
    sex: '1',
    age: '71',
    visitPatientName: '林国栋',
    visitSex: '1',
    visitAge: '71',
    visitTime: `${dateInDays(0)} 10:06`,
    diagnosis: '["心脏淀粉样变","慢性心力衰竭"]',
    recipeAmount: '9618.4',
    payAmount: '9618.40',
    deliveryAmount: '',
    syncRecipeFlag: '0',
    patientId: '00328817',
    ...coordinates,
    ...fields,
  };
};
const withDelivery = ({ recipeAmount = '9618.4', ...order }: Fields): Fields => ({
  ...order,
  recipeAmount,
  getDrugWay: '2',
  deliveryAmount: '12',
  payAmount: (Number(recipeAmount) + 12).toFixed(2),
  drugstoreName: '示范医院药房',
  deliveryCompanyNameCn: '快运',
  receiveAddressCache: JSON.stringify({
    receiveName: '林国栋',
    cellPhone: '13605748507',
    address: '东岭省云溪市城东区春和街道云栖路88号云栖花园',
  }),
});
const patientFields = (name: string, sex: string, age: string): Fields => ({
  ...{ patientName: name, sex, age },
  ...{ visitPatientName: name, visitSex: sex, visitAge: age },
});
const priceFields = (amount: string, ...recipeDetailVos: Fields[]): Fields => ({
  recipeDetailVos,
  details: recipeDetailVos,
  recipeAmount: amount,
  payAmount: amount,
});
/** Returns sample prescriptions from in-person visits. Some of their field names differ from those of online orders. */
export const outpatientPrescriptions = (): Fields[] =>
  typicalPrescriptions.map((fields, index) => {
    const { recipeDetailVos, recipeAmount, sex, ...order } = createPrescription('200', '已完成', fields);
    return {
      ...order,
      sex: sex === '1' ? '男' : '女',
      recipeBillTime: `${dateInDays(-30 * index - 5)} 10:21`,
      recipeDetails: recipeDetailVos,
      durgTotalAmount: recipeAmount,
    };
  });
/** Typical repeat prescriptions, reused across the sample orders. */
const typicalPrescriptions: readonly Fields[] = [
  {
    ...patientFields('林知夏', '2', '34'),
    ...priceFields('62.50', createMedicine('奥美拉唑肠溶胶囊', '20mg*28粒', '62.5', '20')),
    ...{
      doctorUserName: '沈若溪',
      userTitle: '副主任医师',
      deptName: '消化内科',
      diagnosis: '["反流性食管炎"]',
    },
  },
  {
    ...patientFields('周桂芳', '2', '68'),
    ...priceFields(
      '118.30',
      createMedicine('氨氯地平片', '5mg*28片', '46.8', '5'),
      createMedicine('阿托伐他汀钙片', '20mg*14片', '71.5', '20'),
    ),
    ...{ diagnosis: '["高血压","高脂血症"]' },
  },
  {},
];
const parseHerb = (text: string): Fields => {
  const [drugName = '', drugDose = '', drugUsage = ''] = text.split(' ');
  const dose = { drugDose, drugDoseUnit: 'g', drugQuantity: drugDose, drugQuantityBaseunit: 'g' };
  return { ...createMedicine(drugName, '', '12.88', ''), ...dose, drugUsage, drugDays: '7', remark: '' };
};
const pastPrescriptionFields = (index: number): Fields => ({
  ...typicalPrescriptions[index % typicalPrescriptions.length],
  recipeBillTime: `${dateInDays(-9 * index - 3)} 10:21`,
  visitTime: `${dateInDays(-9 * index - 3)} 10:06`,
});
const samplePrescriptions = () => [
  createPrescription('10', '待支付'),
  createPrescription('10', '待支付', { payTimeOut: '20', supportSelf: 0 }),
  createPrescription('10', '待提交', { costType: '1', supportMail: 0, viewDrugDetailFlag: '0' }),
  createPrescription('25', '待结算', { getDrugWay: '1' }),
  createPrescription('30', '待取药', {
    getDrugWay: '1',
    drugstoreName: '康禾大药房云栖店',
    getDrugCode: '482 913',
    syncRecipeFlag: '1',
    guidanceInfos: [{ projectName: '取药', projectDesc: '门诊楼一层 3 号窗口' }],
  }),
  createPrescription('10', '待支付', {
    ...typicalPrescriptions[0],
    ...decoction,
    ...priceFields('38.64', ...['黄芪 15', '制附子 9 先煎60分钟', '薄荷 6 后下'].map(parseHerb)),
  }),
  ...Array.from({ length: 24 }, (_, index) =>
    index % 4 === 3
      ? createPrescription('-510', '已取消', {
          ...pastPrescriptionFields(index),
          statusOther: index % 8 === 3 ? '10' : '',
        })
      : createPrescription('200', '已完成', {
          ...withDelivery(pastPrescriptionFields(index)),
          getTime: dateInDays(-9 * index - 1),
        }),
  ),
];

const createItem = (itemname: string, totalPrice: string, sampleitem = '', amount = '1') => ({
  itemname,
  amount,
  sampleitem,
  totalPrice,
});
const createInspection = (orderStatus: string, orderStatusDesc: string, fields: Fields = {}): Fields => ({
  orderId: `JC2612250${100 + ++lastNumber}`,
  orderStatus,
  orderStatusDesc,
  doctorUserName: '陈思远',
  profession: '主任医师',
  deptName: '心血管内科',
  hospitalNameCn: '示范医院',
  createTime: `${dateInDays(-1)} 11:02:00`,
  payTime: orderStatus === '1' ? '' : `${dateInDays(-1)} 11:10:00`,
  requestTime: orderStatus === '1' ? '' : `${dateInDays(-1)} 11:10:00`,
  refundTime: '',
  patientName: '林知夏',
  sex: '2',
  age: '34',
  inspNumber: 4,
  totalPrice: '1640',
  patientCardNo: '00328817',
  applInsps: [
    createItem('冠状动脉CT血管成像（含对比剂、高压注射）', '1280'),
    createItem('N末端B型钠尿肽前体测定', '180', '血清'),
    createItem('肝功能、血脂联合检测', '144', '血清'),
    // This item has no price while the order is unpaid. The missing price reveals whether the app wrongly adds up the
    // items instead of showing `totalPrice`.
    createItem('尿微量白蛋白', orderStatus === '1' ? '' : '36', '尿液', '2'),
  ],
  applGuidanceList: [
    { itemname: '冠状动脉CT血管成像', itemDesc: '门诊楼负一层影像科登记，检查前4小时禁食' },
    { itemname: '抽血', itemDesc: '门诊楼二层采血处，空腹' },
    { itemname: '尿微量白蛋白', itemDesc: '门诊楼二层检验窗口领杯' },
  ],
  ...fields,
});
const sampleInspections = () => [
  createInspection('1', '待支付'),
  createInspection('1', '待支付', {
    totalPrice: '0',
    applInsps: [createItem('心电图复查', '0')],
    inspNumber: 1,
  }),
  createInspection('2', '已支付'),
  createInspection('-1', '已取消', { reason: '用户取消', payTime: '', requestTime: '' }),
  createInspection('-2', '已退款', { refundTime: `${dateInDays(0)} 08:30:00` }),
];

const createAddress = (
  receiveName: string,
  cellPhone: string,
  street: string,
  village: string,
  county = '城东区',
): Fields => ({
  receiveAddressId: `address-${++lastNumber}`,
  receiveName,
  cellPhone,
  address: `东岭省云溪市${county}${street}${village}`,
  province: '东岭省',
  provinceCode: '990000',
  city: '云溪市',
  cityCode: '990100',
  county,
  countyCode: '990102',
  village,
  villageCode: '990102003',
  villageDetailAddress: '16号楼2单元501室',
  isDefault: '0',
});
const sampleAddresses = () => [
  createAddress('林国栋', '13605748507', '春和街道云栖路88号', '云栖花园'),
  createAddress('林知夏', '13800001021', '柳荫街道百福东路1188号', '柳荫新村二期', '城南区'),
  createAddress('阿卜杜热合曼·买买提江', '18905741330', '石桥街道康宁南路500号', '偏远和塘雅苑'),
  createAddress('沈桂芳', '15005741892', '清塘街道江湾路18号', '江湾里小区', '城北区'),
];

interface State {
  prescriptions: Fields[];
  inspections: Fields[];
  addresses: Fields[];
}
const storedStateOf = perAccount(({ members }): State => {
  // Restart the ID counter, so that every account's sample orders get the same IDs, such as "recipe-1". A launch
  // parameter can then refer to those IDs.
  lastNumber = 0;
  // An account without members gets no sample data, so that it can demonstrate the empty screens.
  if (!members.length) return { prescriptions: [], inspections: [], addresses: [] };
  return {
    prescriptions: samplePrescriptions(),
    inspections: sampleInspections(),
    addresses: sampleAddresses(),
  };
});
const prescriptionEventHandlers: EventHandlers = {
  cancelled: () => ({ status: '-510', statusDesc: '已取消' }),
  ranOut: () => ({ status: '-510', statusOther: '10', statusDesc: '已取消' }),
  costs: payAmount => ({ payAmount, recipeAmount: payAmount, deliveryAmount: '0' }),
  reopened: () => ({ status: '-500', statusDesc: '待支付', getDrugWay: '' }),
};
const inspectionEventHandlers: EventHandlers = {
  cancelled: () => ({ orderStatus: '-1', orderStatusDesc: '已取消', reason: '用户取消' }),
  ranOut: () => ({ orderStatus: '-1', orderStatusDesc: '已取消', reason: '超时未支付' }),
  costs: totalPrice => ({
    totalPrice,
    applInsps: [createItem('冠状动脉CT血管成像', totalPrice)],
    inspNumber: 1,
  }),
};
function stateOf(account: Account): State {
  const state = storedStateOf(account);
  for (const order of state.prescriptions)
    Object.assign(order, takeOrderChanges(account, order.recipeOrderId, prescriptionEventHandlers));
  for (const order of state.inspections)
    Object.assign(order, takeOrderChanges(account, order.orderId, inspectionEventHandlers));
  // Applies any payments made through the host since the last request.
  for (const order of state.prescriptions)
    if (order.status === '20' && account.externalEvents.delete(`paid ${order.recipeOrderId}`))
      Object.assign(order, {
        status: '30',
        statusDesc: order.getDrugWay === '2' ? '待收货' : '待取药',
        getDrugCode: '482 913',
        paidTime: currentTimeText(),
      });
  for (const order of state.inspections)
    if (order.orderStatus === '1' && account.externalEvents.delete(`paid ${order.orderId}`))
      markAsPaid(order);
  return state;
}
const markAsPaid = (order: Fields) =>
  Object.assign(order, {
    orderStatus: '2',
    orderStatusDesc: '已支付',
    requestTime: currentTimeText(),
    payTime: currentTimeText(),
    applInsps: listOf<Fields>(order.applInsps).map(item => ({
      ...item,
      totalPrice: item.totalPrice || '36',
    })),
  });

const findPrescription = (account: Account, id: unknown) =>
  stateOf(account).prescriptions.find(({ recipeOrderId }) => recipeOrderId === id);
const findInspection = (account: Account, id: unknown) =>
  stateOf(account).inspections.find(({ orderId }) => orderId === id);

/**
 * Updates the time left to pay for an order, and cancels the order if the payment is overdue. The countdown starts with
 * the first request for the order's details.
 */
function updateDeadline(order: Fields): Fields {
  order.payUntil ??= Date.now() + Number(order.payTimeOut) * 1000;
  const secondsLeft = Math.max(0, Math.ceil((Number(order.payUntil) - Date.now()) / 1000));
  const isExpired = !secondsLeft && ['10', '20'].includes(String(order.status));
  const cancelledFields = { status: '-510', statusOther: '10', statusDesc: '已取消' };
  return Object.assign(order, { payTimeOut: String(secondsLeft), ...(isExpired && cancelledFields) });
}

const prescriptionListHandler =
  (isPast: boolean): OperationHandler =>
  ({ pageNo, pageSize }, account) =>
    pageOf(
      stateOf(account).prescriptions.filter(
        ({ status }) => isPast === ['200', '-510'].includes(String(status)),
      ),
      { pageNum: pageNo, pageSize },
    );

const isRemote = (account: Account, addressId: unknown) =>
  stateOf(account).addresses.some(
    savedAddress =>
      savedAddress.receiveAddressId === addressId && String(savedAddress.address).includes('偏远'),
  );
const deliveryFeeOf = (account: Account, addressId: unknown) =>
  addressId === stateOf(account).addresses[0]?.receiveAddressId ? 12 : 0;

const drugstores = ['康禾大药房云栖店', '康禾大药房春和桥店', '仁济堂药店'].map((drugstoreName, index) => ({
  drugstoreId: `store-${index}`,
  drugstroeCode: `S${index}`,
  drugstoreName,
  address: `城东区云栖路${index * 40 + 12}号`,
  disdanceStr: String(0.6 + index),
  disUnit: 'km',
  ...coordinates,
}));

/** Returns the account's saved address (for deliveries and nurse visits) with the given ID. */
export const findAddress = (account: Account, id: unknown) =>
  stateOf(account).addresses.find(({ receiveAddressId }) => receiveAddressId === id);

/** Handlers for requests about prescriptions, laboratory and examination orders, and delivery addresses. */
export const orderHandlers: PlatformHandlers = {
  endpoints: orderEndpoints,
  operations: {
    Getunaccomplished: prescriptionListHandler(false),
    Getcomplished: prescriptionListHandler(true),
    Getrecipedetail: (_, account) => stateOf(account).prescriptions.slice(0, 3),
    // The report viewer requests orders that aren't stored here, so this handler returns a sample order for an unknown
    // ID. To get a "not found" error, request the ID "none".
    GetPatrecipeorderdetail({ recipeOrderId }, account) {
      const order = findPrescription(account, recipeOrderId);
      if (order) return updateDeadline(order);
      return recipeOrderId === 'none' ? refuse('未找到该处方') : reportData('order', 'short');
    },
    Getdrugstores(fields, account) {
      // A request without `supportGetSelf` comes from the search for nearby pharmacies, which has its own handler.
      if (!fields.supportGetSelf) return medicineHandlers.operations.getdrugstores?.(fields, account);
      return fields.latitude ? drugstores : refuse('缺少位置');
    },
    Querydeliveryamount: ({ receiveAddressId }, account) =>
      isRemote(account, receiveAddressId)
        ? refuse('该地址暂不支持配送')
        : deliveryFeeOf(account, receiveAddressId),
    Saverecipeordergetway(fields, account) {
      if (String(fields.drugStoreType) === '2' || isRemote(account, fields.receiveAddressId)) return 0;
      const order = findPrescription(account, fields.recipeOrderId);
      const deliveryAddress = stateOf(account).addresses.find(
        ({ receiveAddressId }) => receiveAddressId === fields.receiveAddressId,
      );
      if (!order || (fields.getDrugWay === '2' && !deliveryAddress)) return refuse('收货地址不存在');
      const fee = deliveryAddress ? deliveryFeeOf(account, fields.receiveAddressId) : 0;
      Object.assign(order, {
        getDrugWay: fields.getDrugWay,
        drugstoreName: fields.drugstoreName ?? '示范医院药房',
        receiveAddressCache: deliveryAddress ? JSON.stringify(deliveryAddress) : '',
        deliveryAmount: deliveryAddress ? String(fee) : '',
        payAmount: (Number(order.recipeAmount) + fee).toFixed(2),
        ...(order.costType === '1'
          ? { status: '25', statusDesc: '待结算' }
          : { status: '20', statusDesc: '待支付' }),
      });
      return 1;
    },
    Cancelorder({ recipeOrderId }, account) {
      const order = findPrescription(account, recipeOrderId);
      if (order) Object.assign(order, { status: '-510', statusDesc: '已取消' });
      return order ? 1 : 0;
    },
    Queryrote({ recipeOrderId }, account) {
      const { paidTime } = findPrescription(account, recipeOrderId) ?? {};
      const shipment = { remark: '示范医院药房已发货', acceptTime: paidTime ?? `${dateInDays(-1)} 17:25` };
      const laterSteps = [
        { remark: '包裹正在派送，请保持电话畅通', acceptTime: `${dateInDays(0)} 08:12` },
        { remark: '包裹已到达云溪市城东区营业点', acceptTime: `${dateInDays(0)} 06:40` },
      ];
      const rotes = [...(paidTime ? [] : laterSteps), shipment];
      return { deliveryName: '快运', mailNo: 'KY2026122500317', rotes };
    },
    nrGetmedicalrecord: ({ medicalRecordId }) =>
      medicalRecordId
        ? {
            complaint: '饭后上腹胀两周，偶有反酸',
            hpi: '近两周饭后上腹胀，夜间偶有反酸，无黑便，体重无变化。',
            allergicHistory: '青霉素过敏',
            diagnosis: '["慢性萎缩性胃炎","反流性食管炎"]',
            suggest: '少食多餐，睡前三小时不进食；四周后复诊。',
          }
        : undefined,

    Queryorderlist: ({ type, pageNum, pageSize }, account) =>
      pageOf(
        stateOf(account).inspections.filter(({ orderStatus }) => (type === '0') === (orderStatus === '1')),
        { pageNum, pageSize },
      ),
    Queryorderdetail({ orderId }, account) {
      const order = findInspection(account, orderId);
      if (order) return { ...order, totalPrice: undefined };
      return orderId === 'none' ? refuse('未找到该申请单') : reportData('request', 'short');
    },
    OrderPrice({ orderId }, account) {
      const order = findInspection(account, orderId);
      if (!order) return refuse('未找到该申请单');
      markAsPaid(order);
      return '';
    },
    Patientcancelpay({ orderId }, account) {
      const order = findInspection(account, orderId);
      if (order) Object.assign(order, { orderStatus: '-1', orderStatusDesc: '已取消', reason: '用户取消' });
      return order ? 1 : 0;
    },

    Queryreceiveaddresspage: (_, account) => stateOf(account).addresses,
    Commintorupdatereceiveaddress(fields, account) {
      if (fields.receiveName === '查无此人') return '';
      const { addresses } = stateOf(account);
      const savedAddress = addresses.find(
        ({ receiveAddressId }) => receiveAddressId === fields.receiveAddressId,
      );
      if (savedAddress) Object.assign(savedAddress, fields);
      else addresses.push({ ...fields, receiveAddressId: `address-${Date.now()}` });
      return 1;
    },
    Delreceiveaddress({ receiveAddressId }, account) {
      const state = stateOf(account);
      state.addresses = state.addresses.filter(
        savedAddress => savedAddress.receiveAddressId !== receiveAddressId,
      );
      return 1;
    },
    Gettrafficfree: ({ reviceAddressId }, account) =>
      isRemote(account, reviceAddressId) ? refuse('', '3705') : '26',
  },
};
