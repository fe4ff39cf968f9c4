import { listOf } from '../../trelliskit/rules/json';

export const VISIT_CARD = '1';
export const INSURANCE_CARD = '2';
export const CITY_CARD = '4';
export const ID_CARD = '5';
export const EXAMINATION_CARD = '6';
export const HEALTH_CODE = '7';
export const FIRST_VISIT = '8';

/** One way in which a hospital knows its patients: a card, a document, a health code. */
export interface HospitalCardType {
  cardType: string;
  cardName: string;
  cardIcon?: string;
  /** Picture of a sample card. */
  cardSample?: string;
  hospitalNo: string;
  /** The phone number kept at the hospital, once the user has shown to know it. */
  mobile?: string;
}

export interface HospitalInfo {
  hospitalNo: string;
  hospitalName: string;
  hospitalIcon?: string;
  /** "1": cards can be bound here. */
  isOpenService?: string;
  suportCardTypes: HospitalCardType[];
}

export function readHospital(hospital: HospitalInfo): HospitalInfo {
  const { hospitalNo, isOpenService, suportCardTypes } = hospital;
  return {
    ...hospital,
    isOpenService: String(isOpenService),
    suportCardTypes: listOf<HospitalCardType>(suportCardTypes).map(
      ({ cardType, cardName, cardIcon, cardSample }) => ({
        cardType: String(cardType),
        cardName,
        cardIcon,
        cardSample,
        hospitalNo,
      }),
    ),
  };
}
