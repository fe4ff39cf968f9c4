import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/** For what the patient comes, with the questionnaire that the hospital has for it. */
export const readPurposes = eachOf(
  recordOf({
    visitPurpose: textOf,
    purposeConfigId: textOf,
    /** "2": there is no questionnaire. */
    preQuestionFlag: textOf,
    /** "1": the order can't do without it. */
    forceQuestionFlag: textOf,
    questionName: textOf,
    questionUrl: textOf,
    /** "2": the page wants to know the patient, and answers with rows for the order. */
    type: textOf,
  }),
);
export type ConsultPurposeItem = ReturnType<typeof readPurposes>[number];

export const hasQuestionnaire = ({ preQuestionFlag }: ConsultPurposeItem) => preQuestionFlag !== '2';
export const needsQuestionnaire = ({ preQuestionFlag, forceQuestionFlag }: ConsultPurposeItem) =>
  preQuestionFlag === '1' && forceQuestionFlag === '1';
export const knowsPatient = ({ type }: ConsultPurposeItem) => type === '2';

/** A questionnaire that was filled in. */
export interface QuestionnaireResult {
  questionStatus: '已填写';
  questionUrl: string;
  rowDatas?: unknown;
}
