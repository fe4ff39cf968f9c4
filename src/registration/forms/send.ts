import { uploadPhotos } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { EditableFormParams } from '..';
import { commonFieldsFor, dataUrlOf, registrationOperations } from '../registration';
import { findActiveRegistration } from '../storedRegistration';
import type { Answers } from './items';

/** `Store` saves a draft that can be resumed. `Commit` submits the registration, which then can't be changed. */
export const InsertType = { Store: '1', Commit: '2' } as const;
export type InsertType = (typeof InsertType)[keyof typeof InsertType];

/** Fields that no form lets the user edit. If a draft contains these fields, their values are sent back unchanged. */
const passThroughFields = [
  'localExceptTransaction',
  'temporaryCardCode',
  'whetherAppointment',
  'whetherSeeBreast',
  'provinceAreaCode',
  'provinceAreaName',
  'cityAreaCode',
  'cityAreaName',
  'districtAreaCode',
  'districtAreaName',
];

/** The URLs of the photos uploaded so far, by `pictureType`. A retry reuses these URLs instead of uploading again. */
export type UploadedPhotoUrls = Record<string, string>;

/**
 * Returns the request fields that hold the URLs of the ID document's photos (front, back and portrait), uploading the
 * photos if needed. Returns `undefined` if the front or back fails to upload.
 */
async function uploadCertificatePhotos(
  { service, call, busy }: Service,
  { photos, info: patientInfo, draft }: EditableFormParams,
  uploadedPhotoUrls: UploadedPhotoUrls,
) {
  // A resumed draft keeps its stored URLs, so nothing is uploaded.
  if (draft) {
    const { patientCredentFrontUrl, patientCredentBackUrl, patientHeadUrl } = draft;
    return { patientCredentFrontUrl, patientCredentBackUrl, patientHeadUrl };
  }
  const certificatePhotos = photos.filter(photo => photo !== undefined);
  const upload = async (pictureBase64: string, pictureType: string) => {
    const uploadedUrl = uploadedPhotoUrls[pictureType];
    if (uploadedUrl) return success(uploadedUrl);
    const requestFields = { pictureBase64, pictureType };
    const options = { parse: textOf, isUpload: true };
    const result = await call(registrationOperations.Uploadfirstvisitpicture, requestFields, options);
    if (result.ok && result.data) uploadedPhotoUrls[pictureType] = result.data;
    return result;
  };
  const frontAndBackUrls = certificatePhotos.length
    ? await uploadPhotos(service, certificatePhotos, async (content, index) => {
        const result = await upload(dataUrlOf(content), String(index + 1));
        // Treat a response without a URL as a failure; otherwise the registration would lack the photo.
        return result.ok && !result.data ? { ok: false, code: '', message: '' } : result;
      })
    : [];
  // Stop if the front or back failed to upload, because photos can't be added to a registration later.
  if (!frontAndBackUrls) return undefined;
  // The registration can be sent without the portrait, so a failed upload of the portrait is ignored.
  let patientHeadUrl = '';
  if (patientInfo.patientHead) {
    const portraitResult = await busy(() => upload(patientInfo.patientHead, '3'));
    if (portraitResult.ok) patientHeadUrl = portraitResult.data ?? '';
  }
  return {
    patientCredentFrontUrl: frontAndBackUrls[0] ?? '',
    patientCredentBackUrl: frontAndBackUrls[1] ?? '',
    patientHeadUrl,
  };
}

/**
 * Submits a registration or saves it as a draft. Returns the registration's ID, or `undefined` on failure. The ID is an
 * empty string if it is unknown.
 */
export async function sendRegistration(
  { service, launchText, send, showError, busy }: Service,
  formParams: EditableFormParams,
  { nation, profession, ...answers }: Answers,
  insertType: InsertType,
  uploadedPhotoUrls: UploadedPhotoUrls,
  /** Opens the registration history. If saving gets no response, the user can check there for the draft. */
  openList: () => void,
): Promise<string | undefined> {
  const { registration, info: patientInfo, draft } = formParams;
  const photoUrlFields = await uploadCertificatePhotos(service, formParams, uploadedPhotoUrls);
  if (!photoUrlFields) return undefined;
  const draftFields = fieldsOf(draft);
  const requestFields = {
    ...commonFieldsFor(service, registration),
    ...patientInfo,
    ...answers,
    ...Object.fromEntries(passThroughFields.map(field => [field, textOf(draftFields[field])])),
    nationCode: nation?.dictCode ?? '',
    nationName: nation?.dictName ?? '',
    professionCode: profession?.dictCode ?? '',
    professionName: profession?.dictName ?? '',
    ...photoUrlFields,
    insertType,
    firstVisitId: draft?.firstVisitId ?? '',
    plat: launchText('plat'),
    recordPatternType: registration.patientType,
  };
  const findSaved = async () => {
    const existingResult = await findActiveRegistration(
      service,
      registration,
      patientInfo.patientName,
      patientInfo.birthday,
    );
    return existingResult.ok ? success(existingResult.data?.firstVisitId) : existingResult;
  };
  const input = [patientInfo, nation, profession, answers];
  // `isUpload: true` allows a longer timeout, because the request can include the ID document's portrait as base64.
  const options = { parse: textOf, isUpload: true, input };
  const submitOptions = { ...options, findSaved, howToChange: '如需更改请到医院办理。' };
  const draftOptions = { ...options, openList, text: '正在保存' };
  const result = await send(
    registrationOperations.Insertpatientinformation,
    requestFields,
    insertType === InsertType.Commit ? submitOptions : draftOptions,
  );
  if (!result.ok) {
    showError(result);
    return undefined;
  }
  if (result.data || insertType === InsertType.Store) return result.data ?? '';
  // The result screen needs the new registration's ID. If the response omits the ID, search for the registration.
  const searchResult = await busy(findSaved());
  return (searchResult.ok && searchResult.data) || '';
}
