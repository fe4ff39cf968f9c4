import type { ImageSourcePropType } from 'react-native';
import { byEdition, exceptEditions, inEditions } from '../trelliskit/service/editions';

/** Whether the edition uses QUNOR's variant of the outpatient schedule API, which has its own URLs and fields. */
export const usesQunorScheduleApi = inEditions('QUNOR', 'SAVIK', 'LOPAN');

/**
 * The hospital's logo. A letter serves as a placeholder until the hospital supplies an image. To add an image, replace
 * the letter: `QUNOR: require('./schedule/qunor.png')`.
 */
export const logoOf = byEdition<ImageSourcePropType | string | undefined>(
  { QUNOR: 'Q', SAVIK: 'S', LOPAN: 'L', PELOV: 'P', RUVEM: 'R', VEKOR: 'V' },
  undefined,
);

/**
 * Whether the platform sends the usage guide of a discharge medicine as a list of sections (`titles`). Otherwise, each
 * section has its own field.
 */
export const hasSectionList = inEditions('TIGAM');

/** Replaces the edition's colours in the medication guide service if `hasMedicationGuideColor` is true. */
export const MEDICATION_GUIDE_COLOR = '#6D99ED';
export const hasMedicationGuideColor = exceptEditions('VOMAR');

/** Whether departments have an introduction page. FOSKU has introductions for doctors only. */
export const hasDepartmentIntroductions = exceptEditions('FOSKU');
