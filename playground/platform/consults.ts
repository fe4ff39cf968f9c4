import { browseEndpoints, choosingEndpoints } from '../../src/choosing/endpoints';
import { consultEndpoints } from '../../src/consults/endpoints';
import { dayOf, dayText } from '../../src/trelliskit/rules/dates';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import type { Answers, Operation } from './answers';
import { DAY, dayIn, hasStarted } from './days';
import { stays } from './discharge';
import { type News, newsOf } from './elsewhere';
import { outpatientPrescriptions } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { portrait } from './portraits';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of a consultation booking in manual testing. */
export const consultCases: readonly { title: string; how: string }[] = [
  { title: '不用付费，直接进入诊室', how: '下午两点的号' },
  { title: '号源刚被约走', how: '每天最后一个号' },
  { title: '提交被拒绝', how: '病情描述“拒绝这次申请”' },
  { title: '必须填写的问卷', how: '就诊目的“调整用药”' },
  { title: '付款的各种结果', how: '由模拟的医院 App 询问' },
  { title: '在别处付款、取消、改价或改期', how: '控制台里的 elsewhere' },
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
const groups = Object.entries(departmentNames).map(([oneDeptName, names], group) => ({
  oneDeptName,
  twoDeptVos: names.map((deptName, index) => ({ deptName, deptCode: `${group + 1}0${index + 1}` })),
}));
const departments = groups.flatMap(({ twoDeptVos }) => twoDeptVos);
const named = (...wanted: string[]) => departments.filter(({ deptName }) => wanted.includes(deptName));

const names = ['陈思远', '古丽扎尔·阿不都热依木', '沈若溪', '周明哲', '何静', '欧阳慕容雪晴'];
const surnames = '李王张刘陈杨赵黄周吴徐孙';
const givenNames = ['文博', '雅琴', '志远', '晓岚', '思齐', '雨桐', '家豪', '慧敏', '浩然', '淑芬', '明'];
const nameOf = (index: number) =>
  names[index] ?? `${surnames[index % surnames.length]}${givenNames[index % givenNames.length]}`;
const titles = ['主任医师', '副主任医师', '主治医师', '住院医师'];

const skills: Record<string, string> = {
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
    realName: nameOf(index),
    userTitle: titles[index % titles.length],
    deptName,
    deptCode,
    hospitalName: '示范医院',
    headIcon: index % 7 === 6 ? '' : portrait(index),
    goodField: index % 5 === 4 ? '' : (skills[deptName] ?? `${deptName}常见病、疑难病的诊治与长期随访。`),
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
    recentlyScheduleTime: index % 4 === 3 ? '' : dayIn(1),
  };
});

