import { matchesCode } from '../../trelliskit/rules/json';
import { isHerbal } from '../../trelliskit/rules/medicine';
import { HospitalNo } from '../../trelliskit/service/editions';
import {
  dataConverter,
  labSheetsConverter,
  type PayloadConverter,
  prescriptionConverter,
  prescriptionSheetsConverter,
  wholeResponseConverter,
  withWatermarkId,
} from './payload-converters';
import type { BaseReportRecord, ReportType } from './records';
import { reportSettings } from './settings';

/**
 * Hospital numbers used to choose report pages. Includes hospitals that have no edition of their own. VALEP is another
 * name for TUMEK.
 */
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
export type PageChoice = string | ((record: BaseReportRecord) => string | undefined);

type ByReportType<T> = { [Type in ReportType]?: T };

interface HospitalPageConfig {
  pages: ByReportType<PageChoice>;
  /**
   * If `pages` has no layout for one of these report types, `choosePage` returns the type's name as a title. The
   * default list is 0 (other), 7 (physical examination) and -1 (unclassified).
   */
  titleOnlyTypes?: readonly ReportType[];
  /** If set, a report type is converted to a number before the lookup in `pages`: "01" becomes 1, and "" becomes 0. */
  usesNumericTypes?: true;
  /**
   * The converter for each report type. A converter turns a response into the data that the page layout expects. Some
   * records of online consultations use a fixed converter instead (see `converterFor` in report-page.ts).
   */
  converters?: ByReportType<PayloadConverter>;
  /**
   * The fallback converter for report types that are not in `converters`. If omitted, the layout receives the
   * response's `data` field.
   */
  defaultConverter?: PayloadConverter;
  /**
   * The page layouts for records of online consultations. Omit this property to use the default online layouts. Set it
   * to `false` to take the layouts from `orderPages` and `pages` instead.
   */
  internetPages?: ByReportType<string> | false;
  /**
   * The page layouts for online orders: prescriptions, laboratory requests and examination requests. The layouts in
   * `pages` can't show these orders, so a hospital with `internetPages: false` must set this property.
   */
  orderPages?: ByReportType<PageChoice>;
}

const chooseNoPage = () => undefined;

/** Returns the report's subtype, such as "超声" (ultrasound), from the report's entry in the report list. */
const listedReportClassOf = (record: BaseReportRecord) => record.reportClass;
/** Returns the report's subtype from the loaded report. */
const loadedReportClassOf = (record: BaseReportRecord): unknown => Object(record._reportData).reportClass;
const isHerbalReport = ({ _reportData }: BaseReportRecord) => isHerbal(Object(_reportData));

/**
 * Creates a function that picks a page layout by the report's format (`existFlag`). Format "0" (structured data) uses
 * `structuredPage`. Format "2" (the hospital's own HTML) uses `htmlPage`. All remaining formats use `otherPage`.
 */
const pageByFormat =
  (structuredPage: string, htmlPage?: string, otherPage?: string) =>
  ({ existFlag }: BaseReportRecord) => {
    if (matchesCode(existFlag, '0')) return structuredPage;
    return matchesCode(existFlag, '2') ? htmlPage : otherPage;
  };

const isMarkedHerbal = (record: BaseReportRecord) => matchesCode(Number(record.medicinalHerb), '1');

const fiveDrugsPerSheet = () => 5;
const fiveOrFortyDrugsPerSheet = (_: BaseReportRecord, prescription: Record<string, unknown>) =>
  matchesCode(prescription.recipeType, '2') ? 40 : 5;

const TIGAM: HospitalPageConfig = {
  pages: {
    '1': 'getTIGAMExamTemplate',
    '2': 'getTIGAMInspectTmplate',
    '4': 'getTIGAMPathologyTmplate',
    '5': record => (isMarkedHerbal(record) ? 'getCaoyaoTIGAMPreTemplate' : 'getTIGAMPreTemplate'),
    '6': 'getTIGAMMedicalTmplate',
  },
  converters: { '5': prescriptionSheetsConverter(fiveOrFortyDrugsPerSheet) },
  defaultConverter: wholeResponseConverter,
};

const recordPageOfTIGAM = (structuredPage: string) =>
  pageByFormat(structuredPage, 'getNAPELMedicalHosTmplate', 'getTIGAMMedicalTmplate');

const TIGAM_XY: HospitalPageConfig = {
  ...TIGAM,
  pages: {
    ...TIGAM.pages,
    '6': recordPageOfTIGAM('getTIGAMXYMedicalTmplate'),
  },
  converters: { '5': prescriptionSheetsConverter(fiveOrFortyDrugsPerSheet, { keepsTime: true }) },
};

