import { recordEndpoints } from '../../src/own-records/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import type { Answers } from './answers';
import { outpatientPrescriptions } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { refuse } from './refuse';

interface Kept extends Fields {
  visitId: string;
  pid: string;
  documents: Fields[];
}

/** Manual test cases for the medical records that patients create themselves. `how` says how to trigger each case. */
export const ownRecordCases: readonly { title: string; how: string }[] = [
  { title: '四种就诊类型、很多资料', how: '林知夏' },
  { title: '没有自建病历', how: '林小满' },
  { title: '两页病历', how: '周桂芳' },
  { title: '保存被拒绝', how: '诊断结果“拒绝”' },
  { title: '照片上传失败', how: '诊断结果“照片失败”' },
];

const names: Record<string, string> = { '6': '病历', '5': '处方', '4': '病理', '2': '检查', '1': '检验' };

let made = 0;
const document = (reportType: string, reportClass: string, reportName: string, auditStatus = '2'): Fields => {
  const docId = `doc-${++made}`;
  return {
    docId,
    docRowkey: `row-${docId}`,
    reportType,
    reportClass,
    reportName,
    reportDateTime: '2026-12-02 10:20:00',
    auditStatus,
    fileType: '0',
    resourceFlag: '1',
    dataResource: '2',
    hospitalNo: '',
    patientId: '',
    visitId: '',
  };
};

const record = (pid: string, fields: Fields, documents: Fields[] = []): Kept => ({
  visitId: `own-${++made}`,
  pid,
  documents,
  ...fields,
});

const several = (count: number, type: string, reportClass: string) =>
  Array.from({ length: count }, (_, index) => document(type, reportClass, `${reportClass}报告${index + 1}`));

const start = (): Kept[] => [
  record(
    'p-1001',
    {
      visitType: '0',
      startDateTime: '2026-12-02 00:00:00',
      endDateTime: '',
      diagnosis: '慢性非萎缩性胃炎',
      doctorName: '周明远',
      visitDept: '消化内科',
      visitDeptCode: '0101',
      hospitalName: '示范医院',
      common: '饭后散步，少吃生冷辛辣的食物。',
      eduationTitle: '主任医师',
      doctorViewFlag: '1',
      isAssociated: '0',
    },
    [
      document('6', '病历', '门诊病历'),
      document('1', '血', '血常规', '1'),
      document('1', '血', '肝功能、肾功能、电解质、血脂及心肌酶谱联合检测'),
      document('1', '尿液', '尿常规', '3'),
    ],
  ),
  record(
    'p-1001',
    {
      visitType: '1',
      startDateTime: '2026-08-11',
      endDateTime: '2026-08-19',
      diagnosis: '右膝半月板损伤，关节镜术后',
      doctorName: '欧阳慧敏',
      visitDept: '骨科',
      isAssociated: '1',
    },
    [
      ...several(2, '6', '病历'),
      ...several(6, '2', 'CT'),
      ...several(12, '1', '血'),
      ...several(2, '5', '处方'),
      ...several(108, '-1', '未分类'),
    ],
  ),
  record(
    'p-1001',
    {
      visitType: '2',
      startDateTime: '2026-05-06',
      diagnosis: '甲状腺结节，建议半年后复查',
      visitDept: '健康管理中心',
      hospitalName: '示范医院东院区',
    },
    [...several(4, '2', '超声'), ...several(9, '1', '血')],
  ),
  record(
    'p-1001',
    {
      visitType: '3',
      startDateTime: '2025-11-23',
      diagnosis: '急性荨麻疹',
      doctorName: '何静',
      visitDept: '急诊科',
      hospitalName: '示范医院',
    },
    several(1, '6', '病历'),
  ),
  ...Array.from({ length: 25 }, (_, index) =>
    record('p-1003', {
      visitType: '0',
      startDateTime: `2026-11-${10 + (index % 18)}`,
      diagnosis: '高血压复诊',
    }),
  ),
];

