import { browseEndpoints, choosingEndpoints } from '../../src/choosing/endpoints';
import { consultEndpoints } from '../../src/consults/endpoints';
import { dayOf, dayText } from '../../src/trelliskit/rules/dates';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import { currentTimeText, DAY_IN_MS, dateInDays, hasStarted } from './days';
import { hospitalStays } from './discharge';
import { type EventHandlers, takeOrderChanges } from './externalEvents';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { outpatientPrescriptions } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { portrait } from './portraits';
import { refuse } from './refuse';
import { attachmentsOf, keepPicture } from './uploads';

/** Instructions for triggering different outcomes of a consultation booking in manual testing. */
export const consultationTestCases: readonly { title: string; instruction: string }[] = [
  { title: '不用付费，直接进入诊室', instruction: '下午两点的号' },
  { title: '号源刚被约走', instruction: '每天最后一个号' },
  { title: '提交被拒绝', instruction: '病情描述“拒绝这次申请”' },
  { title: '必须填写的问卷', instruction: '就诊目的“调整用药”' },
  { title: '付款的各种结果', instruction: '由模拟的医院 App 询问' },
  { title: '在别处付款、取消、改价或改期', instruction: '控制台里的 elsewhere' },
];

const departmentNames: Record<string, readonly string[]> = {
  内科: [
    '消化内科',
    '心血管内科',
    '呼吸与危重症医学科',
    '内分泌科',
    '慢性病联合管理与用药随访门诊',
    '神经内科',
    '肾内科',
    '风湿免疫科',
    '血液内科',
    '老年医学科',
  ],
  外科: ['骨科', '普外科', '泌尿外科', '神经外科', '胸外科'],
  妇产科: ['妇科', '产科', '生殖医学科'],
  儿科: ['小儿内科', '小儿外科', '儿童生长发育门诊'],
  皮肤与医学美容中心: ['皮肤科', '医学美容科'],
  眼科: ['眼底病门诊', '青光眼门诊', '视光门诊'],
  耳鼻咽喉科: ['耳科', '鼻科', '咽喉科'],
  口腔科: ['口腔内科', '口腔修复科', '正畸科'],
  中医科: ['中医内科', '针灸推拿科'],
  康复医学科: ['神经康复门诊', '骨关节康复门诊'],
  肿瘤科: ['肿瘤内科', '放射治疗科'],
  感染科: ['肝病门诊', '发热门诊'],
};
const departmentGroups = Object.entries(departmentNames).map(([oneDeptName, deptNames], groupIndex) => ({
  oneDeptName,
  twoDeptVos: deptNames.map((deptName, index) => ({ deptName, deptCode: `${groupIndex + 1}0${index + 1}` })),
}));
const departments = departmentGroups.flatMap(({ twoDeptVos }) => twoDeptVos);
const departmentsNamed = (...requestedNames: string[]) =>
  departments.filter(({ deptName }) => requestedNames.includes(deptName));

const doctorNames = ['陈思远', '古丽扎尔·阿不都热依木', '沈若溪', '周明哲', '何静', '欧阳慕容雪晴'];
const surnames = '李王张刘陈杨赵黄周吴徐孙';
const givenNames = ['文博', '雅琴', '志远', '晓岚', '思齐', '雨桐', '家豪', '慧敏', '浩然', '淑芬', '明'];
const doctorNameOf = (index: number) =>
  doctorNames[index] ?? `${surnames[index % surnames.length]}${givenNames[index % givenNames.length]}`;
const titles = ['主任医师', '副主任医师', '主治医师', '住院医师'];

const specialties: Record<string, string> = {
  消化内科: '慢性萎缩性胃炎、胃食管反流病、幽门螺杆菌感染的规范根除与随访，炎症性肠病的长期用药管理。',
  心血管内科: '冠心病、高血压、心力衰竭的诊断与长期用药调整，支架术后随访。',
  呼吸与危重症医学科: '支气管哮喘、慢性阻塞性肺疾病、肺结节随访。',
  内分泌科: '糖尿病、甲状腺疾病、骨质疏松的长期管理。',
};