const RILOM: HospitalPageConfig = {
  pages: {
    '1': 'getRILOMExamTemplate',
    '2': 'getRILOMInspectTmplate',
    '4': 'getRILOMPathologyTmplate',
    '5': 'getRILOMRecipeTemplate',
    '6': pageByFormat('getRILOMMedicalOutpatientTmplate', 'getRILOMMedicalTmplate'),
  },
  converters: {
    '5': withWatermarkId(prescriptionSheetsConverter(fiveDrugsPerSheet, { keepsTime: true })),
    '6': withWatermarkId(dataConverter),
  },
  defaultConverter: withWatermarkId(wholeResponseConverter),
};

/** Returns whether a MEKAL or NOPIM prescription is herbal. These hospitals' `reportClass` is not enough to tell. */
const isHerbalAtMEKAL = ({ _reportData }: BaseReportRecord) =>
  // For herbs, these hospitals put the number of doses in the unit field.
  /^\d+$/.test(Object(_reportData).drugs?.[0]?.drugQuantityBaseunit) &&
  // Exclude Western medicine (西药) and ready-made medicine (成药).
  !/西药|成药/.test(Object(_reportData).reportClass);

/** Returns the configuration of the MEKAL or NOPIM hospital. The two configurations differ only in their page names. */
const createMEKALConfig = (hospital: 'MEKAL' | 'NOPIM'): HospitalPageConfig => ({
  pages: {
    '1': `get${hospital}ExamTemplate`,
    '2': record => {
      const reportClass = loadedReportClassOf(record);
      if (reportClass === '影像') return `get${hospital}InspectImageTmplate`;
      if (reportClass === '超声') return `get${hospital}InspectSuperSoundTmplate`;
      return `get${hospital}InspectElectronicTmplate`;
    },
    '4': `get${hospital}PathologyTmplate`,
    '5': record =>
      isHerbalReport(record) || isHerbalAtMEKAL(record)
        ? `get${hospital}PreChineseTemplate`
        : `get${hospital}PreWesternTemplate`,
    '6': chooseNoPage,
  },
  defaultConverter: wholeResponseConverter,
});

const VALEP: HospitalPageConfig = {
  pages: {
    '1': 'examVALEP',
    '2': record => (loadedReportClassOf(record) === '超声' ? 'checkCsVALEP' : 'checkVALEP'),
    '5': record =>
      loadedReportClassOf(record) === '中草药' ? 'prescriptionZhongVALEP' : 'prescriptionXiVALEP',
  },
  titleOnlyTypes: [],
  defaultConverter: wholeResponseConverter,
};

const labConverter = labSheetsConverter(20);
const labConverterOfSAVIK: PayloadConverter = {
  ...labConverter,
  convert: (response, record, service) =>
    matchesCode(record.labTypeCode, '4') ? response.data : labConverter.convert(response, record, service),
};

const defaultOrderPages: ByReportType<string> = {
  '1': 'getRILOMInternetCheckTemplate',
  '2': 'getRILOMInternetExamTemplate',
  '5': 'getRILOMPreTemplate',
};

const defaultInternetPages: ByReportType<string> = {
  ...defaultOrderPages,
  '6': 'getRILOMInternetMedicalTemplate',
};

export const defaultPages: Readonly<Record<string, string>> = {
  '1': 'examineDEF',
  '2': 'inspectDEF',
  '4': 'inspectDEF',
  '5': 'recipeDEF_X',
  '6': 'medicalDEF',
};

/** The default configuration, for hospitals that have no configuration of their own. */
const defaultConfig: HospitalPageConfig = { pages: defaultPages, usesNumericTypes: true };
/** Returns the default configuration with different page layouts for the report types listed in `pages`. */
const defaultConfigWith = (pages: ByReportType<PageChoice>): HospitalPageConfig => ({
  ...defaultConfig,
  pages: { ...defaultPages, ...pages },
});

