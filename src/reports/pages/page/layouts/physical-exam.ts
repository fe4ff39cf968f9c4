import {
  type CheckupGroup,
  type CheckupItem,
  type Content,
  conclusion,
  divider,
  findings,
  heading,
  listOf,
  matchesCode,
  newSheet,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  resultsTable,
  row,
  sanitizeHtml,
  type TextValue,
  textOf,
  thirdWidthFields,
  title,
  withDividers,
  withNestedRecord,
} from '../kit';

const withExaminee = (...parts: Part[]) => withNestedRecord(r => r.baseInfo, ...parts);
const withCheckupResults = (...parts: Part[]) => withNestedRecord(r => r.dataInfo, ...parts);

const maskedIdNumberOf = (idNumber: TextValue) =>
  textOf(idNumber).replace(
    /^(.{0,3}).*?(.{0,3})$/,
    (_, first, last) => first && `${first}************${last}`,
  );

/**
 * Renders text that may contain markup (`<` or `&`) as sanitised HTML. Plain text is returned unchanged, so that the
 * results table can measure its width.
 */
const formattedText = (text: TextValue): Content => (/<|&/.test(textOf(text)) ? sanitizeHtml(text) : text);

function itemsTable({ subItemList }: CheckupGroup): Part {
  const items = listOf<CheckupItem>(subItemList);
  // Whether the table needs the columns for the flag, the reference range and the unit.
  const needsExtraColumns = items.some(item =>
    [item.state, item.valueLimit, item.unit].some(value => value !== ''),
  );
  const inspectItems = items.map(item => ({
    projectName: item.testItemName,
    resultValue: item.printValue,
    tips: item.state,
    rangeValue: item.valueLimit,
    unit: item.unit,
  }));
  return withNestedRecord(
    () => ({ inspectItems }),
    resultsTable({
      项目名称: 'projectName',
      检查结果: ['resultValue', item => formattedText(item.resultValue)],
      ...(needsExtraColumns && { '': 'tips', 参考结果: 'rangeValue', 单位: 'unit' }),
    }),
  );
}

function groupSection(group: CheckupGroup): Part {
  const isLaboratory = matchesCode(group.divisionType, '2');
  return [
    heading(group.testItemGroupName),
    itemsTable(group),
    isLaboratory && conclusion({ '小结：': () => formattedText(group.testTubeRemark) }),
    row({ [isLaboratory ? '检验医师：' : '检查医生：']: () => group.doctorName }, { className: 'end' }),
  ];
}

export const PhysicalTmplate: Page = {
  kind: 'checkup',
  viewport: 'physical',
  fontSize: 0.2,
  heightRatio: 1.41,
  body: [
    title('PAVEK体检报告', 0.4),
    withExaminee(
      row(
        {
          '单\u00a0\u00a0位：': 'testOrgName',
          '体检编号：': 'testAppId',
          '姓\u00a0\u00a0名：': 'patientName',
          '性\u00a0\u00a0别：': 'patientSex',
          '年\u00a0\u00a0龄：': 'patientAge',
          '电\u00a0\u00a0话：': 'patientPhone',
          '体检日期：': 'checkinTime',
        },
        { width: 100 },
      ),
    ),
    divider(),
    note('本体检报告仅供临床参考，不作为诊断依据，谢谢您的光临！'),
  ],
  belowSheet: [
    newSheet(
      1.41,
      title('PAVEK体检报告书'),
      withExaminee(
        quarterWidthFields({
          '体检编号：': 'testAppId',
          '姓名：': 'patientName',
          '性别：': 'patientSex',
          '年龄：': 'patientAge',
        }),
        thirdWidthFields({
          '证件号码：': examinee => maskedIdNumberOf(examinee.patientIdCode),
          '电话：': 'patientPhone',
        }),
        thirdWidthFields({ '体检类型：': 'testAppointmentType', '体检日期：': 'checkinTime' }),
        row({ '单位：': 'testOrgName' }),
      ),
      divider(),
      withCheckupResults(
        findings({ '体检结果及建议：': checkupResults => formattedText(checkupResults.examSuggest) }),
        row({ '初检医师：': 'doctorName' }, { className: 'end' }),
        row({ '总检医师：': 'auditDoctor' }, { className: 'end' }),
      ),
    ),
    newSheet(
      0,
      withCheckupResults(checkupResults =>
        withDividers(...listOf<CheckupGroup>(checkupResults.itemList).map(groupSection)),
      ),
    ),
  ],
};
