import {
  about,
  type CheckupGroup,
  type CheckupItem,
  type Content,
  conclusion,
  divided,
  findings,
  furtherSheet,
  heading,
  isCode,
  listOf,
  note,
  type Page,
  type Part,
  quarters,
  results,
  rich,
  row,
  rule,
  type Text,
  textOf,
  thirds,
  title,
} from '../kit';

const examinee = (...parts: Part[]) => about(r => r.baseInfo, ...parts);
const found = (...parts: Part[]) => about(r => r.dataInfo, ...parts);

const masked = (number: Text) =>
  textOf(number).replace(/^(.{0,3}).*?(.{0,3})$/, (_, first, last) => first && `${first}************${last}`);

/**
 * Renders text that may contain markup (`<` or `&`) as sanitised HTML. Plain text is returned unchanged, so that the
 * results table can measure its width.
 */
const formatted = (text: Text): Content => (/<|&/.test(textOf(text)) ? rich(text) : text);

/** Renders a group of check-up items as a table of names and results. */
function itemsOf({ subItemList }: CheckupGroup): Part {
  const items = listOf<CheckupItem>(subItemList);
  // Whether the table needs the columns for the flag, the reference range and the unit.
  const hasMore = items.some(item => [item.state, item.valueLimit, item.unit].some(value => value !== ''));
  const inspectItems = items.map(item => ({
    projectName: item.testItemName,
    resultValue: item.printValue,
    tips: item.state,
    rangeValue: item.valueLimit,
    unit: item.unit,
  }));
  return about(
    () => ({ inspectItems }),
    results({
      项目名称: 'projectName',
      检查结果: ['resultValue', item => formatted(item.resultValue)],
      ...(hasMore && { '': 'tips', 参考结果: 'rangeValue', 单位: 'unit' }),
    }),
  );
}

function groupOf(group: CheckupGroup): Part {
  const isLaboratory = isCode(group.divisionType, '2');
  return [
    heading(group.testItemGroupName),
    itemsOf(group),
    isLaboratory && conclusion({ '小结：': () => formatted(group.testTubeRemark) }),
    row({ [isLaboratory ? '检验医师：' : '检查医生：']: () => group.doctorName }, { look: 'end' }),
  ];
}

export const PhysicalTmplate: Page = {
  kind: 'checkup',
  viewport: 'physical',
  text: 0.2,
  height: 1.41,
  body: [
    title('PAVEK体检报告', 0.4),
    examinee(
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
    rule(),
    note('本体检报告仅供临床参考，不作为诊断依据，谢谢您的光临！'),
  ],
  below: [
    furtherSheet(
      1.41,
      title('PAVEK体检报告书'),
      examinee(
        quarters({
          '体检编号：': 'testAppId',
          '姓名：': 'patientName',
          '性别：': 'patientSex',
          '年龄：': 'patientAge',
        }),
        thirds({ '证件号码：': r => masked(r.patientIdCode), '电话：': 'patientPhone' }),
        thirds({ '体检类型：': 'testAppointmentType', '体检日期：': 'checkinTime' }),
        row({ '单位：': 'testOrgName' }),
      ),
      rule(),
      found(
        findings({ '体检结果及建议：': r => formatted(r.examSuggest) }),
        row({ '初检医师：': 'doctorName' }, { look: 'end' }),
        row({ '总检医师：': 'auditDoctor' }, { look: 'end' }),
      ),
    ),
    furtherSheet(
      0,
      found(r => divided(...listOf<CheckupGroup>(r.itemList).map(groupOf))),
    ),
  ],
};
