import {
  beforeBlank,
  each,
  entry,
  html,
  note,
  type Page,
  type RecordItem,
  rich,
  row,
  rowOf,
  rule,
} from '../kit';

const spread = rowOf({ look: 'spread' });

/** A visit to the internet hospital in its doctor's words. */
const record = (content: (item: RecordItem) => ReturnType<typeof rich> | RecordItem['content']): Page => ({
  title: '病历',
  takes: 'recordItems',
  viewport: 'internet',
  root: 'none',
  sheet: 'open',
  text: 1,
  height: { ratio: 0.71 },
  draw: items => each(items, item => entry([item.title, ' ：'], content(item), 'spoken')),
});

export const getRILOMInternetMedicalTemplate = record(item => item.content);
export const getWENAKInternetMedicalTemplate = getRILOMInternetMedicalTemplate;
export const getPERAVInternetMedicalTemplate = record(item => rich(item.content));

/** Tests or examinations that the internet hospital's doctor asks for. */
const order = (kind: string): Page => ({
  title: '申请单详情',
  takes: 'data',
  viewport: 'internet',
  root: 'application',
  sheet: 'open',
  text: 0.13,
  draw: r => [
    row(['患者：', r.patientName, ' ', r.age, '岁']),
    html`<h2>检查检验项目</h2>`,
    each(r.applInsps, item => [
      spread([item.itemname], ['', 'x', item.amount]),
      spread([item.sampleitem && ['标本：', item.sampleitem]], ['', '¥', item.totalPrice]),
    ]),
    rule(),
    row(['编号：', r.orderId]),
    row(['开具科室：', r.deptName]),
    row(['开具医生：', r.doctorUserName]),
    row(['开具日期：', beforeBlank(r.createTime)]),
    rule(),
    note(
      `备注：由于${kind}项目不同，采取标本所需耗材不同，以上价格不含采取标本所需耗材价格，具体以缴费价格为准。`,
    ),
  ],
});

export const getRILOMInternetCheckTemplate = order('检验');
export const getRILOMInternetExamTemplate = order('检查');
