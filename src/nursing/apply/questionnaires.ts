import { loadToken } from '../../choosing';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import type { LaunchField, Service } from '../../trelliskit/service';
import { nursing } from '../operations';

export const readQuestionnaires = eachOf(
  recordOf({
    questionTitle: textOf,
    questionUrl: textOf,
    /** "1" belongs to the application, "2" isn't shown. */
    questionWriteFlag: textOf,
    /** "1": the application can't do without it. */
    questionForceFlag: textOf,
    /** Of an order: where the answers can be read. */
    attachUrl: textOf,
  }),
);
type NursingQuestionnaireItem = ReturnType<typeof readQuestionnaires>[number];

export const isShown = ({ questionWriteFlag }: NursingQuestionnaireItem) => questionWriteFlag !== '2';
export const isNeeded = ({ questionWriteFlag, questionForceFlag }: NursingQuestionnaireItem) =>
  questionWriteFlag === '1' && questionForceFlag === '1';

export async function loadQuestionnaires({ service, launchText, call }: Service) {
  await loadToken(service);
  const { url, version } = nursing.QueryList(service);
  const told = (name: LaunchField) => encodeURIComponent(launchText(name));
  const query = `&app=${told('app')}&ticket=${told('ticket')}&hospitalNo=${told('hospitalNo')}`;
  const address = { url: `${url}${query}&token=${told('tokenStr')}`, version };
  return call(address, {}, { unsigned: true, read: readQuestionnaires });
}

/** What the page of a questionnaire has told when it was filled in. */
export interface Answered {
  questionUrl: string;
  surveyResultId: string;
}

/** A questionnaire's page for one member; its place in the list tells the platform which it is. */
export function addressOf(
  { launchText }: Service,
  { questionUrl, questionTitle }: NursingQuestionnaireItem,
  at: number,
  pid: string,
  reserveId: string,
) {
  if (!questionUrl) return '';
  return `${questionUrl}${pid}/${launchText('app')}/${at + 1}/${encodeURIComponent(questionTitle)}/${reserveId}`;
}

/** As it goes along with the order. */
export function attached(
  { launch }: Service,
  item: NursingQuestionnaireItem,
  { questionUrl, surveyResultId }: Answered,
) {
  return {
    ...item,
    questionStatus: '已填写',
    questionUrl,
    ...(surveyResultId && { surveyResultId }),
    attachType: '1',
    attachUrl: surveyResultId ? `${questionUrl}&surveyResultId=${surveyResultId}&type=show` : questionUrl,
    hospitalNo: launch.hospitalNo,
  };
}
