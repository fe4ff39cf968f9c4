import type { RelatedRecord } from '../../choosing';
import type { MemberInfo } from '../../patients';
import type { ConsultPurposeItem, QuestionnaireResult } from './purposes';

/** The patient's answers to the health questions. In `isAllergies` and `specailSlowFlag`, "1" means yes. */
export interface HealthAnswers {
  isAllergies: string;
  allergiesDesc: string;
  specailSlowFlag: string;
  illnessDesc: string;
}

export interface FormInput extends HealthAnswers {
  records: readonly RelatedRecord[];
  /**
   * The illness description that the app last generated from `records`. If `illnessDesc` is neither empty nor this
   * text, the user has edited it, and selecting records must not overwrite it.
   */
  generatedDescription: string;
  agreed: boolean;
}

export const EMPTY_INPUT: FormInput = {
  isAllergies: '0',
  allergiesDesc: '',
  specailSlowFlag: '0',
  illnessDesc: '',
  records: [],
  generatedDescription: '',
  agreed: false,
};

/** All values of the application form, except for the photos. */
export interface ApplicationForm extends FormInput {
  member?: MemberInfo;
  purpose?: ConsultPurposeItem;
  questionnaireResult?: QuestionnaireResult;
}
