import {
  beforeBlank,
  type Content,
  each,
  ends,
  entry,
  heading,
  note,
  type Page,
  type RecordItem,
  rich,
  row,
  rule,
  textOf,
  years,
} from '../kit';
import { told } from '../prescriptions';

/** Builds the page for the doctor's record of an internet hospital visit. */
const record = (content: (item: RecordItem) => Content): Page => ({
  kind: 'record',
  title: '病历',
  takes: 'recordItems',
  viewport: 'internet',
  sheet: 'open',
  text: 0.16,
  body: each('recordItems', item =>
    entry(
      [item.title, ' ：'],
      content(item),
      /diagnosis|suggest/.test(textOf(item.tag)) ? 'spoken band' : 'spoken',
    ),
  ),
});

export const getRILOMInternetMedicalTemplate = record(item => item.content);
export const getWENAKInternetMedicalTemplate = getRILOMInternetMedicalTemplate;
export const getPERAVInternetMedicalTemplate = record(item => rich(item.content));

/** Builds the page for laboratory tests or examinations ordered by an internet hospital's doctor. */
const request = (kind: string): Page => ({
  kind: 'request',
  viewport: 'internet',
  root: 151.47,
  sheet: 'open',
  height: 0,
  text: 0.13,
  body: [
    row({ '患者：': ['patientName', r => [r.patientName, ' ', years(r.age)]] }),
    heading('检查检验项目'),
    each('applInsps', item => [
      ends(item.itemname, told('x', item.amount), 'first'),
      ends(told('标本：', item.sampleitem), told('¥', item.totalPrice)),
    ]),
    rule(),
    row({ '编号：': 'orderId' }),
    row({ '开具科室：': 'deptName' }),
    row({ '开具医生：': 'doctorUserName' }),
    row({ '开具日期：': r => beforeBlank(r.createTime) }),
    rule(),
    note(
      `备注：由于${kind}项目不同，采取标本所需耗材不同，以上价格不含采取标本所需耗材价格，具体以缴费价格为准。`,
    ),
  ],
});

export const getRILOMInternetCheckTemplate = request('检验');
export const getRILOMInternetExamTemplate = request('检查');