const doctors = Array.from({ length: 300 }, (_, index) => {
  const { deptName = '', deptCode } = departments[index % departments.length] ?? {};
  return {
    dUserId: `D${index}`,
    doctorId: `doc-${index}`,
    doctorUserId: `user-${index}`,
    source: '1',
    realName: doctorNameOf(index),
    userTitle: titles[index % titles.length],
    deptName,
    deptCode,
    hospitalName: '示范医院',
    headIcon: index % 7 === 6 ? '' : portrait(index),
    goodField:
      index % 5 === 4 ? '' : (specialties[deptName] ?? `${deptName}常见病、疑难病的诊治与长期随访。`),
    instruction: '从事临床工作二十六年，看诊耐心，重视饮食与作息指导，每年完成胃肠镜检查两千余例。',
    receptionCount: index % 4 === 3 ? '' : String(12864 - index * 37),
    visitFlag: index === 0,
    hosHasNumber: index % 4 === 3 ? '0' : '1',
    famousHasNumber: index % 2 === 0,
    famousPrice: '200',
    price: index % 7 === 6 ? '0' : '30',
    services: [
      { serviceCode: '10049', serviceOpen: index % 4 === 3 ? '0' : '1', price: '30' },
      { serviceCode: '10050', serviceOpen: '1', price: '15' },
    ],
    recentlyScheduleTime: index % 4 === 3 ? '' : dateInDays(1),
  };
});

function scheduleFieldsOf(day: string, timeRange = ''): Fields {
  const [start = '', end] = timeRange.split('-');
  return {
    scheduleStartTime: `${day} ${start}:00`,
    scheduleEndTime: `${day} ${end}:00`,
    scheduleStr: `${day} ${start > '12:00' ? '下午' : '上午'}${timeRange}`,
  };
}

interface Reservation {
  reserveId: string;
  price: string;
  day: string;
  /** The appointment slot's time range, for example "09:00-09:30". */
  time: string;
}

interface State {
  /** Maps the ID of each favourite doctor to the ID of the favourite entry (`collectId`). */
  favourites: Map<unknown, string>;
  /** Appointment slots that the user has reserved. */
  reservations: Map<unknown, Reservation>;
  /** Appointment slots that someone else reserved before the user could. */
  unavailableSlots: Set<unknown>;
  orders: Fields[];
}
const stateOf = perAccount(
  ({ members }): State => ({
    favourites: new Map(),
    reservations: new Map(),
    unavailableSlots: new Set(),
    orders: members.length ? sampleOrders() : [],
  }),
);

