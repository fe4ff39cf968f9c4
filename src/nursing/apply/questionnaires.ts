import { loadPlatformToken } from '../../choosing';
import { listParser, recordParser, textOf, withoutEmptyFields } from '../../trelliskit/rules/json';
import type { LaunchField, Service } from '../../trelliskit/service';
import { nursingOperations } from '../operations';

export const parseQuestionnaires = listParser(
  recordParser({
    questionTitle: textOf,
    questionUrl: textOf,
    /** Controls whether the questionnaire is shown: "2" hides it. */
    questionWriteFlag: textOf,
    /** The questionnaire is mandatory if both this flag and `questionWriteFlag` are "1". */
    questionForceFlag: textOf,
    /** The URL for viewing the member's answers. Set when the completed questionnaire is attached to an order. */
    attachUrl: textOf,
  }),
);
type QuestionnaireDefinition = ReturnType<typeof parseQuestionnaires>[number];

export const isShown = ({ questionWriteFlag }: QuestionnaireDefinition) => questionWriteFlag !== '2';
export const isRequired = ({ questionWriteFlag, questionForceFlag }: QuestionnaireDefinition) =>
  questionWriteFlag === '1' && questionForceFlag === '1';

export async function loadQuestionnaires({ service, launchText, call }: Service) {
  await loadPlatformToken(service);
  const { url, version } = nursingOperations.QueryList(service);
  const encodeParameter = (name: LaunchField) => encodeURIComponent(launchText(name));
  const query = `&app=${encodeParameter('app')}&ticket=${encodeParameter('ticket')}&hospitalNo=${encodeParameter('hospitalNo')}`;
  const endpoint = { url: `${url}${query}&token=${encodeParameter('tokenStr')}`, version };
  return call(endpoint, {}, { isUnsigned: true, parse: parseQuestionnaires });
}

/** The URL and result ID of a completed questionnaire. */
export interface QuestionnaireAnswer {
  questionUrl: string;
  surveyResultId: string;
}

/** A questionnaire in the application form. `answer` is set once the member has completed the questionnaire. */
interface NursingQuestionnaire {
  definition: QuestionnaireDefinition;
  answer?: QuestionnaireAnswer;
}

export const isAnswerMissing = ({ definition, answer }: NursingQuestionnaire) =>
  isRequired(definition) && !answer;

/**
 * Returns the URL at which the member `pid` fills in a questionnaire. `timestamp` is the time at which the application
 * form was opened.
 */
export function questionnaireUrlOf(
  { launchText }: Service,
  { questionUrl, questionTitle }: QuestionnaireDefinition,
  index: number,
  pid: string,
  timestamp: string,
) {
  if (!questionUrl) return '';
  return `${questionUrl}${pid}/${launchText('app')}/${index + 1}/${encodeURIComponent(questionTitle)}/${timestamp}`;
}

/** Returns a completed questionnaire in the format that is submitted with the order. */
export function buildQuestionnaireAttachment(
  { launch }: Service,
  definition: QuestionnaireDefinition,
  { questionUrl, surveyResultId }: QuestionnaireAnswer,
) {
  return {
    ...definition,
    questionStatus: '已填写',
    questionUrl,
    ...withoutEmptyFields({ surveyResultId }),
    attachType: '1',
    attachUrl: surveyResultId ? `${questionUrl}&surveyResultId=${surveyResultId}&type=show` : questionUrl,
    hospitalNo: launch.hospitalNo,
  };
}
