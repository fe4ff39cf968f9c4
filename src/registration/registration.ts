import { idDocumentsOf, type MemberInfo } from '../patients';
import { savePhoto } from '../trelliskit/device/photos';
import { readPhoto } from '../trelliskit/photos';
import type { Failure, Result } from '../trelliskit/request';
import { listParser, matchesCode, parseJson, recordParser, textOf } from '../trelliskit/rules/json';
import { isOutcomeUnknown, NO_RESPONSE } from '../trelliskit/rules/result';
import { sexAndBirthdayOfIdNo } from '../trelliskit/rules/validate';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import type { Service } from '../trelliskit/service';
import { type Operation, operationsOf } from '../trelliskit/service/endpoints';
import { askForConsent } from '../trelliskit/web/consent';
import { DEFAULT_TERMS } from './defaultTexts';
import { registrationEndpoints } from './endpoints';

export const registrationOperations = operationsOf(registrationEndpoints);

const FIRST_VISIT_SERVICE_CODE = '10074';

/**
 * Where the user started the registration: the start page of first-visit registration, a breast clinic consultation, or
 * the screens that bind (link) a hospital card to a member.
 */
export const Origin = { FirstVisitRegistration: '1', BreastConsult: '2', BindCard: '3' } as const;
export type Origin = (typeof Origin)[keyof typeof Origin];

/**
 * The age group of the patient being registered. The user selects the group on the start page. A registration that
 * skips the start page uses `Adult`.
 */
export const PatientType = { Adult: '1', Child: '2', Newborn: '3' } as const;

const parseFlag = (raw: unknown) => matchesCode(raw, '1');

const parseCertificateOptions = listParser(
  recordParser({
    documentType: textOf,
    /** True if the platform runs text recognition (OCR) on the photos. */
    frontCallOcrFalg: parseFlag,
    /** HTML instructions for photographing the document. */
    ocrShow: textOf,
    documentFront: parseFlag,
    documentBack: parseFlag,
  }),
);
export type CertificateOption = ReturnType<typeof parseCertificateOptions>[number];

const parseTopNotices = listParser(recordParser({ recordPatternType: textOf, topContent: textOf }));

export const parseConfig = recordParser({
  homepageShow: textOf,
  firstVisitConfigTwoLevelCommonVos: listParser(
    recordParser({
      recordPatternType: textOf,
      homepageButton: textOf,
      uploadDocumentFlag: parseFlag,
      firstVisitConfigTwoLevelVos: parseCertificateOptions,
    }),
  ),
  certificateDtos: listParser(recordParser({ certificateType: textOf, certificateName: textOf })),
  buildCount: textOf,
  identityInformationShowFlag: textOf,
  identityInformationShow: textOf,
  informationTopShowFlag: parseFlag,
  informationTopShow: (raw: unknown) => parseTopNotices(parseJson(raw)),
  buildCommitShowFlag: parseFlag,
  buildCommitShow: textOf,
  saveTemporarilyFlag: parseFlag,
  patientRecordedShow: textOf,
  guideFlag: textOf,
  guidShow: textOf,
  checkedGuidShowFlag: parseFlag,
  checkedGuidShow: textOf,
  finishedGuidShowFlag: parseFlag,
  finishedGuidShow: textOf,
  rejectGuidShowFlag: parseFlag,
  rejectGuidShow: textOf,
});
export type RegistrationConfig = ReturnType<typeof parseConfig>;

/** The data shared by all steps of a registration. */
export interface Registration {
  hospitalNo: string;
  /** The family member being registered, if a member was selected. */
  patient?: MemberInfo;
  origin: Origin;
  patientType: string;
  config: RegistrationConfig;
}

/**
 * Returns the title of a registration step. If the registration was opened for a breast consultation, the title is
 * "就诊基本信息" (basic visit details) instead of `title`.
 */
export const stepTitleFor = (origin: Origin, title: string): string =>
  origin === Origin.BreastConsult ? '就诊基本信息' : title;

/** Returns whether the registration was opened from the breast clinic consultation, which is a feature of the host. */
export const isFromBreastConsult = ({ origin }: Registration) => origin === Origin.BreastConsult;

const configForType = ({ config, patientType }: Registration) =>
  config.firstVisitConfigTwoLevelCommonVos
    .filter(({ recordPatternType }) => recordPatternType === patientType)
    .at(-1);

export const requiresPhotos = (registration: Registration) =>
  !!configForType(registration)?.uploadDocumentFlag;
export const certificateOptionsOf = (registration: Registration): readonly CertificateOption[] =>
  configForType(registration)?.firstVisitConfigTwoLevelVos ?? [];

export const certificateNameOf = ({ certificateDtos }: RegistrationConfig, type?: string): string =>
  certificateDtos.find(({ certificateType }) => certificateType === type)?.certificateName ?? '';
export const ID_CARD_NAME = '身份证';

/** Returns the first valid resident ID number among a member's documents, or an empty string. */
export const residentIdOf = (member: MemberInfo): string =>
  idDocumentsOf(member).find(({ idNo = '' }) => sexAndBirthdayOfIdNo(idNo))?.idNo ?? '';

export const commonFieldsFor = ({ launch }: Service, { hospitalNo }: Pick<Registration, 'hospitalNo'>) => {
  const { app: appCode, userId } = launch;
  return { appCode, hospitalNo, userId };
};

interface TermsOptions {
  /** Returns true if the terms should no longer be shown. Checked after the request for the terms has finished. */
  isCancelled?(): boolean;
  /**
   * A confirmation question to ask when the user declines the terms. Declining closes the service, so set this if the
   * user would lose input.
   */
  leaveWarning?: string | false;
}