let lastNumber = 0;
const createOrder = (status: string, fields: Fields = {}): Fields => ({
  furthConsultOrderId: `order-${++lastNumber}`,
  status,
  statusOther: '',
  doctorUserName: '陈思远',
  profession: '主任医师',
  deptName: '消化内科',
  hospitalNameCn: '示范医院',
  headIcon: portrait(0),
  dUserId: 'D0',
  sourceTypeStr: '专科复诊',
  patientName: '林知夏',
  sex: '2',
  age: '34',
  illnessDesc: '慢性萎缩性胃炎三年，近两周饭后上腹胀，偶有反酸。按时服药，想续开一个月的药。',
  ...scheduleFieldsOf(dateInDays(0), '14:00-14:30'),
  waitCount: 3,
  recipeFlag: '1',
  medicalRecordFlag: '1',
  medicalRecordId: 'm1',
  evaluateFlag: '0',
  payAmount: '30',
  paidAmount: status === '1' ? '0' : '30',
  payOutTimeTotal: 1800,
  payOutTimeInt: 1800,
  consultType: '3',
  consultOrderTime: `${dateInDays(-1)} 09:12:00`,
  requestTime: status === '1' ? '' : `${dateInDays(-1)} 09:15:20`,
  payOrderId: status === '1' ? '' : '4200002026122500001',
  cancelTime: `${dateInDays(-1)} 10:00:00`,
  diagnosis: status === '200' ? '慢性萎缩性胃炎' : '',
  consultVisitRecordVos: [
    {
      visitTime: `${dateInDays(-30)} 09:00`,
      deptName: '消化内科',
      visitTypeName: '门诊',
      diagnosis: '慢性胃炎',
    },
  ],
  specailSlowFlag: '0',
  ...fields,
});
const doctorFields = (doctor?: (typeof doctors)[number]): Fields => {
  const { realName, userTitle, deptName, headIcon, dUserId } = doctor ?? {};
  return { doctorUserName: realName, profession: userTitle, deptName, headIcon, dUserId };
};
/** Returns an order's doctor fields for the sample doctor at `index`. The index wraps around after six doctors. */
const doctorFieldsAt = (index: number) => doctorFields(doctors[index % doctorNames.length]);
const sampleOrders = () => [
  createOrder('1', { sex: 2, scheduleStartTime: null, payOutTimeInt: 1500 }),
  createOrder('20', {
    ...doctorFieldsAt(1),
    patientName: '林小满',
    sex: '1',
    age: '8',
    illnessDesc: '咳嗽一周，夜里加重，无发热',
  }),
  createOrder('30'),
  createOrder('40', doctorFieldsAt(2)),
  createOrder('-530', {
    ...doctorFieldsAt(3),
    patientName: '林国栋',
    sex: '1',
    age: '71',
    illnessDesc: '支架术后半年，最近上楼时偶尔胸闷，想调整用药。',
  }),
  ...Array.from({ length: 25 }, (_, index) =>
    createOrder(index % 5 === 1 ? '-500' : '200', {
      ...doctorFieldsAt(index),
      statusOther: '2',
      scheduleStr: `${dateInDays(-14 * (index + 1))} 上午${slotTimes[index % 4]}`,
    }),
  ),
];
const pastStatuses = ['200', '-500', '-520', '-540', '-550'];

const eventHandlers: EventHandlers = {
  cancelled: () => ({ status: '-500', statusOther: '', cancelTime: currentTimeText() }),
  ranOut: () => ({ status: '-500', statusOther: '2', cancelTime: currentTimeText() }),
  costs: payAmount => ({ payAmount }),
  moved: () => scheduleFieldsOf(dateInDays(1), slotTimes[5]),
};

/**
 * Applies simulated events, such as a payment or a price change, to a stored order and returns the order. Also cancels
 * an unpaid order whose payment deadline has passed.
 */
function updateOrder(account: Account, order: Fields): Fields {
  const { externalEvents } = account;
  Object.assign(order, takeOrderChanges(account, order.furthConsultOrderId, eventHandlers));
  if (order.status === '1' && externalEvents.delete(`paid ${order.furthConsultOrderId}`))
    Object.assign(order, {
      status: '20',
      paidAmount: order.payAmount,
      requestTime: currentTimeText(),
      payOrderId: '4200002026122500001',
    });
  if (externalEvents.has(`evaluated ${order.furthConsultOrderId}`)) order.evaluateFlag = '1';
  order.payUntil ??= Date.now() + Number(order.payOutTimeInt) * 1000;
  order.payOutTimeInt = Math.max(0, Math.ceil((Number(order.payUntil) - Date.now()) / 1000));
  if (order.status === '1' && !order.payOutTimeInt)
    Object.assign(order, { status: '-500', statusOther: '2', cancelTime: currentTimeText() });
  return order;
}
const ordersOf = (account: Account) => stateOf(account).orders.map(order => updateOrder(account, order));
const findOrder = (account: Account, id: unknown) =>
  ordersOf(account).find(({ furthConsultOrderId }) => furthConsultOrderId === id);

const addFavouriteFields = (account: Account, doctor: (typeof doctors)[number]) => {
  const collectId = stateOf(account).favourites.get(doctor.doctorId);
  return { ...doctor, collectFlag: !!collectId, collectId: collectId ?? '' };
};

/**
 * Returns `rows`, or an empty list if the account has no members. An account without members is used to demonstrate the
 * screens' empty states.
 */
const rowsFor = <T>({ members }: Account, rows: readonly T[]) => (members.length ? rows : []);

