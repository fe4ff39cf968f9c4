import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';

/** Parses the visit purposes, each with the hospital's questionnaire for that purpose. */
export const parsePurposes = listParser(
  recordParser({
    visitPurpose: textOf,
    purposeConfigId: textOf,
    /** "2" if the purpose has no questionnaire. */
    preQuestionFlag: textOf,
    /** "1" if the questionnaire is required. Applies only if `preQuestionFlag` is also "1". */
    forceQuestionFlag: textOf,
    questionName: textOf,
    questionUrl: textOf,
    /**
     * "2" if the questionnaire is prefilled with the patient's details. The answers to this type of questionnaire are
     * sent with the consultation order.
     */
    type: textOf,
  }),
);
export type ConsultPurposeItem = ReturnType<typeof parsePurposes>[number];

export const hasQuestionnaire = ({ preQuestionFlag }: ConsultPurposeItem) => preQuestionFlag !== '2';
export const needsQuestionnaire = ({ preQuestionFlag, forceQuestionFlag }: ConsultPurposeItem) =>
  preQuestionFlag === '1' && forceQuestionFlag === '1';
export const hasPrefilledQuestionnaire = ({ type }: ConsultPurposeItem) => type === '2';

export interface QuestionnaireResult {
  questionStatus: '已填写';
  questionUrl: string;
  rowDatas?: unknown;
}
