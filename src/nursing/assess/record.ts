import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

const readPictures = (sent: unknown) => (Array.isArray(sent) ? sent.map(textOf).filter(Boolean) : []);

export const readAssessRecord = recordOf({
  assessId: textOf,
  /** Of the stay in hospital that it is from. */
  inpNo: textOf,
  createTime: textOf,
  estimateSheet: readPictures,
});
/** What nurses have noted about a patient in hospital. */
export type AssessRecord = ReturnType<typeof readAssessRecord>;

/** Pictures as a list of addresses, or of records with them. */
export const picturesOf = (sent: unknown): string[] => [
  ...readPictures(sent),
  ...eachOf(recordOf({ attachUrl: textOf }))(sent)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean),
];
