import { documentsOf, type MemberInfo } from '../patients';
import { keepPhoto } from '../trelliskit/device/photos';
import { readPhoto } from '../trelliskit/photos';
import type { Answer, Failure } from '../trelliskit/request';
import { isOutcomeUnknown, NO_RESPONSE } from '../trelliskit/rules/answer';
import { eachOf, isCode, readJson, recordOf, textOf } from '../trelliskit/rules/json';
import { holderOf } from '../trelliskit/rules/validate';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import type { Service } from '../trelliskit/service';
import { type Operation, operationsOf } from '../trelliskit/service/endpoints';
import { askForConsent } from '../trelliskit/web/consent';
import { registrationEndpoints } from './endpoints';
import { USUAL_TERMS } from './usualTexts';

export const registrations = operationsOf(registrationEndpoints);

/** The platform's code of the service. */
const SERVICE = '10074';

/** Where a registration has begun: on its own first page, for a consultation, or in card binding. */
export const OriginalPage = { FirstVisitRegistration: '1', BreastConsult: '2', BindCard: '3' } as const;
export type Origin = (typeof OriginalPage)[keyof typeof OriginalPage];

/** Who is registered; card binding knows adults only. */
export const RegistrationPeopleType = { Adult: '1', Child: '2', Newborn: '3' } as const;

const isOn = (sent: unknown) => isCode(sent, '1');

const readCertificates = eachOf(
  recordOf({
    documentType: textOf,
    /** The photos are read by the platform. */
    frontCallOcrFalg: isOn,
    /** HTML: how to photograph it. */
    ocrShow: textOf,
    documentFront: isOn,
    documentBack: isOn,
  }),
);
export type Certificate = ReturnType<typeof readCertificates>[number];

const readTopNotices = eachOf(recordOf({ recordPatternType: textOf, topContent: textOf }));

export const readConfig = recordOf({
  homepageShow: textOf,
  firstVisitConfigTwoLevelCommonVos: eachOf(
    recordOf({
      recordPatternType: textOf,
      homepageButton: textOf,
      uploadDocumentFlag: isOn,
      firstVisitConfigTwoLevelVos: readCertificates,
    }),
  ),
  certificateDtos: eachOf(recordOf({ certificateType: textOf, certificateName: textOf })),
  buildCount: textOf,
  identityInformationShowFlag: textOf,
  identityInformationShow: textOf,
  informationTopShowFlag: isOn,
  informationTopShow: (sent: unknown) => readTopNotices(readJson(sent)),
  buildCommitShowFlag: isOn,
  buildCommitShow: textOf,
  saveTemporarilyFlag: isOn,
  patientRecordedShow: textOf,
  guideFlag: textOf,
  guidShow: textOf,
  checkedGuidShowFlag: isOn,
  checkedGuidShow: textOf,
  finishedGuidShowFlag: isOn,
  finishedGuidShow: textOf,
  rejectGuidShowFlag: isOn,
  rejectGuidShow: textOf,
});
export type RegistrationConfig = ReturnType<typeof readConfig>;

/** What all steps of a registration know. */
export interface Registration {
  hospitalNo: string;
  /** The member who is to get a card, where one was chosen. */
  patient?: MemberInfo;
  origin: Origin;
  type: string;
  config: RegistrationConfig;
}

/** A consultation only wants to know its patient. */
export const stepTitle = (origin: Origin, title: string): string =>
  origin === OriginalPage.BreastConsult ? '就诊基本信息' : title;

/** The host has opened the registration alone, for a consultation of its own. */
export const isHostsOwn = ({ origin }: Registration) => origin === OriginalPage.BreastConsult;

const entryOf = ({ config, type }: Registration) =>
  config.firstVisitConfigTwoLevelCommonVos
    .filter(({ recordPatternType }) => recordPatternType === type)
    .at(-1);

export const wantsPhotos = (registration: Registration) => !!entryOf(registration)?.uploadDocumentFlag;
export const certificatesOf = (registration: Registration): readonly Certificate[] =>
  entryOf(registration)?.firstVisitConfigTwoLevelVos ?? [];

export const certificateName = ({ certificateDtos }: RegistrationConfig, type?: string): string =>
  certificateDtos.find(({ certificateType }) => certificateType === type)?.certificateName ?? '';
export const ID_CARD_NAME = '身份证';

/** A member's valid ID number, on whichever document. */
export const residentNumber = (member: MemberInfo): string =>
  documentsOf(member).find(({ idNo = '' }) => holderOf(idNo))?.idNo ?? '';

/** Whose account and hospital a request is about. */
export const publicFields = ({ launch }: Service, { hospitalNo }: Pick<Registration, 'hospitalNo'>) => {
  const { app: appCode, userId } = launch;
  return { appCode, hospitalNo, userId };
};

