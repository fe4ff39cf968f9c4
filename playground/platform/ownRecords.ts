import { recordEndpoints } from '../../src/own-records/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import { currentTimeText } from './days';
import type { PlatformHandlers } from './handlers';
import { outpatientPrescriptions } from './orders';
import { pageOf } from './pages';
import { perAccount } from './perAccount';
import { refuse } from './refuse';
import { keepPicture } from './uploads';

interface StoredRecord extends Fields {
  visitId: string;
  pid: string;
  documents: Fields[];
}

/**
 * Manual test cases for the medical records that patients create themselves. `instruction` says how to trigger each
 * case.
 */
export const ownRecordTestCases: readonly { title: string; instruction: string }[] = [
  { title: '四种就诊类型、很多资料', instruction: '林知夏' },
  { title: '没有自建病历', instruction: '林小满' },
  { title: '两页病历', instruction: '周桂芳' },
  { title: '保存被拒绝', instruction: '诊断结果“拒绝”' },
  { title: '照片上传失败', instruction: '诊断结果“照片失败”' },
];

const reportTypeNames: Record<string, string> = {
  '6': '病历',
  '5': '处方',
  '4': '病理',
  '2': '检查',
  '1': '检验',
};

let lastNumber = 0;
const createDocument = (
  reportType: string,
  reportClass: string,
  reportName: string,
  auditStatus = '2',
): Fields => {
  const docId = `doc-${++lastNumber}`;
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

const createRecord = (pid: string, fields: Fields, documents: Fields[] = []): StoredRecord => ({
  visitId: `own-${++lastNumber}`,
  pid,
  documents,
  ...fields,
});

const createDocuments = (count: number, type: string, reportClass: string) =>
  Array.from({ length: count }, (_, index) =>
    createDocument(type, reportClass, `${reportClass}报告${index + 1}`),
  );

const createSampleRecords = (): StoredRecord[] => [
  createRecord(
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
      createDocument('6', '病历', '门诊病历'),
      createDocument('1', '血', '血常规', '1'),
      createDocument('1', '血', '肝功能、肾功能、电解质、血脂及心肌酶谱联合检测'),
      createDocument('1', '尿液', '尿常规', '3'),
    ],
  ),
  createRecord(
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
      ...createDocuments(2, '6', '病历'),
      ...createDocuments(6, '2', 'CT'),
      ...createDocuments(12, '1', '血'),
      ...createDocuments(2, '5', '处方'),
      ...createDocuments(108, '-1', '未分类'),
    ],
  ),
  createRecord(
    'p-1001',
    {
      visitType: '2',
      startDateTime: '2026-05-06',
      diagnosis: '甲状腺结节，建议半年后复查',
      visitDept: '健康管理中心',
      hospitalName: '示范医院东院区',
    },
    [...createDocuments(4, '2', '超声'), ...createDocuments(9, '1', '血')],
  ),
  createRecord(
    'p-1001',
    {
      visitType: '3',
      startDateTime: '2025-11-23',
      diagnosis: '急性荨麻疹',
      doctorName: '何静',
      visitDept: '急诊科',
      hospitalName: '示范医院',
    },
    createDocuments(1, '6', '病历'),
  ),
  ...Array.from({ length: 25 }, (_, index) =>
    createRecord('p-1003', {
      visitType: '0',
      startDateTime: `2026-11-${10 + (index % 18)}`,
      diagnosis: '高血压复诊',
    }),
  ),
];

const recordsOf = perAccount(createSampleRecords);
const findRecord = (account: Account, visitId: unknown) =>
  recordsOf(account).find(record => record.visitId === visitId);

const documentGroupsOf = ({ documents }: StoredRecord) => {
  const types = [...new Set(documents.map(({ reportType }) => String(reportType)))];
  return types.map(reportType => ({
    reportType,
    reportTypeName: reportTypeNames[reportType] ?? '未分类',
    docIndexs: documents.filter(storedDocument => storedDocument.reportType === reportType),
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

export const ownRecordHandlers: PlatformHandlers = {
  endpoints: recordEndpoints,
  operations: {
    GetPatientEmrList({ pid, pageNo, pageSize, offlineFlag }, account) {
      if (offlineFlag) return outpatientPrescriptions();
      const rows = recordsOf(account)
        .filter(record => record.pid === pid)
        .sort((a, b) => String(b.startDateTime).localeCompare(String(a.startDateTime)))
        .map(record => {
          const { documents: _, ...fields } = record;
          const listReport = documentGroupsOf(record).map(({ reportTypeName, docIndexs }) => ({
            reportTypeName,
            reportCount: docIndexs.length,
          }));
          return { ...fields, listReport };
        });
      const { list, pages } = pageOf(rows, { pageNum: pageNo, pageSize });
      return { list, pages };
    },
    GetDeptList: () =>
      departments.map(([visitDept, subdepartments], groupIndex) => ({
        visitDeptCode: `0${groupIndex + 1}`,
        visitDept,
        children: subdepartments.map((subdepartment, index) => ({
          visitDeptCode: `0${groupIndex + 1}0${index + 1}`,
          visitDept: subdepartment,
        })),
      })),
    DetailEmr({ visitId }, account) {
      const record = findRecord(account, visitId);
      if (!record) return refuse('该病历已删除');
      const { documents, ...fields } = record;
      const allDocuments = { reportType: '', reportTypeName: '全部', docIndexs: documents };
      return {
        ...fields,
        reportTypeDocs: documents.length ? [allDocuments, ...documentGroupsOf(record)] : [],
      };
    },
    CreateEmr({ pid, ...fields }, account) {
      if (fields.diagnosis === '拒绝') return refuse('诊断结果不能为空');
      const newRecord = createRecord(String(pid), { ...fields, isAssociated: '0' });
      recordsOf(account).push(newRecord);
      return newRecord.visitId;
    },
    UpdateEmr({ visitId, reportTypeDocs: _, listReport: _counts, ...fields }, account) {
      if (fields.diagnosis === '拒绝') return refuse('诊断结果不能为空');
      const record = findRecord(account, visitId);
      if (!record) return refuse('该病历已删除');
      Object.assign(record, fields);
      return '';
    },
    DeleteEmr({ visitId }, account) {
      const records = recordsOf(account);
      const index = records.findIndex(record => record.visitId === visitId);
      if (index < 0) return refuse('该病历已删除');
      records.splice(index, 1);
      return '';
    },
    UploadDoc({ visitId, reportType, reportClass, doc }, account) {
      const record = findRecord(account, visitId);
      if (!record || !doc || record.diagnosis === '照片失败') return refuse('上传失败');
      record.documents.push({
        ...createDocument(String(reportType), String(reportClass), ''),
        docRowkey: keepPicture(account, doc),
        reportDateTime: currentTimeText(),
      });
      return '';
    },
    UpdateDoc({ docId, reportClass, reportType }, account) {
      const storedDocument = recordsOf(account)
        .flatMap(({ documents }) => documents)
        .find(entry => entry.docId === docId);
      if (!storedDocument) return refuse('该资料已删除');
      Object.assign(storedDocument, { reportClass, reportType });
      return '';
    },
    DeleteEmrDoc({ docId }, account) {
      for (const { documents } of recordsOf(account)) {
        const index = documents.findIndex(storedDocument => storedDocument.docId === docId);
        if (index < 0) continue;
        documents.splice(index, 1);
        return '';
      }
      return refuse('该资料已删除');
    },
  },
};
