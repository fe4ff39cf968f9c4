import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

const readPictures = (sent: unknown) => (Array.isArray(sent) ? sent.map(textOf).filter(Boolean) : []);

export const readAssessRecord = recordOf({
  assessId: textOf,
  /** The inpatient number of the stay during which the assessment was made. */
  inpNo: textOf,
  createTime: textOf,
  estimateSheet: readPictures,
});
/** A nursing assessment of an inpatient. */
export type AssessRecord = ReturnType<typeof readAssessRecord>;

/** Returns the picture URLs from a list of URLs or of objects with an `attachUrl`. */
export const picturesOf = (sent: unknown): string[] => [
  ...readPictures(sent),
  ...eachOf(recordOf({ attachUrl: textOf }))(sent)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean),
];
