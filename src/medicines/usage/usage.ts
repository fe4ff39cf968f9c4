import { type Fields, fieldsOf, listOf, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { medicineSettings } from '../settings';

/** The sections of a medicine's guide in display order, with their default headings. */
const headings = {
  drugGuid: '用药说明',
  drugEffect: '药品作用',
  medicationTime: '用法用量',
  drugNotes: '服药注意事项',
  drugStoreRequire: '药品储存要求',
  lifeInterrupt: '生活提示',
  reviewRequirement: '复诊相关要求',
  typicalAdrPrevention: '不良反应',
} as const;

export type GuideField = keyof typeof headings;

export interface GuideText {
  field: GuideField;
  heading: string;
  /** The section's content. The `drugGuid` section contains HTML, and all other sections contain plain text. */
  text: string;
}

/** Reads the prescription details of a medicine. */
const readPrescribed = recordParser({
  drugName: textOf,
  drugSpec: textOf,
  /** The dose and frequency. */
  usage: textOf,
  /** The time at which the medicine is taken. */
  relMedicationTime: textOf,
  /** The length of the course, in days. */
  duration: textOf,
  tips: textOf,
  /**
   * Lists the rows of the prescription details to hide, one digit per row. For example, "56" hides the medicine's
   * specification (5) and name (6). `prescribedRows` defines all the digits.
   */
  shieldfalg: textOf,
});
export type Prescribed = ReturnType<typeof readPrescribed>;

const readPicture = recordParser({ picture: textOf, firstShow: textOf });

/**
 * Returns the picture URLs in display order: first the pictures whose `firstShow` is "1", in reverse order, then the
 * remaining pictures.
 */
function picturesOf(raw: unknown): string[] {
  const pictures = listOf(raw).map(readPicture);
  const leads = pictures.filter(({ firstShow }) => firstShow === '1').reverse();
  const others = pictures.filter(({ firstShow }) => firstShow !== '1');
  return [...leads, ...others].map(({ picture }) => picture).filter(Boolean);
}

/**
 * Reads the sections of a medicine's guide. If `titled` is true, the section texts come from the list `record.titles`.
 * If it is false, each text comes from its own field, such as `record.drugEffect`.
 */
function guideOf(record: Fields, titled: boolean): GuideText[] {
  const titles = titled ? listOf<Fields>(record.titles) : [];
  return (Object.keys(headings) as GuideField[]).map(field => {
    const own = titles.filter(({ titleField }) => titleField === field);
    const told = (part: string) =>
      own
        .map(title => textOf(title[part]))
        .filter(Boolean)
        .at(-1) ?? '';
    return {
      field,
      heading: told('titleName') || textOf(record[`${field}_title`]) || headings[field],
      text: titled ? told('value') : textOf(record[field]),
    };
  });
}

export function readUsage(raw: unknown, titled: boolean) {
  const record = fieldsOf(raw);
  return {
    ...readPrescribed(record),
    pictures: picturesOf(record.pictures),
    updateDate: textOf(record.updateDate),
    fileNames: textOf(record.fileNames),
    guide: guideOf(record, titled),
  };
}
export type Usage = ReturnType<typeof readUsage>;

/**
 * The main sections of a medicine's guide. If all of them are empty, the screen refers the user to the package leaflet.
 */
const main: readonly GuideField[] = [
  'drugGuid',
  'drugEffect',
  'drugStoreRequire',
  'drugNotes',
  'reviewRequirement',
  'lifeInterrupt',
];
export const hasGuide = (guide: readonly GuideText[]) =>
  guide.some(({ field, text }) => text && main.includes(field));

export type PrescribedRow = readonly [label: string, value: string];

/**
 * Returns the rows of the prescription details in two groups: medicine and dosage. Omits empty rows and rows that the
 * hospital hides.
 */
export function prescribedRows(prescribed: Prescribed) {
  const { drugName, drugSpec, usage, relMedicationTime, duration, shieldfalg } = prescribed;
  const shown = (digit: string, label: string, value: string): PrescribedRow[] =>
    value && !shieldfalg.includes(digit) ? [[label, value]] : [];
  return {
    medicine: [...shown('6', '【药品名称】', drugName), ...shown('5', '【规      格】', drugSpec)],
    dose: [
      ...shown('1', '【用法用量】', usage),
      ...shown('2', '【用药时间】', relMedicationTime),
      ...shown('3', '【服药疗程】', numberOf(duration) === 0 ? '' : duration && `${duration}天`),
    ],
  };
}

/** Encodes a file name for use as a query value in a URL. Slashes are kept. */
const inAddress = (fileName: string) => encodeURI(fileName).replace(/[&#+]/g, encodeURIComponent);

/**
 * Returns the URL of the page that plays a medicine's video. Returns `undefined` if `fileName` is empty, or if no video
 * server is configured for the platform's URL (`msaHost`).
 */
export function videoAddress({ launchText }: Service, fileName: string): string | undefined {
  const platform = launchText('msaHost');
  const [, host] = medicineSettings.videoHosts.filter(([name]) => platform.includes(name)).at(-1) ?? [];
  return fileName && host
    ? `${host}/patienthtml/public/video/tigamVideo.html?videoname=${inAddress(fileName)}`
    : undefined;
}