const listDoctors: OperationHandler = (fields, account) => {
  const { deptCode, profession, type, searchName } = fields;
  const rows = rowsFor(account, doctors)
    .map(doctor => addFavouriteFields(account, doctor))
    .filter(doctor => !deptCode || doctor.deptCode === deptCode)
    .filter(doctor => !profession || doctor.userTitle === profession)
    .filter(doctor => type !== '2' || doctor.collectFlag)
    .filter(doctor => type !== '1' || doctor.visitFlag)
    .filter(
      ({ realName, goodField }) => !searchName || (realName + goodField).includes(String(searchName).trim()),
    );
  return pageOf(rows, fields);
};

const [FREE, FULL, AWAY, NO_HOURS] = ['1', '2', '3', '4'];

/** Returns the first `scheduleStatus` code that applies to a slot. */
function scheduleStatusOf(slot: Record<'isReserved' | 'isAway' | 'isFull' | 'isClosed', boolean>): string {
  if (slot.isReserved) return '4';
  if (slot.isAway) return '5';
  if (slot.isFull) return '2';
  return slot.isClosed ? '1' : '3';
}

/**
 * Returns a day's availability. All doctors have the same availability. The calendar and the list of appointment slots
 * both call this function, so that they stay consistent.
 */
const dayStatusOf = (day: string) =>
  [FREE, FULL, FREE, AWAY, NO_HOURS, FREE, NO_HOURS].at(
    ((Date.parse(day) - Date.parse(dateInDays(0))) / DAY_IN_MS) % 7,
  );

const morningSlots = ['08:00-08:30', '08:30-09:00', '09:00-09:30', '09:30-10:00'];
const slotTimes = [...morningSlots, '14:00-14:30', '14:30-15:00', '15:00-15:30'];
const LAST_SLOT = slotTimes.length - 1;
const slotsOf = (account: Account, doctorUserId: unknown, day: string, source: unknown) => {
  const status = dayStatusOf(day);
  if (status === NO_HOURS) return [];
  return slotTimes.map((time, index) => {
    const [start, end] = time.split('-');
    const scheduleConfigId = `${doctorUserId}-${day}-${index}`;
    const { reservations, unavailableSlots } = stateOf(account);
    const startTime = `${day} ${start}:00`;
    const isOver = hasStarted(startTime);
    const reserveId = isOver ? undefined : reservations.get(scheduleConfigId)?.reserveId;
    const isClosed = isOver || index === 5;
    const isFull = status === FULL || index === 0 || unavailableSlots.has(scheduleConfigId);
    return {
      scheduleConfigId,
      scheduleStatus: scheduleStatusOf({
        isReserved: !!reserveId,
        isAway: status === AWAY,
        isFull,
        isClosed,
      }),
      sourceCount: '5',
      reserveCount: isFull ? '5' : String(Math.min(index, 4)),
      startTime,
      endTime: `${day} ${end}:00`,
      scheduleTime: `${day} 00:00:00`,
      dUserId: String(doctorUserId).replace('doc-', 'D'),
      doctorUserId,
      source,
      serviceCode: '10049',
      sourceTypeStr: '专科复诊',
      // Omit `reserveId` from afternoon slots, because the real platform doesn't always send this field.
      ...(morningSlots.includes(time) && { reserveId: reserveId ?? '' }),
    };
  });
};

const campuses = ['示范医院', '示范医院东院区'].map((hospitalAllName, index) => ({
  hospitalNo: `H${index + 1}`,
  hospitalAllName,
}));

const createVisits = (kind: string) =>
  Array.from({ length: kind === 'internet' ? 4 : 26 }, (_, index) => ({
    visitId: `${kind}-${index}`,
    patientId: '00328817',
    hospitalNo: campuses[index % 2]?.hospitalNo,
    hospitalName: campuses[index % 2]?.hospitalAllName,
    visitType: String(index % 4),
    startDateTime: `${dateInDays(-index * 20 - 3)} 09:00:00`,
    endDateTime: `${dateInDays(-index * 20 - 3)} 10:00:00`,
    visitDept: departments[index % 5]?.deptName,
    diagnosis: index % 5 === 3 ? '' : ['慢性非萎缩性胃炎', '上消化道出血', '高血压病2级'][index % 3],
    icons: 'examine:2,recipe:1',
    // Some hospitals list documents instead of visits. The same sample data is used for both kinds of list, so each
    // visit also has the three document fields below.
    reportType: '6',
    reportName: ['门诊病历', '出院小结'][index % 2],
    visitDateTime: `${dateInDays(-index * 20 - 3)} 09:00:00`,
  }));
