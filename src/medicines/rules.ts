import type { Service } from '../trelliskit/service';
import { byEdition, inEditions } from '../trelliskit/service/editions';
import { colors } from '../trelliskit/views/theme';
import { medicineSettings } from './settings';
import { type GuidePart, RED, usualParts } from './usage/guide';

/** Whether the edition has its own list of nearby pharmacies. Other editions show a web map, if one is configured. */
export const listsPharmacies = inEditions('RILOM');
export const findsPharmacies = (service: Service) => listsPharmacies(service) || !!medicineSettings.map.host;

const hasSheets = inEditions('PAVEK', 'VOMAR');
/**
 * Returns the name of the screen that shows one medicine. Editions with medicine guidance sheets use `DrugDetail`. The
 * remaining editions use `UsageDetail`.
 */
export const medicinePage = (service: Service) => (hasSheets(service) ? 'DrugDetail' : 'UsageDetail');
/**
 * Whether the platform sends the sections of a medicine's usage instructions in one list (`titles`), instead of one
 * field per section.
 */
export const titlesTexts = (service: Service) => !hasSheets(service);

/** The colour of the bar beside each heading of a medicine's guidance sheet. */
export const markColor = byEdition({ QUNOR: colors.success }, RED);

const shortParts: readonly GuidePart[] = [
  ['注意事项', 'medicationUseNote'],
  ['用法用量', 'usage'],
  ['常见不良反应', 'interrelated'],
];
/** The sections of a medicine's guidance sheet, by edition. */
export const guideParts = byEdition(
  {
    TIGAM: shortParts,
    QUNOR: shortParts,
    PAVEK: [
      ['用药时间', 'medicationTime'],
      ['用法用量', 'usage'],
      ['用药注意', 'medicationUseNote'],
      ['规格', 'drugSpec', true],
      ['药品类型', 'doseType'],
      ['厂家', 'firmId', true],
    ],
  },
  usualParts,
);
