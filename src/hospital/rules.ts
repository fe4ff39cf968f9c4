import type { ImageSourcePropType } from 'react-native';
import { byEdition, exceptIn, inEditions } from '../trelliskit/service/editions';

/** Two families of platforms keep the outpatient schedule, each with paths and fields of its own. */
export const hasQunorSchedule = inEditions('QUNOR', 'SAVIK', 'LOPAN');

/** A hospital's own logo; its letter until it has supplied the picture: `QUNOR: require('./schedule/qunor.png')`. */
export const logoOf = byEdition<ImageSourcePropType | string | undefined>(
  { QUNOR: 'Q', SAVIK: 'S', LOPAN: 'L', PELOV: 'P', RUVEM: 'R', VEKOR: 'V' },
  undefined,
);

/** The hospital heads the texts on a medicine itself. */
export const titlesGuides = inEditions('TIGAM');

/** The medication guide has a colour of its own in nearly all editions. */
export const GUIDE = '#6D99ED';
export const hasGuideColor = exceptIn('VOMAR');

/** FOSKU introduces its doctors, but not their departments. */
export const introducesDepartments = exceptIn('FOSKU');
