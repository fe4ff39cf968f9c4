import type { Service } from '../trelliskit/service';
import { byEdition, inEditions } from '../trelliskit/service/editions';
import { colors } from '../trelliskit/views/theme';
import { medicineSettings } from './settings';
import { type GuidePart, RED, usualParts } from './usage/guide';

/** The edition lists the pharmacies nearby itself; elsewhere a map shows them. */
export const listsPharmacies = inEditions('RILOM');
export const findsPharmacies = (service: Service) => listsPharmacies(service) || !!medicineSettings.map.host;

const hasSheets = inEditions('PAVEK', 'VOMAR');
/** How a single medicine is taken: on a sheet of guidance, or with all that is known of its use. */
export const medicinePage = (service: Service) => (hasSheets(service) ? 'DrugDetail' : 'UsageDetail');
/** The texts on a medicine's use come as a list with titles. */
export const titlesTexts = (service: Service) => !hasSheets(service);

/** Marks the headings of a medicine's sheet. */
export const markColor = byEdition({ QUNOR: colors.success }, RED);

const shortParts: readonly GuidePart[] = [
  ['注意事项', 'medicationUseNote'],
  ['用法用量', 'usage'],
  ['常见不良反应', 'interrelated'],
];
/** What the sheet says. */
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
