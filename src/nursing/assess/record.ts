import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';

const readPictures = (raw: unknown) => (Array.isArray(raw) ? raw.map(textOf).filter(Boolean) : []);

export const readAssessRecord = recordParser({
  assessId: textOf,
  /** The inpatient number, which identifies the hospital stay that this assessment belongs to. */
  inpNo: textOf,
  createTime: textOf,
  estimateSheet: readPictures,
});
/** A nursing assessment of an inpatient. */
export type AssessRecord = ReturnType<typeof readAssessRecord>;

/** Returns the picture URLs in a list. Each item is either a URL or an object with the URL in `attachUrl`. */
export const picturesOf = (raw: unknown): string[] => [
  ...readPictures(raw),
  ...listParser(recordParser({ attachUrl: textOf }))(raw)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean),
];