const internetVisits = Array.from({ length: 4 }, (_, index) => ({
  onlineVisitId: `online-${index}`,
  furthConsultOrderId: `order-old-${index}`,
  clinicTime: `${dateInDays(-index * 30 - 5)} 15:00:00`,
  deptName: '消化内科',
  hospitalName: '示范医院',
  hospitalNo: 'H1',
  diagnosis: ['["慢性胃炎","反流性食管炎"]'],
  medicaNo: '1',
  recipeNo: '2',
  checkNo: '0',
}));
const createDocument = (docId: string, reportName: string) => ({
  docId,
  reportName,
  dataResource: '1',
  reportDateTime: dateInDays(-3),
  existFlag: '1',
});
/** Extra fields for a visit's details: the doctor, the doctor's advice and the visit's documents. */
const visitDetails = {
  doctorName: '陈思远',
  eduationTitle: '主任医师',
  common: '一周后复查血常规',
  reportTypeDocs: [
    {
      reportType: '1',
      docIndexs: [createDocument('r1', '血常规'), createDocument('r2', '肝功能、肾功能、电解质联合检测')],
    },
    { reportType: '6', docIndexs: [createDocument('r3', '出院小结')] },
  ],
};
const internetVisitDetails = {
  doctorName: '陈思远',
  doctorProfession: '主任医师',
  medicalRecordList: [{ medicalRecordId: 'm1', title: '门诊病历' }],
  recipeOrderList: [{ recipeOrderId: 'p1', title: '西药处方' }],
};

const visitListHandler =
  (kind: string): OperationHandler =>
  (fields, { members }) => {
    if (!members.length) return undefined;
    const isCampus = campuses.some(({ hospitalNo }) => hospitalNo === fields.hospitalNo);
    const matchingVisits = createVisits(kind)
      .filter(({ hospitalNo }) => !isCampus || hospitalNo === fields.hospitalNo)
      .filter(({ visitType }) => !fields.visitType || visitType === fields.visitType);
    // A request with `reportTypes` asks for documents. The report viewer doesn't recognise the sample hospital numbers
    // ("H1" and "H2"), so give each document the `hospitalNo` from the request.
    const { reportTypes, hospitalNo } = fields;
    return pageOf(
      reportTypes ? matchingVisits.map(record => ({ ...record, hospitalNo })) : matchingVisits,
      fields,
    );
  };

/** The sample report types, each as [code, name, subtypes]. */
const reportTypes = [
  ['1', '检验', ['血常规', '肝功能']],
  ['2', '检查', ['超声', 'CT', '胃镜']],
  ['5', '处方', []],
  ['6', '病历', ['门诊病历', '出院小结']],
] as const;

export const browseHandlers: PlatformHandlers = {
  endpoints: browseEndpoints,
  olderVersions: { Getvisitrecordpage: '4.0.0', MOLEVQuerydocindexpage: '4.0.0' },
  operations: {
    QueryHospitalInfo: () => campuses,
    Queryreporttypeview: (_, account) =>
      rowsFor(
        account,
        reportTypes.map(([reportType, reportTypeName, classes], index) => ({
          reportType,
          reportTypeName,
          reportTypeCount: 2 * classes.length || 3,
          fold: index === 1 ? 1 : 0,
          reportClasses: classes.map(reportClass => ({ reportClass, reportClassCount: 2 })),
        })),
      ),
    Getvisitrecordpage: visitListHandler('visit'),
    Doctorgetvisitrecordpage: visitListHandler('visit'),
    Getmedicalrecordpage: fields => pageOf(internetVisits, fields),
    Doctorgetmedicalrecordpage: fields => pageOf(internetVisits, fields),
    GetNearlay: outpatientPrescriptions,
    Queryvisitrecorddetailwithdocindexs({ visitId }) {
      const visit = [...createVisits('visit'), ...hospitalStays].find(entry => entry.visitId === visitId);
      return visit ? { ...visit, ...visitDetails } : refuse('未找到该次就诊');
    },
    Getmedicalrecorddetail({ furthConsultOrderId }) {
      const visit = internetVisits.find(entry => entry.furthConsultOrderId === furthConsultOrderId);
      return visit ? { ...visit, ...internetVisitDetails } : refuse('未找到该次就诊');
    },
  },
};

