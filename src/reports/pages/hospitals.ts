import { isCode } from '../../trelliskit/rules/json';
import { isHerbal } from '../../trelliskit/rules/medicine';
import { HospitalNo } from '../../trelliskit/service/editions';
import { data, drugPages, itemPages, marked, prescription, response, type Shape } from './payload';
import type { DrawnRecord, ReportType } from './records';
import { reportSettings } from './settings';

/** Hospital numbers used to choose report pages. Includes hospitals that have no edition of their own. */
export const hospitalNumbers = {
  ...HospitalNo,
  RAMEL: '639284170',
  TIGAM_XY: `${HospitalNo.TIGAM}XY`,
  TIGAM_DY: `${HospitalNo.TIGAM}DY`,
  WENAK: '813946027',
  OMVAR: '571830246',
  VALEP: HospitalNo.TUMEK,
  KAPEL: '274815093',
  RUPAL: 'K3R6T9071',
  LEMOV: 'M83527491836',
} as const;

/**
 * The name of a page layout, or a function that picks the name for a record. The function returns `undefined` if no
 * layout fits the record.
 */
export type PageChoice = string | ((record: DrawnRecord) => string | undefined);

type ByType<T> = { [Type in ReportType]?: T };

interface Hospital {
  pages: ByType<PageChoice>;
  /**
   * If `pages` has no layout for one of these report types, `choosePage` returns the type's name as a title. The
   * default list is 0 (other), 7 (health check) and -1 (unclassified).
   */
  titled?: readonly ReportType[];
  /** If set, a report type is converted to a number before the lookup in `pages`: "01" becomes 1, and "" becomes 0. */
  looseTypes?: true;
  /**
   * The converter for each report type. A converter turns a response into the data that the page layout expects. Some
   * records of online consultations use a fixed converter instead (see `shapeOf` in report-page.ts).
   */
  payloads?: ByType<Shape>;
  /**
   * The fallback converter for report types that are not in `payloads`. If omitted, the layout receives the response's
   * `data` field.
   */
  payload?: Shape;
  /**
   * The page layouts for records of online consultations. Omit this property to use the default online layouts. Set it
   * to `false` to take the layouts from `orders` and `pages` instead.
   */
  internet?: ByType<string> | false;
  /**
   * The page layouts for online orders: prescriptions, laboratory requests and examination requests. The layouts in
   * `pages` can't show these orders, so a hospital with `internet: false` must set this property.
   */
  orders?: ByType<PageChoice>;
}

const none = () => undefined;

/** Returns the report's subtype, such as "超声" (ultrasound), from the report's entry in the report list. */
const listed = (record: DrawnRecord) => record.reportClass;
/** Returns the report's subtype from the loaded report. */
const answered = (record: DrawnRecord): unknown => Object(record._reportData).reportClass;
const tellsHerbs = ({ _reportData }: DrawnRecord) => isHerbal(Object(_reportData));

/**
 * Creates a function that picks a page layout by the report's format (`existFlag`). Format "0" (structured data) uses
 * `structured`. Format "2" (the hospital's own HTML) uses `markup`. All remaining formats use `other`.
 */
const byForm =
  (structured: string, markup?: string, other?: string) =>
  ({ existFlag }: DrawnRecord) => {
    if (isCode(existFlag, '0')) return structured;
    return isCode(existFlag, '2') ? markup : other;
  };

const isMarkedHerbal = (record: DrawnRecord) => isCode(Number(record.medicinalHerb), '1');

const by5 = () => 5;
const by5or40 = (_: DrawnRecord, fields: Record<string, unknown>) =>
  isCode(fields.recipeType, '2') ? 40 : 5;

const TIGAM: Hospital = {
  pages: {
    '1': 'getTIGAMExamTemplate',
    '2': 'getTIGAMInspectTmplate',
    '4': 'getTIGAMPathologyTmplate',
    '5': record => (isMarkedHerbal(record) ? 'getCaoyaoTIGAMPreTemplate' : 'getTIGAMPreTemplate'),
    '6': 'getTIGAMMedicalTmplate',
  },
  payloads: { '5': drugPages(by5or40) },
  payload: response,
};

const recordOfTIGAM = (structured: string) =>
  byForm(structured, 'getNAPELMedicalHosTmplate', 'getTIGAMMedicalTmplate');