interface Terms {
  /** Nobody waits for them any more: nothing is shown, and nothing answered. */
  isGone?(): boolean;
  /** What is asked before a form goes that has been filled in. */
  loses?: string | false;
}

/** Shows on what terms the hospital registers new patients; who doesn't accept them leaves the service. */
export async function showTerms(
  service: Service,
  { hospitalNo }: Registration,
  { isGone, loses }: Terms = {},
): Promise<boolean | undefined> {
  const agreed = await askForConsent(service, `${SERVICE}_1`, {
    ...{ hospitalNo, isGone, buttons: ['不同意', '同意'] },
    ...{ usual: USUAL_TERMS, reports: true },
  });
  if (agreed !== false) return agreed;
  if (!loses || (await service.ask({ title: loses, buttons: ['取消', '确定'] })) === 1)
    closeOrReturnToPush(service);
  return false;
}

/** Ends a registration for good, once the patient is sure; answers whether it may have ended. */
async function end(
  { send, showError, ask }: Service,
  operation: Operation,
  firstVisitId: string,
  title: string,
  text: string,
) {
  if ((await ask({ title, buttons: ['取消', '确定'] })) !== 1) return false;
  const answer = await send(operation, { firstVisitId }, { text });
  if (!answer.ok) showError(answer);
  return answer.ok || isOutcomeUnknown(answer);
}
/** A draft is gone with all that was written. */
export const deleteRegistration = (service: Service, firstVisitId: string) =>
  end(
    service,
    registrations.Deletefirstvisit,
    firstVisitId,
    '删除后，系统将不再保留此次填报内容，确定删除吗？',
    '正在删除',
  );
/** One that was sent is withdrawn from the hospital. */
export const cancelRegistration = (service: Service, firstVisitId: string) =>
  end(
    service,
    registrations.Cancelfirstvisit,
    firstVisitId,
    '取消登记后，不可直接到建卡关联窗口办卡，确定要取消吗？',
    '正在取消',
  );

const LIMIT_REACHED = '3504';

/** Whether the account may register somebody else; it is told when not. */
export async function mayRegister(
  { service, call, showError, ask, busy }: Service,
  registration: Registration,
): Promise<boolean> {
  const answer = await busy(call(registrations.Judgefirstvisitnumber, publicFields(service, registration)));
  if (answer.ok) return true;
  if (answer.code !== LIMIT_REACHED) showError(answer);
  else {
    const { buildCount } = registration.config;
    const title = `您已提交${buildCount}次首诊建档表，达到服务使用次数上限，不可再进行首诊建档。`;
    await ask({ title, buttons: ['确定'] });
  }
  return false;
}

/** A photo that came as base64 text; nothing where it is none. */
export async function photoFrom(content = ''): Promise<string | undefined> {
  const base64 = content.replace(/^data:[^,]*,/, '').replace(/\s/g, '');
  // An address or a message in its place would become a photo that shows nothing.
  return /^[a-z\d+/]+=*$/i.test(base64) ? keepPhoto(base64).catch(() => undefined) : undefined;
}

/** What the platform has read from a certificate's photos. */
export const readRecognised = recordOf({
  patientName: textOf,
  sex: textOf,
  identityCard: textOf,
  birth: textOf,
  nation: textOf,
  familyAddress: textOf,
  /** The front as the platform keeps it, as base64 text. */
  patientCredentFront: textOf,
  /** The holder's picture, as base64 text. */
  patientHead: textOf,
});
export type Recognised = ReturnType<typeof readRecognised>;

export async function recognise(
  { service, call }: Service,
  registration: Registration,
  certificateType: string,
  photos: readonly string[],
): Promise<Answer<Recognised>> {
  const contents = await Promise.all(photos.map(readPhoto)).catch(() => undefined);
  if (!contents) return { ...NO_RESPONSE, message: '图片已失效，请重新选择' };
  const [patientCredentFront = '', patientCredentBack = ''] = contents;
  const known = { ...publicFields(service, registration), serviceCode: SERVICE };
  const quota = await call(registrations.gettodayusercallnum, { ...known, plat: '1' });
  if (!quota.ok) return quota;
  const recordPatternType = registration.type;
  const fields = { ...known, certificateType, recordPatternType, patientCredentBack, patientCredentFront };
  return call(registrations.idcardocr, fields, { read: readRecognised, upload: true });
}

/** What the platform says then stays until it is confirmed. */
const MUST_BE_READ = ['3528', '3529'];
export const mustBeRead = ({ code }: Failure) => MUST_BE_READ.includes(code);

/** The photos of a certificate, front and back. */
export type CertificatePhotos = readonly (string | undefined)[];
