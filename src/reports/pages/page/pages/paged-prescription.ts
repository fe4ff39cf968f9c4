import {
  atLeast,
  type Column,
  type Content,
  columns,
  type Drug,
  each,
  html,
  listOf,
  note,
  type Page,
  quarters,
  type Report,
  row,
  rowOf,
  rule,
  sheet,
  table,
  title,
} from '../kit';

const advice =
  '1、请遵医嘱服药；2、请在窗口点清药品；3、处方当日有效；4、发出药品不予退换！5、药品规格一栏中带☆的药品，表示该药品含有兴奋剂成分，运动员慎用！6、请注意药品储存条件！';

const stamp = (size: number) => html`<b style="font-size:${size}rem;font-weight:400">底\u00a0方</b>`;

const strongThirds = rowOf({ width: 32, look: 'strong' });

const drugs: Column<Drug>[] = [
  ['R\u00a0\u00a0药品名称(规格)', drug => drug.drugName],
  ['剂型', drug => drug.drugDosageForm],
  ['单次剂量', drug => [drug.drugDose, drug.baseunit]],
  ['次数', drug => drug.drugFrequency],
  ['日数', drug => drug.medicationDays],
  ['用法', drug => drug.drugUsage],
  ['报销类型', drug => drug.costType],
  ['数量', drug => [drug.drugQuantity, drug.drugQuantityBaseunit]],
  ['总价', drug => drug.totalCost],
];

/** Hidden only where the platform says that there is no special drug. */
const hasSpecialDrugs = ({ specialDrugCount }: Report) => specialDrugCount !== 0 && specialDrugCount !== '';

interface Form {
  heading: Content;
  drugs: Content;
  signatures: Content;
  advice: Content;
}

/** Every sheet carries the whole prescription's head and foot, and its own drugs. */
const formOfTIGAM = (r: Report, { heading, drugs, signatures, advice }: Form): Content => [
  sheet(
    heading,
    strongThirds(['患者编号:', r.patientId], ['定点医疗机构编号:', '03857462'], ['处方编号:', r.reportNo]),
    rule(),
    atLeast(
      2.5,
      rowOf({ width: [15, 20, 20, 40] })(
        ['患者姓名：', r.patientName],
        ['性别/年龄：', r.sex, '\u00a0/\u00a0', r.patientAge],
        ['病历号：', r.inpNo],
        ['工作单位/住址：', r.serviceAgency],
      ),
      rowOf({ width: 30 })(
        ['收费类别：', r.chargeType],
        ['就诊科室：', r.billDept],
        ['医嘱日期：', r.billDateTime],
      ),
      rule(),
      row(['诊断：', r.diagnosis]),
      rule('flush'),
      drugs,
    ),
    rule(),
    signatures,
    rule('thick'),
    advice,
  ),
  hasSpecialDrugs(r) && note('提示：使用前请仔细阅读药品说明书', 'special'),
];

const frame = {
  title: '处方',
  sheet: 'column',
  text: 0.12,
  height: { ratio: 0.71, of: 'each' },
} as const;

export const getTIGAMPreTemplate: Page = {
  ...frame,
  takes: 'drugPages',
  draw: pages =>
    each(pages, r =>
      formOfTIGAM(r, {
        heading: title(r.hospitalAllName, {
          size: 0.22,
          above: 0.3,
          right: stamp(0.4),
        }),
        drugs: table(r.drugs, drugs, {
          below: drug => [
            ['规格：', drug.drugStandard],
            ['单价：', drug.drugUnitPrice],
          ],
        }),
        signatures: quarters(['药品金额：', r.priceTotal], ['医师签字：', r.billDoctor]),
        advice: columns(
          [20, stamp(0.3)],
          [79, html`<span style="font-size:.2rem;font-weight:100">※\u00a0药师提示：${advice}</span>`],
        ),
      }),
    ),
};

export const getCaoyaoTIGAMPreTemplate: Page = {
  ...frame,
  takes: 'drugPages',
  draw: pages =>
    each(pages, r => {
      const [first] = listOf(r.drugs);
      return formOfTIGAM(r, {
        heading: title([r.hospitalAllName, '医疗保险处方笺（中草药）'], { size: 0.22, above: 0.3 }),
        drugs: [
          each(
            r.drugs,
            drug =>
              html`<span class="herb">${[drug.drugName, drug.drugDose, drug.baseunit]}(${drug.drugUnitPrice})</span>`,
          ),
          first && note(['※ ', first.medicationDays, '付 ', first.drugUsage]),
        ],
        signatures: quarters(
          ['药品金额：', r.priceTotal],
          ['医师签字：', r.billDoctor],
          ['调剂：'],
          ['核对/发药：'],
        ),
        advice: row(['※ 药师提示：', advice]),
      });
    }),
};
