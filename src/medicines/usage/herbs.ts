import { type Fields, textOf } from '../../trelliskit/rules/json';

/** A row of the herb guide: a label followed by texts. An empty label means that the row shows only the texts. */
type HerbRow = readonly [label: string, ...texts: string[]];
interface HerbGuideSection {
  heading: string;
  rows: readonly HerbRow[];
}

/** Returns the special instructions in the given `fields`, or 无 (none) if all of them are empty. */
function specialInstructionsOf(medicine: Fields, fields: readonly string[]) {
  // A missing field doesn't count as empty, because its instruction is unknown.
  if (fields.every(field => medicine[field] === '')) return ['无'];
  return fields.map(field => textOf(medicine[field])).filter(Boolean);
}

const storageRow: HerbRow = ['储存方法', '请将饮片置于阴凉、干燥、通风处，煎好的药液置于冰箱冷藏保存'];

/**
 * Returns the instructions for decocting (boiling) and taking herbs, or an empty list if `decoctionCode` is unknown.
 * `decoctionCode` identifies the prescribed method of preparation and use. `medicine`, the first of the prescription's
 * `specialDrugs`, supplies the special instructions.
 */
export function buildHerbGuide(decoctionCode: unknown, medicine: Fields = {}): HerbGuideSection[] {
  const homeDecoction: readonly HerbRow[] = [
    ['煎煮器皿', '宜用陶瓷、搪瓷、砂锅、玻璃器皿、不锈钢锅；忌用铁锅、铝锅'],
    ['浸泡水量', '高出药面3-5厘米'],
    ['浸泡时间', '清洁凉水30分钟'],
    ['煎煮次数', '两次'],
    ['特殊煎法', ...specialInstructionsOf(medicine, ['decoctedFirst', 'decoctedLater', 'wrapDecoct'])],
    ['第一煎', '先用武火煮沸后,改文火再煎素20一30分钟,趁热过滤留取药液'],
    [
      '第二煎',
      '加水至高出药面约1一3厘米,先用武火煮沸后，改文火再煎15一20分钟，趁热过滤留取药液,合并第一煎、第二煎两次药液，共计400ml',
    ],
  ];
  const specialUseRow: HerbRow = ['特殊用法', ...specialInstructionsOf(medicine, ['yanghua', 'chongfu'])];
  const oralUse: readonly HerbRow[] = [
    ['单次剂量', '每次200ml'],
    ['每日次数', '每天两次'],
    ['用药温度', '温服'],
    ['用药时间', '餐后约1小时或遵医嘱'],
    specialUseRow,
    storageRow,
  ];
  const createPrescribedUse = (text: string): readonly HerbRow[] => [['', text], specialUseRow, storageRow];
  const pharmacyDecoction: readonly HerbRow[] = [['', '代煎']];

  const instructionsByCode: Record<
    string,
    readonly [decoction: readonly HerbRow[], usage: readonly HerbRow[]]
  > = {
    1: [homeDecoction, oralUse],
    2: [pharmacyDecoction, oralUse],
    3: [pharmacyDecoction, createPrescribedUse('遵医嘱外用')],
    4: [homeDecoction, createPrescribedUse('遵医嘱外用')],
    5: [[['', '遵医嘱']], createPrescribedUse('遵医嘱')],
  };
  const codeText = textOf(decoctionCode);
  const instructions = Object.hasOwn(instructionsByCode, codeText) && instructionsByCode[codeText];
  if (!instructions) return [];
  const [decoction, usage] = instructions;
  return [
    { heading: '煎药指导', rows: decoction },
    { heading: '服药指导', rows: usage },
    { heading: '健康指导', rows: [['健康提示', '合理膳食', '保持良好心态', '规律作息，养成良好生活习惯']] },
  ];
}
