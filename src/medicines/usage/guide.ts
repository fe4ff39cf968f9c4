/**
 * One section of a medicine's guidance sheet. `field` names the response field that holds the section's text. If
 * `isAlwaysShown` is true, the section is shown even when the text is empty.
 */
export type GuideSectionDefinition = readonly [heading: string, field: string, isAlwaysShown?: boolean];

export const defaultGuideSections: readonly GuideSectionDefinition[] = [
  ['主要用途', 'mainPurpose'],
  ['用药时间', 'medicationTime'],
  ['用药注意', 'medicationUseNote', true],
  ['典型ADR及防治', 'typicalAdrPrevention'],
  ['相互作用', 'interrelated', true],
  ['存储条件', 'conditionOfStorage'],
  ['服药及生活提示', 'lifeInterrupt'],
];

export const DEFAULT_HEADING_BAR_COLOR = '#D93A3A';