/** Returns an order's schedule fields for the given day and appointment slot. */
function timeOf(day: string, hour = ''): Fields {
  const [start = '', end] = hour.split('-');
  return {
    scheduleStartTime: `${day} ${start}:00`,
    scheduleEndTime: `${day} ${end}:00`,
    scheduleStr: `${day} ${start > '12:00' ? '下午' : '上午'}${hour}`,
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
  reserved: Map<unknown, Reservation>;
  /** Appointment slots that someone else reserved before the user could. */
  taken: Set<unknown>;
  orders: Fields[];
}
const stateOf = perAccount(
  ({ members }): State => ({
    favourites: new Map(),
    reserved: new Map(),
    taken: new Set(),
    orders: members.length ? firstOrders() : [],
  }),
);

let made = 0;
const order = (status: string, fields: Fields = {}): Fields => ({
  furthConsultOrderId: `order-${++made}`,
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
  ...timeOf(dayIn(0), '14:00-14:30'),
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
  consultOrderTime: `${dayIn(-1)} 09:12:00`,
  requestTime: status === '1' ? '' : `${dayIn(-1)} 09:15:20`,
  payOrderId: status === '1' ? '' : '4200002026122500001',
  cancelTime: `${dayIn(-1)} 10:00:00`,
  diagnosis: status === '200' ? '慢性萎缩性胃炎' : '',
  ...fields,
});
/** Returns an order's fields for one of the sample doctors. */
const doctorFields = (doctor?: (typeof doctors)[number]): Fields => {
  const { realName, userTitle, deptName, headIcon, dUserId } = doctor ?? {};
  return { doctorUserName: realName, profession: userTitle, deptName, headIcon, dUserId };
};
/** Returns an order's doctor fields for the sample doctor at `index`. The index wraps around after six doctors. */
const seenBy = (index: number) => doctorFields(doctors[index % names.length]);
const firstOrders = () => [
  order('1', { sex: 2, scheduleStartTime: null, payOutTimeInt: 1500 }),
  order('20', {
    ...seenBy(1),
    patientName: '林小满',
    sex: '1',
    age: '8',
    illnessDesc: '咳嗽一周，夜里加重，无发热',
  }),
  order('30'),
  order('40', seenBy(2)),
  order('-530', {
    ...seenBy(3),
    patientName: '林国栋',
    sex: '1',
    age: '71',
    illnessDesc: '支架术后半年，最近上楼时偶尔胸闷，想调整用药。',
  }),
  ...Array.from({ length: 25 }, (_, index) =>
    order(index % 5 === 1 ? '-500' : '200', {
      ...seenBy(index),
      statusOther: '2',
      scheduleStr: `${dayIn(-14 * (index + 1))} 上午${hours[index % 4]}`,
    }),
  ),
];
const past = ['200', '-500', '-520', '-540', '-550'];

const news: News = {
  cancelled: () => ({ status: '-500', statusOther: '' }),
  ranOut: () => ({ status: '-500', statusOther: '2' }),
  costs: payAmount => ({ payAmount }),
  moved: () => timeOf(dayIn(1), hours[5]),
};

/**
 * Applies simulated events, such as a payment or a price change, to a stored order and returns the order. Also cancels
 * an unpaid order whose payment deadline has passed.
 */
function current(account: Account, kept: Fields): Fields {
  const { doneByHost } = account;
  Object.assign(kept, newsOf(account, kept.furthConsultOrderId, news));
  if (kept.status === '1' && doneByHost.delete(`paid ${kept.furthConsultOrderId}`))
    Object.assign(kept, { status: '20', paidAmount: kept.payAmount });
  if (doneByHost.has(`evaluated ${kept.furthConsultOrderId}`)) kept.evaluateFlag = '1';
  kept.payUntil ??= Date.now() + Number(kept.payOutTimeInt) * 1000;
  kept.payOutTimeInt = Math.max(0, Math.ceil((Number(kept.payUntil) - Date.now()) / 1000));
  if (kept.status === '1' && !kept.payOutTimeInt) Object.assign(kept, { status: '-500', statusOther: '2' });
  return kept;
}
const ordersOf = (account: Account) => stateOf(account).orders.map(kept => current(account, kept));
const found = (account: Account, id: unknown) =>
  ordersOf(account).find(({ furthConsultOrderId }) => furthConsultOrderId === id);

const withFavourite = (account: Account, doctor: (typeof doctors)[number]) => {
  const collectId = stateOf(account).favourites.get(doctor.doctorId);
  return { ...doctor, collectFlag: !!collectId, collectId: collectId ?? '' };
};

/**
 * Returns `all`, or an empty list if the account has no members. An account without members is used to demonstrate the
 * screens' empty states.
 */
const known = <T>({ members }: Account, all: readonly T[]) => (members.length ? all : []);

const doctorList: Operation = (fields, account) => {
  const { deptCode, profession, type, searchName } = fields;
  const rows = known(account, doctors)
    .map(doctor => withFavourite(account, doctor))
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
/**
 * Returns a day's availability. All doctors have the same availability. The calendar and the list of appointment slots
 * both call this function, so that they stay consistent.
 */
const dayStatus = (day: string) =>
  [FREE, FULL, FREE, AWAY, NO_HOURS, FREE, NO_HOURS].at(((Date.parse(day) - Date.parse(dayIn(0))) / DAY) % 7);

const mornings = ['08:00-08:30', '08:30-09:00', '09:00-09:30', '09:30-10:00'];
const hours = [...mornings, '14:00-14:30', '14:30-15:00', '15:00-15:30'];
const LAST = hours.length - 1;
const slotsOf = (account: Account, doctorUserId: unknown, day: string, source: unknown) => {
  const status = dayStatus(day);
  if (status === NO_HOURS) return [];
  return hours.map((time, index) => {
    const [start, end] = time.split('-');
    const scheduleConfigId = `${doctorUserId}-${day}-${index}`;
    const { reserved, taken } = stateOf(account);
    const startTime = `${day} ${start}:00`;
    const isOver = hasStarted(startTime);
    const reserveId = isOver ? undefined : reserved.get(scheduleConfigId)?.reserveId;
    const isClosed = isOver || index === 5;
    const isFull = status === FULL || index === 0 || taken.has(scheduleConfigId);
    return {
      scheduleConfigId,
      scheduleStatus: reserveId ? '4' : status === AWAY ? '5' : isFull ? '2' : isClosed ? '1' : '3',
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
      ...(mornings.includes(time) && { reserveId: reserveId ?? '' }),
    };
  });
};

const campuses = ['示范医院', '示范医院东院区'].map((hospitalAllName, index) => ({
  hospitalNo: `H${index + 1}`,
  hospitalAllName,
}));

const visits = (kind: string) =>
  Array.from({ length: kind === 'internet' ? 4 : 26 }, (_, index) => ({
    visitId: `${kind}-${index}`,
    patientId: '00328817',
    hospitalNo: campuses[index % 2]?.hospitalNo,
    hospitalName: campuses[index % 2]?.hospitalAllName,
    visitType: String(index % 4),
    startDateTime: `${dayIn(-index * 20 - 3)} 09:00:00`,
    endDateTime: `${dayIn(-index * 20 - 3)} 10:00:00`,
    visitDept: departments[index % 5]?.deptName,
    diagnosis: index % 5 === 3 ? '' : ['慢性非萎缩性胃炎', '上消化道出血', '高血压病2级'][index % 3],
    icons: 'examine:2,recipe:1',
    // Some hospitals list documents instead of visits. The same sample data is used for both kinds of list, so each
    // visit also has the three document fields below.
    reportType: '6',
    reportName: ['门诊病历', '出院小结'][index % 2],
    visitDateTime: `${dayIn(-index * 20 - 3)} 09:00:00`,
  }));
const internetVisits = Array.from({ length: 4 }, (_, index) => ({
  onlineVisitId: `online-${index}`,
  furthConsultOrderId: `order-old-${index}`,
  clinicTime: `${dayIn(-index * 30 - 5)} 15:00:00`,
  deptName: '消化内科',
  hospitalName: '示范医院',
  hospitalNo: 'H1',
  diagnosis: ['["慢性胃炎","反流性食管炎"]'],
  medicaNo: '1',
  recipeNo: '2',
  checkNo: '0',
}));
const document = (docId: string, reportName: string) => ({
  docId,
  reportName,
  dataResource: '1',
  reportDateTime: dayIn(-3),
  existFlag: '1',
});
/** Extra fields for a visit's details: the doctor, the doctor's advice and the visit's documents. */
const written = {
  doctorName: '陈思远',
  eduationTitle: '主任医师',
  common: '一周后复查血常规',
  reportTypeDocs: [
    {
      reportType: '1',
      docIndexs: [document('r1', '血常规'), document('r2', '肝功能、肾功能、电解质联合检测')],
    },
    { reportType: '6', docIndexs: [document('r3', '出院小结')] },
  ],
};
const writtenOnline = {
  doctorName: '陈思远',
  doctorProfession: '主任医师',
  medicalRecordList: [{ medicalRecordId: 'm1', title: '门诊病历' }],
  recipeOrderList: [{ recipeOrderId: 'p1', title: '西药处方' }],
};

const listOfVisits =
  (kind: string): Operation =>
  (fields, { members }) => {
    if (!members.length) return undefined;
    const isCampus = campuses.some(({ hospitalNo }) => hospitalNo === fields.hospitalNo);
    const shown = visits(kind)
      .filter(({ hospitalNo }) => !isCampus || hospitalNo === fields.hospitalNo)
      .filter(({ visitType }) => !fields.visitType || visitType === fields.visitType);
    // A request with `reportTypes` asks for documents. The report viewer doesn't recognise the sample hospital numbers
    // ("H1" and "H2"), so give each document the `hospitalNo` from the request.
    const { reportTypes, hospitalNo } = fields;
    return pageOf(reportTypes ? shown.map(record => ({ ...record, hospitalNo })) : shown, fields);
  };

/** The sample report types, each as [code, name, subcategories]. */
const reportTypes = [
  ['1', '检验', ['血常规', '肝功能']],
  ['2', '检查', ['超声', 'CT', '胃镜']],
  ['5', '处方', []],
  ['6', '病历', ['门诊病历', '出院小结']],
] as const;

export const browseAnswers: Answers = {
  endpoints: browseEndpoints,
  olderVersions: { Getvisitrecordpage: '4.0.0', MOLEVQuerydocindexpage: '4.0.0' },
  operations: {
    QueryHospitalInfo: () => campuses,
    Queryreporttypeview: (_, account) =>
      known(
        account,
        reportTypes.map(([reportType, reportTypeName, classes], index) => ({
          reportType,
          reportTypeName,
          reportTypeCount: 2 * classes.length || 3,
          fold: index === 1 ? 1 : 0,
          reportClasses: classes.map(reportClass => ({ reportClass, reportClassCount: 2 })),
        })),
      ),
    Getvisitrecordpage: listOfVisits('visit'),
    Doctorgetvisitrecordpage: listOfVisits('visit'),
    Getmedicalrecordpage: fields => pageOf(internetVisits, fields),
    Doctorgetmedicalrecordpage: fields => pageOf(internetVisits, fields),
    GetNearlay: outpatientPrescriptions,
    Queryvisitrecorddetailwithdocindexs({ visitId }) {
      const visit = [...visits('visit'), ...stays].find(known => known.visitId === visitId);
      return visit ? { ...visit, ...written } : refuse('未找到该次就诊');
    },
    Getmedicalrecorddetail({ furthConsultOrderId }) {
      const visit = internetVisits.find(known => known.furthConsultOrderId === furthConsultOrderId);
      return visit ? { ...visit, ...writtenOnline } : refuse('未找到该次就诊');
    },
  },
};

export const consultAnswers: Answers = {
  endpoints: consultEndpoints,
  operations: {
    Getdeptlist: (_, account) => known(account, groups),
    Getdeptexportlist: (_, account) => known(account, named('神经内科', '妇科', '骨科', '眼底病门诊')),
    Appearscheduledept: (_, account) =>
      known(account, named('消化内科', '心血管内科', '皮肤科', '内分泌科', '儿童生长发育门诊')),
    Getstandardhospdepts: ({ deptName }) =>
      departments.filter(department => department.deptName?.includes(String(deptName).trim())),
    GetDoctorList: doctorList,
    Getmajordoctorlist: doctorList,
    GetMyDoctorList: (fields, account) =>
      pageOf(
        known(account, doctors.slice(0, 3)).map(doctor => withFavourite(account, doctor)),
        fields,
      ),
    Getdoctorexportlist: (_, account) => known(account, doctors.slice(0, 4)),
    Getdoctorinfo({ dUserId }, account) {
      const doctor = doctors.find(known => known.dUserId === dUserId);
      return doctor ? withFavourite(account, doctor) : refuse('未找到该医生');
    },
    Collectdoctor({ doctorId }, account) {
      const collectId = `favourite-${++made}`;
      stateOf(account).favourites.set(doctorId, collectId);
      return { collectId };
    },
    Cancelcollectdoctor({ collectId }, account) {
      const { favourites } = stateOf(account);
      for (const [doctor, id] of favourites) if (id === collectId) favourites.delete(doctor);
      return '';
    },
    Deletedoctorcache: () => '',
    Getdoctorremarkpage: ({ pageNo, pageSize }) => {
      const remarks = Array.from({ length: 46 }, (_, index) => ({
        remarkId: `remark-${index}`,
        score: 5 - (index % 3),
        remarkPersonName: ['王桂兰', '李明', '赵'][index % 3],
        createTime: `${dayIn(-index - 1)} 12:00:00`,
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
          status: dayStatus(schedleDate),
        };
      }),
    Getdoctordetail: ({ doctorUserId, scheduleTime, sourceType }, account) => ({
      scheduleList: slotsOf(account, doctorUserId, String(scheduleTime), sourceType),
    }),
    Savereserve({ scheduleId, source }, account) {
      if (String(scheduleId).endsWith(`-${LAST}`)) {
        stateOf(account).taken.add(scheduleId);
        return refuse('该号源已被预约，请选择其他时间');
      }
      const [, day = '', index = ''] = /(\d{4}-\d\d-\d\d)-(\d)$/.exec(String(scheduleId)) ?? [];
      const price = index === '4' ? '0.00' : source === '2' ? '200' : '30';
      const reservation = { reserveId: `reserve-${++made}`, price, day, time: hours[Number(index)] ?? '' };
      stateOf(account).reserved.set(scheduleId, reservation);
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
    Uploadattach: () => `attach-${++made}`,
    AddOrderConsult(fields, account) {
      if (fields.illnessDesc === '拒绝这次申请') return refuse('当前医生已停诊，请预约其他医生');
      const { reserved, orders } = stateOf(account);
      const [slot, reservation] =
        [...reserved].find(([, { reserveId }]) => reserveId === fields.reserveId) ?? [];
      if (!reservation) return refuse('该号源已失效，请重新预约');
      reserved.delete(slot);
      const { price, day, time } = reservation;
      const isFree = price === '0.00';
      const created = order(isFree ? '20' : '1', {
        ...doctorFields(doctors.find(({ dUserId }) => dUserId === fields.dUserId)),
        patientName: fields.patientName,
        sex: fields.sex,
        age: fields.age,
        illnessDesc: fields.illnessDesc,
        payAmount: price,
        ...timeOf(day, time),
      });
      orders.unshift(created);
      return {
        billPayStatus: isFree ? '2' : '1',
        furthConsultOrderId: created.furthConsultOrderId,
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
        ordersOf(account).filter(({ status }) => !past.includes(String(status))),
        { pageNum: Number(pageNo) || 1, pageSize },
      ),
    Gethistroyvisit: ({ pageNo, pageSize }, account) =>
      pageOf(
        ordersOf(account).filter(({ status }) => past.includes(String(status))),
        { pageNum: Number(pageNo) || 1, pageSize },
      ),
    Geteasyvisitdetail({ furthConsultOrderId }, account) {
      const kept = found(account, furthConsultOrderId);
      if (!kept) return refuse('未找到该预约');
      // Omit `evaluateFlag`, `scheduleEndTime` and `sex`. The real platform sends these fields in the order list, but
      // may leave them out of an order's details.
      const { evaluateFlag: _flag, scheduleEndTime: _end, sex: _sex, ...detail } = kept;
      return detail;
    },
    Getvisitdetail: ({ furthConsultOrderId }, account) => ({
      ...found(account, furthConsultOrderId),
      consultVisitRecordVos: [
        {
          visitTime: `${dayIn(-30)} 09:00`,
          deptName: '消化内科',
          visitTypeName: '门诊',
          diagnosis: '慢性胃炎',
        },
      ],
      specailSlowFlag: '0',
    }),
    GetReport({ furthConsultOrderId }, account) {
      const kept = found(account, furthConsultOrderId);
      if (kept?.status !== '20') return refuse('未到报到时间');
      kept.status = '30';
      return '1';
    },
    Cancelconsultatpayment({ furthConsultOrderId }, account) {
      const kept = found(account, furthConsultOrderId);
      return kept ? Object.assign(kept, { status: '-500', statusOther: '' }) && '1' : refuse('未找到该预约');
    },
    Getsurplusnoticescount: () => ({ waitCount: 2 }),
  },
};

export const choosingAnswers: Answers = {
  endpoints: choosingEndpoints,
  operations: { GetBindcardConfig: () => true, Token: () => ({ token: 'platform-token' }) },
};