const recordsOf = perAccount(start);
const found = (account: Account, visitId: unknown) =>
  recordsOf(account).find(kept => kept.visitId === visitId);

const groupsOf = ({ documents }: Kept) => {
  const types = [...new Set(documents.map(({ reportType }) => String(reportType)))];
  return types.map(reportType => ({
    reportType,
    reportTypeName: names[reportType] ?? '未分类',
    docIndexs: documents.filter(stored => stored.reportType === reportType),
  }));
};

const departments = [
  ['内科', ['消化内科', '心血管内科', '呼吸与危重症医学科', '内分泌科', '神经内科', '肾内科']],
  ['外科', ['骨科', '普通外科']],
  ['妇产科', []],
  ['儿科', ['新生儿科']],
  ['眼科', []],
  ['口腔科', []],
] as const;

export const ownRecordAnswers: Answers = {
  endpoints: recordEndpoints,
  operations: {
    GetPatientEmrList({ pid, pageNo, pageSize, offlineFlag }, account) {
      if (offlineFlag) return outpatientPrescriptions();
      const rows = recordsOf(account)
        .filter(kept => kept.pid === pid)
        .sort((a, b) => String(b.startDateTime).localeCompare(String(a.startDateTime)))
        .map(({ documents: _, ...kept }) => ({
          ...kept,
          listReport: groupsOf({ documents: _, ...kept }).map(({ reportTypeName, docIndexs }) => ({
            reportTypeName,
            reportCount: docIndexs.length,
          })),
        }));
      const { list, pages } = pageOf(rows, { pageNum: pageNo, pageSize });
      return { list, pages };
    },
    GetDeptList: () =>
      departments.map(([visitDept, parts], at) => ({
        visitDeptCode: `0${at + 1}`,
        visitDept,
        children: parts.map((part, index) => ({ visitDeptCode: `0${at + 1}0${index + 1}`, visitDept: part })),
      })),
    DetailEmr({ visitId }, account) {
      const kept = found(account, visitId);
      if (!kept) return refuse('该病历已删除');
      const { documents, ...fields } = kept;
      const all = { reportType: '', reportTypeName: '全部', docIndexs: documents };
      return { ...fields, reportTypeDocs: documents.length ? [all, ...groupsOf(kept)] : [] };
    },
    CreateEmr({ pid, ...fields }, account) {
      if (fields.diagnosis === '拒绝') return refuse('诊断结果不能为空');
      const created = record(String(pid), { ...fields, isAssociated: '0' });
      recordsOf(account).push(created);
      return created.visitId;
    },
    UpdateEmr({ visitId, reportTypeDocs: _, listReport: _counts, ...fields }, account) {
      if (fields.diagnosis === '拒绝') return refuse('诊断结果不能为空');
      const kept = found(account, visitId);
      return kept ? Object.assign(kept, fields) && '' : refuse('该病历已删除');
    },
    DeleteEmr({ visitId }, account) {
      const all = recordsOf(account);
      const at = all.findIndex(kept => kept.visitId === visitId);
      return at < 0 ? refuse('该病历已删除') : all.splice(at, 1) && '';
    },
    UploadDoc({ visitId, reportType, reportClass, doc }, account) {
      const kept = found(account, visitId);
      if (!kept || !doc || kept.diagnosis === '照片失败') return refuse('上传失败');
      kept.documents.push(document(String(reportType), String(reportClass), '', '1'));
      return '';
    },
    UpdateDoc({ docId, reportClass, reportType }, account) {
      const kept = recordsOf(account)
        .flatMap(({ documents }) => documents)
        .find(stored => stored.docId === docId);
      return kept ? Object.assign(kept, { reportClass, reportType }) && '' : refuse('该资料已删除');
    },
    DeleteEmrDoc({ docId }, account) {
      for (const { documents } of recordsOf(account)) {
        const at = documents.findIndex(stored => stored.docId === docId);
        if (at >= 0) return documents.splice(at, 1) && '';
      }
      return refuse('该资料已删除');
    },
  },
};
