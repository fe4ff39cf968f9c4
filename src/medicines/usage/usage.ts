import { type Fields, fieldsOf, listOf, numberOf, recordOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { medicineSettings } from '../settings';

/** The texts of a medicine's guide in their order, with the headings that they have as a rule. */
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
  /** Of the usage guide HTML. */
  text: string;
}

/** What was prescribed of a medicine. */
const readPrescribed = recordOf({
  drugName: textOf,
  drugSpec: textOf,
  /** How much, and how often. */
  usage: textOf,
  /** When. */
  relMedicationTime: textOf,
  /** For how many days. */
  duration: textOf,
  tips: textOf,
  /** Digits of the rows that the hospital hides. */
  shieldfalg: textOf,
});
export type Prescribed = ReturnType<typeof readPrescribed>;

const readPicture = recordOf({ picture: textOf, firstShow: textOf });

/** Those to show first lead, the latest of them before the others. */
function picturesOf(sent: unknown): string[] {
  const pictures = listOf(sent).map(readPicture);
  const leads = pictures.filter(({ firstShow }) => firstShow === '1').reverse();
  const others = pictures.filter(({ firstShow }) => firstShow !== '1');
  return [...leads, ...others].map(({ picture }) => picture).filter(Boolean);
}

/** Some hospitals list the texts with titles of their own; what else the record says of them doesn't count then. */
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

export function readUsage(sent: unknown, titled: boolean) {
  const record = fieldsOf(sent);
  return {
    ...readPrescribed(record),
    pictures: picturesOf(record.pictures),
    updateDate: textOf(record.updateDate),
    fileNames: textOf(record.fileNames),
    guide: guideOf(record, titled),
  };
}
export type Usage = ReturnType<typeof readUsage>;

/** Alone, the other texts and a video don't make a guide: the leaflet in the package says more. */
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

/** The rows that the hospital shows: which medicine it is, and how to take it. */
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

/** A file's name with what would end it in an address; its folders stay. */
const inAddress = (fileName: string) => encodeURI(fileName).replace(/[&#+]/g, encodeURIComponent);

/** The page that plays a medicine's video; nothing where the platform has none. */
export function videoAddress({ launchText }: Service, fileName: string): string | undefined {
  const platform = launchText('msaHost');
  const [, host] = medicineSettings.videoHosts.filter(([name]) => platform.includes(name)).at(-1) ?? [];
  return fileName && host
    ? `${host}/patienthtml/public/video/tigamVideo.html?videoname=${inAddress(fileName)}`
    : undefined;
}
