import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';

const parseUrls = (raw: unknown) => (Array.isArray(raw) ? raw.map(textOf).filter(Boolean) : []);

export const parseAssessmentRecord = recordParser({
  assessId: textOf,
  /** The inpatient number, which identifies the hospital stay that this assessment belongs to. */
  inpNo: textOf,
  createTime: textOf,
  estimateSheet: parseUrls,
});
/** A nursing assessment of an inpatient. */
export type AssessmentRecord = ReturnType<typeof parseAssessmentRecord>;

/** Parses a list of pictures to their URLs. Each item is either a URL or an object with the URL in `attachUrl`. */
export const parsePictureUrls = (raw: unknown): string[] => [
  ...parseUrls(raw),
  ...listParser(recordParser({ attachUrl: textOf }))(raw)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean),
];
