import { fieldsOf, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { cardOperations } from '../operations';

export const VISIT_CARD_TYPE = '1';
export const INSURANCE_CARD_TYPE = '2';
export const CITY_CARD_TYPE = '4';
export const ID_CARD_TYPE = '5';
export const EXAMINATION_CARD_TYPE = '6';
export const HEALTH_CODE_TYPE = '7';
export const FIRST_VISIT_TYPE = '8';

/** A way in which a hospital identifies its patients, such as a card, an ID document or a health code. */
export interface CardOption {
  cardType: string;
  cardName: string;
  cardIcon?: string;
  /** URL of a picture of a sample card. */
  cardSample?: string;
  hospitalNo: string;
  /**
   * The patient's phone number in the hospital's records. `VerifyMobileDUNAKPage` sets this field after the user has
   * typed the number correctly.
   */
  mobile?: string;
}

const parseHospitalFields = recordParser({
  hospitalNo: textOf,
  hospitalName: textOf,
  hospitalIcon: textOf,
  /** "1" if cards can be bound at this hospital. */
  isOpenService: textOf,
  suportCardTypes: listParser(
    recordParser({ cardType: textOf, cardName: textOf, cardIcon: textOf, cardSample: textOf }),
  ),
});

function parseHospital(raw: unknown) {
  const hospital = parseHospitalFields(raw);
  const { hospitalNo } = hospital;
  const suportCardTypes: CardOption[] = hospital.suportCardTypes.map(cardOption => ({
    ...cardOption,
    hospitalNo,
  }));
  return { ...hospital, suportCardTypes };
}
export type HospitalInfo = ReturnType<typeof parseHospital>;

const parseHospitals = (raw: unknown) => listParser(parseHospital)(fieldsOf(raw).list);

/** Loads the edition's hospitals (at most 20) and their card types. */
export const loadHospitals = ({ launch, call }: Service) =>
  call(
    cardOperations.GetHospitalcards,
    { app: launch.app, pageNo: '0', pageSize: '20' },
    { parse: parseHospitals },
  );