const hospitalConfigs: { [Key in keyof typeof hospitalNumbers]?: HospitalPageConfig } = {
  VOMAR: {
    pages: {
      '1': 'getVOMARExamTemplate',
      '2': 'getVOMARInspectTmplate',
      '4': 'getVOMARPathologyTmplate',
      '5': 'getVOMARPreTemplate',
      '6': 'getMedicalTmplate',
    },
    converters: { '5': prescriptionConverter },
  },
  KILEP: {
    pages: {
      '1': 'getKILEPExamTemplate',
      '2': 'getKILEPInspectTmplate',
      '4': 'getKILEPPathologyTmplate',
      '5': 'getKILEPPreTemplate',
      '6': 'getKILEPMedicalTmplate',
    },
    converters: { '5': prescriptionConverter },
  },
  LOPAN: {
    pages: {
      '1': 'getLOPANExamTemplate',
      '2': 'getLOPANInspectTmplate',
      '4': 'getLOPANPathologyTmplate',
      '5': 'getLOPANPreTemplate',
      '6': 'getLOPANMedicalTmplate',
    },
    converters: { '5': prescriptionConverter },
  },
  TIGAM,
  TIGAM_XY,
  TIGAM_DY: {
    ...TIGAM_XY,
    pages: { ...TIGAM_XY.pages, '6': recordPageOfTIGAM('getTIGAMDYMedicalTmplate') },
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
    converters: { '5': prescriptionSheetsConverter(fiveOrFortyDrugsPerSheet, { keepsTime: true }) },
    defaultConverter: wholeResponseConverter,
  },
  OMVAR: {
    pages: {
      '1': 'getOMVARExamTemplate',
      '2': 'getOMVARInspectTmplate',
      '4': 'getOMVARPathologyTmplate',
      '5': 'getOMVARPreTemplate',
      '6': 'getOMVARMedicalTmplate',
    },
    converters: { '5': prescriptionSheetsConverter(fiveOrFortyDrugsPerSheet, { keepsTime: true }) },
    defaultConverter: wholeResponseConverter,
  },
  NAPEL: {
    pages: {
      '1': 'getNAPELExamTemplate',
      '2': 'getNAPELInspectTmplate',
      '4': 'getNAPELPathologyTmplate',
      '5': 'getNAPELPreTemplate',
      '6': pageByFormat('getNAPELMedicalTmplate', 'getNAPELMedicalHosTmplate'),
    },
    converters: { '5': prescriptionSheetsConverter(fiveDrugsPerSheet), '6': dataConverter },
    defaultConverter: wholeResponseConverter,
  },
  OLVEN: {
    pages: {
      '1': 'getOLVENExamTemplate',
      '2': 'getOLVENInspectTmplate',
      '4': 'getOLVENPathologyTmplate',
      '5': 'getOLVENPreTemplate',
      '6': 'getOLVENMedicalTmplate',
    },
    converters: { '4': wholeResponseConverter, '5': prescriptionSheetsConverter(fiveDrugsPerSheet) },
  },
  MUROS: {
    pages: {
      '1': 'getMUROSExamTemplate',
      '2': 'getMUROSInspectTmplate',
      '4': 'getMUROSPathologyTmplate',
      '5': 'getMUROSPreTemplate',
      '6': 'getMUROSMedicalTmplate',
    },
    converters: { '5': prescriptionSheetsConverter(fiveDrugsPerSheet) },
  },
  PAVEK: {
    pages: {
      '1': 'getPAVEKExamTemplate',
      '2': 'getPAVEKInspectTmplate',
      '4': 'getPAVEKPathologyTmplate',
      '5': record => (listedReportClassOf(record) === '中草药' ? 'getPreTemplateCM' : 'getPAVEKPreTemplate'),
      '6': 'getPAVEKMedicalTmplate',
      '7': 'PhysicalTmplate',
    },
    converters: {
      '1': labSheetsConverter(20),
      '5': prescriptionSheetsConverter(record => (listedReportClassOf(record) === '中草药' ? 10 : 5), {
        hasNumericPrices: true,
      }),
    },
  },
  SAVIK: {
    pages: {
      '1': ({ labTypeCode }) => (matchesCode(labTypeCode, '4') ? undefined : 'getSAVIKExamLinJianTemplate'),
      '2': 'getSAVIKInspectTmplate',
      '4': 'getSAVIKPathologyTmplate',
      '5': 'getSAVIKPreTemplate',
      '6': 'getSAVIKMedicalOutpatientTmplate',
    },
    converters: { '1': labConverterOfSAVIK },
    internetPages: false,
    orderPages: { ...defaultOrderPages, '5': 'getSAVIKOrderTemplate' },
  },
  MOLEV: {
    ...defaultConfigWith({ '6': 'getMOLEVMedicalOutpatientTmplate' }),
    internetPages: false,
    orderPages: {
      ...defaultOrderPages,
      '5': record => (isHerbalReport(record) ? 'getMOLEVChineseOrderTemplate' : 'getMOLEVOrderTemplate'),
    },
  },
  RILOM,
  WENAK: {
    ...RILOM,
    pages: {
      ...RILOM.pages,
      '6': pageByFormat('getWENAKMedicalOutpatientTmplate', 'getRILOMMedicalTmplate'),
    },
  },
  DAMUL: {
    ...RILOM,
    pages: { ...RILOM.pages, '6': 'getDAMULMedicalOutpatientTmplate' },
    converters: { ...RILOM.converters, '6': dataConverter },
  },
  DORAV: {
    pages: {
      '1': 'getDORAVExamTemplate',
      '2': 'getDORAVInspectTmplate',
      '4': chooseNoPage,
      '5': 'getDORAVPreTemplate',
      '6': pageByFormat('getDORAVMedicalTmplate'),
    },
  },
  MEKAL: createMEKALConfig('MEKAL'),
  NOPIM: createMEKALConfig('NOPIM'),
  RUVEM: {
    pages: {
      '1': 'getRUVEMExamTemplate',
      '2': 'getRUVEMInspectTmplate',
      '4': 'getRUVEMPathologyTmplate',
      '5': 'getRUVEMPreTemplate',
      '6': 'getRUVEMMedicalTmplate',
    },
    defaultConverter: wholeResponseConverter,
  },
  ROVAM: {
    pages: {
      '1': 'getROVAMExamTemplate',
      '2': 'inspectSupersoundROVAM',
      '4': 'getROVAMPathologyTmplate',
      '5': 'getROVAMPreTemplate',
    },
    titleOnlyTypes: ['0'],
    defaultConverter: wholeResponseConverter,
  },
  VEKOR: {
    pages: {
      '1': 'getVEKORExamTemplate',
      '2': 'getVEKORInspectTmplate',
      '5': 'getVEKORPreTemplate',
      '6': 'getVEKORMedicalTmplate',
    },
    defaultConverter: wholeResponseConverter,
  },
  KOVIL: {
    pages: {
      '1': 'getKOVILExamTemplate',
      '2': 'getKOVILInspectTmplate',
      '4': 'getKOVILInspectTmplate',
      '5': 'getKOVIL_XPreTemplate',
      '6': 'getKOVILMedicalTmplate',
    },
    defaultConverter: wholeResponseConverter,
  },
  VALEP,
  PELOV: {
    pages: {
      '1': 'examPELOV',
      '2': record => (listedReportClassOf(record) === '超声' ? 'checkCsPELOV' : 'checkPELOV'),
      '5': 'prescriptionXiPELOV',
    },
    titleOnlyTypes: [],
    defaultConverter: wholeResponseConverter,
  },
  KAPEL: {
    pages: {
      '1': 'examineKAPEL',
      '2': 'inspectKAPEL',
      '4': 'getTIGAMPathologyTmplate',
      '5': 'prescriptionKAPEL',
      '6': 'medicalKAPEL',
    },
    titleOnlyTypes: ['0'],
    converters: { '4': wholeResponseConverter },
  },
  POLEV: {
    pages: {
      '1': 'examinePOLEV',
      '2': 'inspectPOLEV',
      '4': 'getTIGAMPathologyTmplate',
      '5': 'prescriptionPOLEV',
      '6': 'medicalPOLEV',
    },
    titleOnlyTypes: ['0'],
    converters: { '4': wholeResponseConverter },
  },
  RUPAL: defaultConfigWith({ '5': 'prescriptionRUPAL' }),
  LEMOV: defaultConfigWith({ '1': 'examineLEMOV', '2': 'inspectLEMOV' }),
  PERAV: {
    ...defaultConfig,
    internetPages: {
      ...defaultInternetPages,
      '5': 'getPERAVPreTemplate',
      '6': 'getPERAVInternetMedicalTemplate',
    },
  },
  NOVAL: defaultConfigWith({ '1': 'examineNOVAL', '5': 'recipe_NEW_DEF' }),
};

/**
 * The configuration shared by the VIROM group of hospitals. `reportSettings.viromHospitalNos` lists their hospital
 * numbers.
 */
const VIROM: HospitalPageConfig = {
  pages: { '1': 'examineVIROM', '2': 'inspectVIROM', '4': 'pathologyVIROM', '5': 'prescriptionVIROM' },
  titleOnlyTypes: ['0'],
};

// The keys are in lower case, because a hospital number's letter case can differ between records and launch parameters.
const configByNumber = new Map(
  Object.entries(hospitalConfigs).map(([key, config]) => [
    hospitalNumbers[key as keyof typeof hospitalNumbers].toLowerCase(),
    config,
  ]),
);

export function hospitalConfigOf(
  record: BaseReportRecord,
): HospitalPageConfig & { internetPages: ByReportType<string> | false } {
  const hospitalNumber = String(record.hospitalNo);
  const config =
    configByNumber.get(hospitalNumber.toLowerCase()) ??
    (reportSettings.viromHospitalNos.includes(hospitalNumber) ? VIROM : defaultConfig);
  return { internetPages: defaultInternetPages, ...config };
}