const TIGAM_XY: Hospital = {
  ...TIGAM,
  pages: {
    ...TIGAM.pages,
    '6': recordOfTIGAM('getTIGAMXYMedicalTmplate'),
  },
  payloads: { '5': drugPages(by5or40, { wholeTime: true }) },
};

const RILOM: Hospital = {
  pages: {
    '1': 'getRILOMExamTemplate',
    '2': 'getRILOMInspectTmplate',
    '4': 'getRILOMPathologyTmplate',
    '5': 'getRILOMRecipeTemplate',
    '6': byForm('getRILOMMedicalOutpatientTmplate', 'getRILOMMedicalTmplate'),
  },
  payloads: { '5': marked(drugPages(by5, { wholeTime: true })), '6': marked(data) },
  payload: marked(response),
};

/** Returns whether a MEKAL or NOPIM prescription is herbal. These hospitals' `reportClass` is not enough to tell. */
const countsDoses = ({ _reportData }: DrawnRecord) =>
  // For herbs, these hospitals put the number of doses in the unit field.
  /^\d+$/.test(Object(_reportData).drugs?.[0]?.drugQuantityBaseunit) &&
  // Exclude Western medicine (西药) and ready-made medicine (成药).
  !/西药|成药/.test(Object(_reportData).reportClass);

/** Returns the configuration of the MEKAL or NOPIM hospital. The two configurations differ only in their page names. */
const MEKAL = (hospital: 'MEKAL' | 'NOPIM'): Hospital => ({
  pages: {
    '1': `get${hospital}ExamTemplate`,
    '2': record => {
      if (answered(record) === '影像') return `get${hospital}InspectImageTmplate`;
      return `get${hospital}Inspect${answered(record) === '超声' ? 'SuperSound' : 'Electronic'}Tmplate`;
    },
    '4': `get${hospital}PathologyTmplate`,
    '5': record =>
      `get${hospital}Pre${tellsHerbs(record) || countsDoses(record) ? 'Chinese' : 'Western'}Template`,
    '6': none,
  },
  payload: response,
});

const VALEP: Hospital = {
  pages: {
    '1': 'examVALEP',
    '2': record => (answered(record) === '超声' ? 'checkCsVALEP' : 'checkVALEP'),
    '5': record => (answered(record) === '中草药' ? 'prescriptionZhongVALEP' : 'prescriptionXiVALEP'),
  },
  titled: [],
  payload: response,
};

const labPages = itemPages(20);
const SAVIK_LAB: Shape = {
  ...labPages,
  of: (answer, record, service) =>
    isCode(record.labTypeCode, '4') ? answer.data : labPages.of(answer, record, service),
};

const internetOrders: ByType<string> = {
  '1': 'getRILOMInternetCheckTemplate',
  '2': 'getRILOMInternetExamTemplate',
  '5': 'getRILOMPreTemplate',
};

const internet: ByType<string> = { ...internetOrders, '6': 'getRILOMInternetMedicalTemplate' };

export const commonPages: Readonly<Record<string, string>> = {
  '1': 'examineDEF',
  '2': 'inspectDEF',
  '4': 'inspectDEF',
  '5': 'recipeDEF_X',
  '6': 'medicalDEF',
};

/** The default configuration, for hospitals that have no configuration of their own. */
const others: Hospital = { pages: commonPages, looseTypes: true };
/** Returns the default configuration with different page layouts for the report types listed in `pages`. */
const commonBut = (pages: ByType<PageChoice>): Hospital => ({
  ...others,
  pages: { ...commonPages, ...pages },
});