export const consultationHandlers: PlatformHandlers = {
  endpoints: consultEndpoints,
  operations: {
    Getdeptlist: (_, account) => rowsFor(account, departmentGroups),
    Getdeptexportlist: (_, account) =>
      rowsFor(account, departmentsNamed('神经内科', '妇科', '骨科', '眼底病门诊')),
    Appearscheduledept: (_, account) =>
      rowsFor(account, departmentsNamed('消化内科', '心血管内科', '皮肤科', '内分泌科', '儿童生长发育门诊')),
    Getstandardhospdepts: ({ deptName }) =>
      departments.filter(department => department.deptName?.includes(String(deptName).trim())),
    GetDoctorList: listDoctors,
    Getmajordoctorlist: listDoctors,
    GetMyDoctorList: (fields, account) =>
      pageOf(
        rowsFor(account, doctors.slice(0, 3)).map(doctor => addFavouriteFields(account, doctor)),
        fields,
      ),
    Getdoctorexportlist: (_, account) => rowsFor(account, doctors.slice(0, 4)),
    Getdoctorinfo({ dUserId }, account) {
      const doctor = doctors.find(entry => entry.dUserId === dUserId);
      return doctor ? addFavouriteFields(account, doctor) : refuse('未找到该医生');
    },
    Collectdoctor({ doctorId }, account) {
      const collectId = `favourite-${++lastNumber}`;
      stateOf(account).favourites.set(doctorId, collectId);
      return { collectId };
    },
    Cancelcollectdoctor({ collectId }, account) {
      const { favourites } = stateOf(account);
      for (const [doctorId, id] of favourites) if (id === collectId) favourites.delete(doctorId);
      return '';
    },
    Deletedoctorcache: () => '',
    Getdoctorremarkpage: ({ pageNo, pageSize }) => {
      const remarks = Array.from({ length: 46 }, (_, index) => ({
        remarkId: `remark-${index}`,
        score: 5 - (index % 3),
        remarkPersonName: ['王桂兰', '李明', '赵'][index % 3],
        createTime: `${dateInDays(-index - 1)} 12:00:00`,
        contentAttach: index % 2 ? '' : '讲解清楚，回复及时',
        content: [
          '医生把胃镜报告一条一条讲给我听，药怎么减量也写得很明白，心里踏实多了。',
          '等了十来分钟，看得很仔细。',
          '第三次复诊了，一直找这位医生，放心。',
          '',
        ][index % 4],
      }));
      return pageOf(remarks, { pageNum: Number(pageNo) || 1, pageSize });
    },
    Getschedlecalendar: ({ startTime, doctorUserId }) =>
      Array.from({ length: 14 }, (_, index) => {
        const day = new Date(`${startTime}T12:00:00`);
        day.setDate(day.getDate() + index);
        const schedleDate = dayText(dayOf(day));
        return {
          schedleDate,
          doctorUserId,
          status: dayStatusOf(schedleDate),
        };
      }),
    Getdoctordetail: ({ doctorUserId, scheduleTime, sourceType }, account) => ({
      scheduleList: slotsOf(account, doctorUserId, String(scheduleTime), sourceType),
    }),
    Savereserve({ scheduleId, source }, account) {
      if (String(scheduleId).endsWith(`-${LAST_SLOT}`)) {
        stateOf(account).unavailableSlots.add(scheduleId);
        return refuse('该号源已被预约，请选择其他时间');
      }
      const [, day = '', index = ''] = /(\d{4}-\d\d-\d\d)-(\d)$/.exec(String(scheduleId)) ?? [];
      const usualPrice = source === '2' ? '200' : '30';
      const price = index === '4' ? '0.00' : usualPrice;
      const reservation = {
        reserveId: `reserve-${++lastNumber}`,
        price,
        day,
        time: slotTimes[Number(index)] ?? '',
      };
      stateOf(account).reservations.set(scheduleId, reservation);
      return reservation;
    },
    NucleicPurpose: () =>
      ['复诊续方', '报告解读', '调整用药'].map((visitPurpose, index) => ({
        visitPurpose,
        purposeConfigId: `purpose-${index}`,
        preQuestionFlag: index === 2 ? '1' : '2',
        forceQuestionFlag: index === 2 ? '1' : '0',
        questionName: '慢性胃病复诊问卷',
        questionUrl: 'https://questions.example/questionnaire/',
        type: '2',
      })),
    SelectPatientList: () => ({ place: '东岭省云溪市' }),
    Uploadattach: ({ attach }, account) => keepPicture(account, attach),
    AddOrderConsult(fields, account) {
      if (fields.illnessDesc === '拒绝这次申请') return refuse('当前医生已停诊，请预约其他医生');
      const { reservations, orders } = stateOf(account);
      const [slot, reservation] =
        [...reservations].find(([, { reserveId }]) => reserveId === fields.reserveId) ?? [];
      if (!reservation) return refuse('该号源已失效，请重新预约');
      reservations.delete(slot);
      const { price, day, time } = reservation;
      const isFree = price === '0.00';
      const newOrder = createOrder(isFree ? '20' : '1', {
        ...fields,
        ...doctorFields(doctors.find(({ dUserId }) => dUserId === fields.dUserId)),
        diagnosis: '',
        consultVisitRecordVos: fields.visits,
        consultAttachVos: attachmentsOf(account, fields.attachIds),
        consultOrderTime: currentTimeText(),
        payAmount: price,
        paidAmount: isFree ? price : '0',
        ...scheduleFieldsOf(day, time),
      });
      orders.unshift(newOrder);
      return {
        billPayStatus: isFree ? '2' : '1',
        furthConsultOrderId: newOrder.furthConsultOrderId,
        payTimeout: 1800,
      };
    },
    Getfurthorderpatientlist: (fields, account) =>
      pageOf(
        ordersOf(account).filter(({ status }) => ['20', '30', '40', '-530'].includes(String(status))),
        fields,
      ),
    Getwaitvisit: ({ pageNo, pageSize }, account) =>
      pageOf(
        ordersOf(account).filter(({ status }) => !pastStatuses.includes(String(status))),
        { pageNum: Number(pageNo) || 1, pageSize },
      ),
    Gethistroyvisit: ({ pageNo, pageSize }, account) =>
      pageOf(
        ordersOf(account).filter(({ status }) => pastStatuses.includes(String(status))),
        { pageNum: Number(pageNo) || 1, pageSize },
      ),
    Geteasyvisitdetail({ furthConsultOrderId }, account) {
      const order = findOrder(account, furthConsultOrderId);
      if (!order) return refuse('未找到该预约');
      // Omit `evaluateFlag`, `scheduleEndTime` and `sex`. The real platform sends these fields in the order list, but
      // may leave them out of an order's details.
      const { evaluateFlag: _flag, scheduleEndTime: _end, sex: _sex, ...detail } = order;
      return detail;
    },
    Getvisitdetail: ({ furthConsultOrderId }, account) =>
      findOrder(account, furthConsultOrderId) ?? refuse('未找到该预约'),
    GetReport({ furthConsultOrderId }, account) {
      const order = findOrder(account, furthConsultOrderId);
      if (order?.status !== '20') return refuse('未到报到时间');
      order.status = '30';
      return '1';
    },
    Cancelconsultatpayment({ furthConsultOrderId }, account) {
      const order = findOrder(account, furthConsultOrderId);
      if (!order) return refuse('未找到该预约');
      Object.assign(order, { status: '-500', statusOther: '', cancelTime: currentTimeText() });
      return '1';
    },
    Getsurplusnoticescount: () => ({ waitCount: 2 }),
  },
};

export const choosingHandlers: PlatformHandlers = {
  endpoints: choosingEndpoints,
  operations: { GetBindcardConfig: () => true, Token: () => ({ token: 'platform-token' }) },
};
