import { type Fields, fieldsOf, listOf, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { medicineSettings } from '../settings';

/** The sections of a medicine's guide in display order, with their default headings. */
const defaultHeadings = {
  drugGuid: '用药说明',
  drugEffect: '药品作用',
  medicationTime: '用法用量',
  drugNotes: '服药注意事项',
  drugStoreRequire: '药品储存要求',
  lifeInterrupt: '生活提示',
  reviewRequirement: '复诊相关要求',
  typicalAdrPrevention: '不良反应',
} as const;

export type GuideSectionId = keyof typeof defaultHeadings;

export interface GuideSection {
  id: GuideSectionId;
  heading: string;
  /** The section's content. The `drugGuid` section contains HTML, and all other sections contain plain text. */
  text: string;
}

const parsePrescriptionDetails = recordParser({
  drugName: textOf,
  drugSpec: textOf,
  /** The dose and frequency. */
  usage: textOf,
  /**
   * The time at which the medicine is taken. Despite its name, `medicationTime` in the same response is the guide's
   * section 用法用量 (usage and dosage).
   */
  relMedicationTime: textOf,
  /** The length of the course, in days. */
  duration: textOf,
  tips: textOf,
  /**
   * Lists the rows of the prescription details to hide, one digit per row. For example, "56" hides the medicine's
   * specification (5) and name (6). `prescriptionRowsOf` defines all the digits.
   */
  shieldfalg: textOf,
});
export type PrescriptionDetails = ReturnType<typeof parsePrescriptionDetails>;

const parsePicture = recordParser({ picture: textOf, firstShow: textOf });

/**
 * Returns the picture URLs in display order: first the pictures whose `firstShow` is "1", in reverse order, then the
 * remaining pictures.
 */
function parsePictureUrls(raw: unknown): string[] {
  const pictures = listOf(raw).map(parsePicture);
  const firstPictures = pictures.filter(({ firstShow }) => firstShow === '1').reverse();
  const otherPictures = pictures.filter(({ firstShow }) => firstShow !== '1');
  return [...firstPictures, ...otherPictures].map(({ picture }) => picture).filter(Boolean);
}

/**
 * Returns the sections of a medicine's guide. If `hasSectionList` is true, the section texts come from the list
 * `record.titles`. If it is false, each text comes from its own field, such as `record.drugEffect`.
 */
function parseGuide(record: Fields, hasSectionList: boolean): GuideSection[] {
  const sectionRecords = hasSectionList ? listOf<Fields>(record.titles) : [];
  return (Object.keys(defaultHeadings) as GuideSectionId[]).map(id => {
    const matchingSections = sectionRecords.filter(({ titleField }) => titleField === id);
    const lastTextOf = (key: string) =>
      matchingSections
        .map(section => textOf(section[key]))
        .filter(Boolean)
        .at(-1) ?? '';
    return {
      id,
      heading: lastTextOf('titleName') || textOf(record[`${id}_title`]) || defaultHeadings[id],
      text: hasSectionList ? lastTextOf('value') : textOf(record[id]),
    };
  });
}

export function parseUsage(raw: unknown, hasSectionList: boolean) {
  const record = fieldsOf(raw);
  return {
    ...parsePrescriptionDetails(record),
    pictures: parsePictureUrls(record.pictures),
    updateDate: textOf(record.updateDate),
    videoFileName: textOf(record.fileNames),
    guide: parseGuide(record, hasSectionList),
  };
}
export type Usage = ReturnType<typeof parseUsage>;

/**
 * The main sections of a medicine's guide. If all of them are empty, the screen refers the user to the package leaflet.
 */
const mainSectionIds: readonly GuideSectionId[] = [
  'drugGuid',
  'drugEffect',
  'drugStoreRequire',
  'drugNotes',
  'reviewRequirement',
  'lifeInterrupt',
];
export const hasMainSection = (sections: readonly GuideSection[]) =>
  sections.some(({ id, text }) => text && mainSectionIds.includes(id));

export type PrescriptionRow = readonly [label: string, value: string];

/**
 * Returns the rows of the prescription details in two groups: medicine and dosage. Omits empty rows and rows that the
 * hospital hides.
 */
export function prescriptionRowsOf(details: PrescriptionDetails) {
  const { drugName, drugSpec, usage, relMedicationTime, duration, shieldfalg } = details;
  const rowIfVisible = (digit: string, label: string, value: string): PrescriptionRow[] =>
    value && !shieldfalg.includes(digit) ? [[label, value]] : [];
  const durationText = !duration || numberOf(duration) === 0 ? '' : `${duration}天`;
  return {
    medicineRows: [
      ...rowIfVisible('6', '【药品名称】', drugName),
      ...rowIfVisible('5', '【规      格】', drugSpec),
    ],
    dosageRows: [
      ...rowIfVisible('1', '【用法用量】', usage),
      ...rowIfVisible('2', '【用药时间】', relMedicationTime),
      ...rowIfVisible('3', '【服药疗程】', durationText),
    ],
  };
}

/** Encodes a file name for use as a query value in a URL. Slashes are kept. */
const encodeFileName = (fileName: string) => encodeURI(fileName).replace(/[&#+]/g, encodeURIComponent);

/**
 * Returns the URL of the page that plays a medicine's video. Returns `undefined` if `fileName` is empty, or if no video
 * server is configured for the platform's URL (`msaHost`).
 */
export function videoUrlOf({ launchText }: Service, fileName: string): string | undefined {
  const platformUrl = launchText('msaHost');
  const matchingServers = medicineSettings.videoServers.filter(([environment]) =>
    platformUrl.includes(environment),
  );
  const videoServerUrl = matchingServers.at(-1)?.[1];
  if (!fileName || !videoServerUrl) return undefined;
  return `${videoServerUrl}/patienthtml/public/video/tigamVideo.html?videoname=${encodeFileName(fileName)}`;
}
