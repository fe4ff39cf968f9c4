import type { Service } from '../trelliskit/service';
import { byEdition, inEditions } from '../trelliskit/service/editions';
import { colors } from '../trelliskit/views/theme';
import { medicineSettings } from './settings';
import { DEFAULT_HEADING_BAR_COLOR, defaultGuideSections, type GuideSectionDefinition } from './usage/guide';

/** Whether the edition has its own list of nearby pharmacies. Other editions show a web map, if one is configured. */
export const hasPharmacyList = inEditions('RILOM');
export const canFindPharmacies = (service: Service) =>
  hasPharmacyList(service) || !!medicineSettings.map.baseUrl;

const hasGuidanceSheets = inEditions('PAVEK', 'VOMAR');
/**
 * Returns the name of the screen that shows how to take a medicine. `DrugDetail` shows a guidance sheet, which contains
 * only text. `UsageDetail` also shows pictures and a video.
 */
export const medicineScreenName = (service: Service) =>
  hasGuidanceSheets(service) ? 'DrugDetail' : 'UsageDetail';
/**
 * Whether the platform sends the sections of a medicine's usage instructions in one list (`titles`), instead of one
 * field per section.
 */
export const hasSectionList = (service: Service) => !hasGuidanceSheets(service);

// The guidance sheet's settings for TIGAM and QUNOR are unused at present: these editions open `UsageDetail` instead.

/** The colour of the bar beside each heading of a medicine's guidance sheet. */
export const headingBarColor = byEdition({ QUNOR: colors.success }, DEFAULT_HEADING_BAR_COLOR);

const shortGuideSections: readonly GuideSectionDefinition[] = [
  ['注意事项', 'medicationUseNote'],
  ['用法用量', 'usage'],
  ['常见不良反应', 'interrelated'],
];
/** The sections of a medicine's guidance sheet, by edition. */
export const guideSections = byEdition(
  {
    TIGAM: shortGuideSections,
    QUNOR: shortGuideSections,
    PAVEK: [
      ['用药注意', 'medicationUseNote'],
      ['规格', 'drugSpec', true],
      ['药品类型', 'doseType'],
      ['厂家', 'firmId', true],
    ],
  },
  defaultGuideSections,
);