const hospitals: { [Key in keyof typeof hospitalNumbers]?: Hospital } = {
  VOMAR: {
    pages: {
      '1': 'getVOMARExamTemplate',
      '2': 'getVOMARInspectTmplate',
      '4': 'getVOMARPathologyTmplate',
      '5': 'getVOMARPreTemplate',
      '6': 'getMedicalTmplate',
    },
    payloads: { '5': prescription },
  },
  KILEP: {
    pages: {
      '1': 'getKILEPExamTemplate',
      '2': 'getKILEPInspectTmplate',
      '4': 'getKILEPPathologyTmplate',
      '5': 'getKILEPPreTemplate',
      '6': 'getKILEPMedicalTmplate',
    },
    payloads: { '5': prescription },
  },
  LOPAN: {
    pages: {
      '1': 'getLOPANExamTemplate',
      '2': 'getLOPANInspectTmplate',
      '4': 'getLOPANPathologyTmplate',
      '5': 'getLOPANPreTemplate',
      '6': 'getLOPANMedicalTmplate',
    },
    payloads: { '5': prescription },
  },
  TIGAM,
  TIGAM_XY,
  TIGAM_DY: {
    ...TIGAM_XY,
    pages: { ...TIGAM_XY.pages, '6': recordOfTIGAM('getTIGAMDYMedicalTmplate') },
  },
  RAMEL: TIGAM,
  QUNOR: {
    pages: {
      '1': 'getQUNORExamTemplate',
      '2': 'getQUNORInspectTmplate',
      '4': 'getTIGAMPathologyTmplate',
      '5': 'getQUNORPreTemplate',
      '6': 'getTIGAMMedicalTmplate',
    },
    payloads: { '5': drugPages(by5or40, { wholeTime: true }) },
    payload: response,
  },
  OMVAR: {
    pages: {
      '1': 'getOMVARExamTemplate',
      '2': 'getOMVARInspectTmplate',
      '4': 'getOMVARPathologyTmplate',
      '5': 'getOMVARPreTemplate',
      '6': 'getOMVARMedicalTmplate',
    },
    payloads: { '5': drugPages(by5or40, { wholeTime: true }) },
    payload: response,
  },
  NAPEL: {
    pages: {
      '1': 'getNAPELExamTemplate',
      '2': 'getNAPELInspectTmplate',
      '4': 'getNAPELPathologyTmplate',
      '5': 'getNAPELPreTemplate',
      '6': byForm('getNAPELMedicalTmplate', 'getNAPELMedicalHosTmplate'),
    },
    payloads: { '5': drugPages(by5), '6': data },
    payload: response,
  },
  OLVEN: {
    pages: {
      '1': 'getOLVENExamTemplate',
      '2': 'getOLVENInspectTmplate',
      '4': 'getOLVENPathologyTmplate',
      '5': 'getOLVENPreTemplate',
      '6': 'getOLVENMedicalTmplate',
    },
    payloads: { '4': response, '5': drugPages(by5) },
  },
  MUROS: {
    pages: {
      '1': 'getMUROSExamTemplate',
      '2': 'getMUROSInspectTmplate',
      '4': 'getMUROSPathologyTmplate',
      '5': 'getMUROSPreTemplate',
      '6': 'getMUROSMedicalTmplate',
    },
    payloads: { '5': drugPages(by5) },
  },
  PAVEK: {
    pages: {
      '1': 'getPAVEKExamTemplate',
      '2': 'getPAVEKInspectTmplate',
      '4': 'getPAVEKPathologyTmplate',
      '5': record => (listed(record) === '中草药' ? 'getPreTemplateCM' : 'getPAVEKPreTemplate'),
      '6': 'getPAVEKMedicalTmplate',
      '7': 'PhysicalTmplate',
    },
    payloads: {
      '1': itemPages(20),
      '5': drugPages(record => (listed(record) === '中草药' ? 10 : 5), { plainPrices: true }),
    },
  },
  SAVIK: {
    pages: {
      '1': ({ labTypeCode }) => (isCode(labTypeCode, '4') ? undefined : 'getSAVIKExamLinJianTemplate'),
      '2': 'getSAVIKInspectTmplate',
      '4': 'getSAVIKPathologyTmplate',
      '5': 'getSAVIKPreTemplate',
      '6': 'getSAVIKMedicalOutpatientTmplate',
    },
    payloads: { '1': SAVIK_LAB },
    internet: false,
    orders: { ...internetOrders, '5': 'getSAVIKOrderTemplate' },
  },
  MOLEV: {
    ...commonBut({ '6': 'getMOLEVMedicalOutpatientTmplate' }),
    internet: false,
    orders: {
      ...internetOrders,
      '5': record => (tellsHerbs(record) ? 'getMOLEVChineseOrderTemplate' : 'getMOLEVOrderTemplate'),
    },
  },
  RILOM,
  WENAK: {
    ...RILOM,
    pages: {
      ...RILOM.pages,
      '6': byForm('getWENAKMedicalOutpatientTmplate', 'getRILOMMedicalTmplate'),
    },
  },
  DAMUL: {
    ...RILOM,
    pages: { ...RILOM.pages, '6': 'getDAMULMedicalOutpatientTmplate' },
    payloads: { ...RILOM.payloads, '6': data },
  },
  DORAV: {
    pages: {
      '1': 'getDORAVExamTemplate',
      '2': 'getDORAVInspectTmplate',
      '4': none,
      '5': 'getDORAVPreTemplate',
      '6': byForm('getDORAVMedicalTmplate'),
    },
  },
  MEKAL: MEKAL('MEKAL'),
  NOPIM: MEKAL('NOPIM'),
  RUVEM: {
    pages: {
      '1': 'getRUVEMExamTemplate',
      '2': 'getRUVEMInspectTmplate',
      '4': 'getRUVEMPathologyTmplate',
      '5': 'getRUVEMPreTemplate',
      '6': 'getRUVEMMedicalTmplate',
    },
    payload: response,
  },
  ROVAM: {
    pages: {
      '1': 'getROVAMExamTemplate',
      '2': 'inspectSupersoundROVAM',
      '4': 'getROVAMPathologyTmplate',
      '5': 'getROVAMPreTemplate',
    },
    titled: ['0'],
    payload: response,
  },
  VEKOR: {
    pages: {
      '1': 'getVEKORExamTemplate',
      '2': 'getVEKORInspectTmplate',
      '5': 'getVEKORPreTemplate',
      '6': 'getVEKORMedicalTmplate',
    },
    payload: response,
  },
  KOVIL: {
    pages: {
      '1': 'getKOVILExamTemplate',
      '2': 'getKOVILInspectTmplate',
      '4': 'getKOVILInspectTmplate',
      '5': 'getKOVIL_XPreTemplate',
      '6': 'getKOVILMedicalTmplate',
    },
    payload: response,
  },
  VALEP,
  PELOV: {
    pages: {
      '1': 'examPELOV',
      '2': record => (listed(record) === '超声' ? 'checkCsPELOV' : 'checkPELOV'),
      '5': 'prescriptionXiPELOV',
    },
    titled: [],
    payload: response,
  },
  KAPEL: {
    pages: {
      '1': 'examineKAPEL',
      '2': 'inspectKAPEL',
      '4': 'getTIGAMPathologyTmplate',
      '5': 'prescriptionKAPEL',
      '6': 'medicalKAPEL',
    },
    titled: ['0'],
    payloads: { '4': response },
  },
  POLEV: {
    pages: {
      '1': 'examinePOLEV',
      '2': 'inspectPOLEV',
      '4': 'getTIGAMPathologyTmplate',
      '5': 'prescriptionPOLEV',
      '6': 'medicalPOLEV',
    },
    titled: ['0'],
    payloads: { '4': response },
  },
  RUPAL: commonBut({ '5': 'prescriptionRUPAL' }),
  LEMOV: commonBut({ '1': 'examineLEMOV', '2': 'inspectLEMOV' }),
  PERAV: {
    ...others,
    internet: { ...internet, '5': 'getPERAVPreTemplate', '6': 'getPERAVInternetMedicalTemplate' },
  },
  NOVAL: commonBut({ '1': 'examineNOVAL', '5': 'recipe_NEW_DEF' }),
};

/** The configuration shared by the VIROM group of hospitals. `reportSettings.virom` lists their hospital numbers. */
const VIROM: Hospital = {
  pages: { '1': 'examineVIROM', '2': 'inspectVIROM', '4': 'pathologyVIROM', '5': 'prescriptionVIROM' },
  titled: ['0'],
};

// The keys are in lower case, because a hospital number's letter case can differ between records and launch parameters.
const byNumber = new Map(
  Object.entries(hospitals).map(([key, hospital]) => [
    hospitalNumbers[key as keyof typeof hospitalNumbers].toLowerCase(),
    hospital,
  ]),
);

export function hospitalOf(record: DrawnRecord): Hospital & { internet: ByType<string> | false } {
  const number = String(record.hospitalNo);
  const hospital =
    byNumber.get(number.toLowerCase()) ?? (reportSettings.virom.includes(number) ? VIROM : others);
  return { internet, ...hospital };
}
