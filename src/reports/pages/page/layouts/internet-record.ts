import {
  ageText,
  type Content,
  divider,
  heading,
  labelledText,
  leftRightLine,
  note,
  type Page,
  type RecordItem,
  renderEach,
  row,
  sanitizeHtml,
  textOf,
  withoutTime,
} from '../kit';
import { labelled } from '../prescriptions';

/** Builds the page for the doctor's record of an internet hospital visit. */
const recordPage = (renderContent: (item: RecordItem) => Content): Page => ({
  kind: 'record',
  title: '病历',
  payloadType: 'recordItems',
  viewport: 'internet',
  sheetClassName: 'open',
  fontSize: 0.16,
  body: renderEach('recordItems', item =>
    labelledText(
      [item.title, ' ：'],
      renderContent(item),
      /diagnosis|suggest/.test(textOf(item.tag)) ? 'spoken band' : 'spoken',
    ),
  ),
});

export const getRILOMInternetMedicalTemplate = recordPage(item => item.content);
export const getWENAKInternetMedicalTemplate = getRILOMInternetMedicalTemplate;
export const getPERAVInternetMedicalTemplate = recordPage(item => sanitizeHtml(item.content));

/** Builds the page for laboratory tests or examinations ordered by an internet hospital's doctor. */
const testRequestPage = (testKind: string): Page => ({
  kind: 'request',
  viewport: 'internet',
  rootFontSize: 151.47,
  sheetClassName: 'open',
  heightRatio: 0,
  fontSize: 0.13,
  body: [
    row({ '患者：': ['patientName', r => [r.patientName, ' ', ageText(r.age)]] }),
    heading('检查检验项目'),
    renderEach('applInsps', item => [
      leftRightLine(item.itemname, labelled('x', item.amount), 'first'),
      leftRightLine(labelled('标本：', item.sampleitem), labelled('¥', item.totalPrice)),
    ]),
    divider(),
    row({ '编号：': 'orderId' }),
    row({ '开具科室：': 'deptName' }),
    row({ '开具医生：': 'doctorUserName' }),
    row({ '开具日期：': r => withoutTime(r.createTime) }),
    divider(),
    note(
      `备注：由于${testKind}项目不同，采取标本所需耗材不同，以上价格不含采取标本所需耗材价格，具体以缴费价格为准。`,
    ),
  ],
});

export const getRILOMInternetCheckTemplate = testRequestPage('检验');
export const getRILOMInternetExamTemplate = testRequestPage('检查');