/**
 * Shows the hospital's registration terms. Declining them closes the service (see `TermsOptions.leaveWarning`).
 * Returns whether the user accepted, or `undefined` if the terms were not shown.
 */
export async function showTerms(
  service: Service,
  { hospitalNo }: Registration,
  { isCancelled, leaveWarning }: TermsOptions = {},
): Promise<boolean | undefined> {
  const agreed = await askForConsent(service, `${FIRST_VISIT_SERVICE_CODE}_1`, {
    hospitalNo,
    isCancelled,
    buttons: ['不同意', '同意'],
    fallbackHtml: DEFAULT_TERMS,
    reportsToHost: true,
  });
  if (agreed !== false) return agreed;
  if (leaveWarning) {
    const buttonIndex = await service.showDialog({ title: leaveWarning, buttons: ['取消', '确定'] });
    if (buttonIndex !== 1) return false;
  }
  closeOrReturnToPush(service);
  return false;
}

/**
 * Asks the user to confirm, then deletes or cancels a registration. Returns true if the request succeeded. Also returns
 * true if the request may have succeeded, for example when no response arrived.
 */
async function confirmAndSend(
  { send, showError, showDialog }: Service,
  operation: Operation,
  firstVisitId: string,
  question: string,
  busyText: string,
) {
  if ((await showDialog({ title: question, buttons: ['取消', '确定'] })) !== 1) return false;
  const result = await send(operation, { firstVisitId }, { text: busyText });
  if (!result.ok) showError(result);
  return result.ok || isOutcomeUnknown(result);
}
export const deleteDraftRegistration = (service: Service, firstVisitId: string) =>
  confirmAndSend(
    service,
    registrationOperations.Deletefirstvisit,
    firstVisitId,
    '删除后，系统将不再保留此次填报内容，确定删除吗？',
    '正在删除',
  );
/** Withdraws a submitted registration from the hospital. */
export const cancelRegistration = (service: Service, firstVisitId: string) =>
  confirmAndSend(
    service,
    registrationOperations.Cancelfirstvisit,
    firstVisitId,
    '取消登记后，不可直接到建卡关联窗口办卡，确定要取消吗？',
    '正在取消',
  );

const LIMIT_REACHED_CODE = '3504';

/**
 * Asks the platform whether the account may register another patient. If the platform refuses or the request fails,
 * shows the reason and returns false.
 */
export async function checkRegistrationLimit(
  { service, call, showError, showDialog, busy }: Service,
  registration: Registration,
): Promise<boolean> {
  const result = await busy(
    call(registrationOperations.Judgefirstvisitnumber, commonFieldsFor(service, registration)),
  );
  if (result.ok) return true;
  if (result.code !== LIMIT_REACHED_CODE) showError(result);
  else {
    const { buildCount } = registration.config;
    const title = `您已提交${buildCount}次首诊建档表，达到服务使用次数上限，不可再进行首诊建档。`;
    await showDialog({ title, buttons: ['确定'] });
  }
  return false;
}

/** Saves base64 text as a photo and returns its URI, or `undefined` if the text isn't base64 or saving fails. */
export async function saveBase64Photo(content = ''): Promise<string | undefined> {
  const base64 = content.replace(/^data:[^,]*,/, '').replace(/\s/g, '');
  // The platform may send a URL or an error message instead of base64. Saving such text would produce a blank photo.
  return /^[a-z\d+/]+=*$/i.test(base64) ? savePhoto(base64).catch(() => undefined) : undefined;
}

/** Parses the details that the platform recognised in the photos of an ID document. */
export const parseRecognisedInfo = recordParser({
  patientName: textOf,
  sex: textOf,
  identityCard: textOf,
  birth: textOf,
  nation: textOf,
  familyAddress: textOf,
  /** The platform's image of the front of the document, as base64. */
  patientCredentFront: textOf,
  /** The portrait from the document, as base64. */
  patientHead: textOf,
});
export type RecognisedInfo = ReturnType<typeof parseRecognisedInfo>;

/** Registration's requests send photos as data URLs; other requests send plain base64. */
export const dataUrlOf = (base64: string) => `data:image/jpeg;base64,${base64}`;

export async function recogniseCertificate(
  { service, call }: Service,
  registration: Registration,
  certificateType: string,
  photos: readonly string[],
): Promise<Result<RecognisedInfo>> {
  const base64Photos = await Promise.all(photos.map(readPhoto)).catch(() => undefined);
  if (!base64Photos) return { ...NO_RESPONSE, message: '图片已失效，请重新选择' };
  const [patientCredentFront = '', patientCredentBack = ''] = base64Photos.map(dataUrlOf);
  const baseFields = { ...commonFieldsFor(service, registration), serviceCode: FIRST_VISIT_SERVICE_CODE };
  const quotaResult = await call(registrationOperations.gettodayusercallnum, { ...baseFields, plat: '1' });
  if (!quotaResult.ok) return quotaResult;
  const recordPatternType = registration.patientType;
  const fields = {
    ...baseFields,
    certificateType,
    recordPatternType,
    patientCredentBack,
    patientCredentFront,
  };
  return call(registrationOperations.idcardocr, fields, { parse: parseRecognisedInfo, isUpload: true });
}

/**
 * The check for an existing registration or hospital card can fail with these error codes. The user must read the error
 * message, so it is shown in a dialog.
 */
const DIALOG_ERROR_CODES = ['3528', '3529'];
export const needsDialog = ({ code }: Failure) => DIALOG_ERROR_CODES.includes(code);

/** The photos of an ID document, front and back. */
export type CertificatePhotos = readonly (string | undefined)[];
