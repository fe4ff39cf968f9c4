import { uploadPhotos } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { FormToFill } from '..';
import { publicFields, registrations } from '../registration';
import { findUnderWay } from '../stored';
import type { Answers } from './items';

/** `Store` saves a draft that can be resumed. `Commit` submits the registration, which then can't be changed. */
export const InsertType = { Store: '1', Commit: '2' } as const;
export type InsertType = (typeof InsertType)[keyof typeof InsertType];

/** Fields that no form lets the user edit. If a draft contains these fields, their values are sent back unchanged. */
const unasked = [
  ...['localExceptTransaction', 'temporaryCardCode', 'whetherAppointment', 'whetherSeeBreast'],
  ...['provinceAreaCode', 'provinceAreaName', 'cityAreaCode', 'cityAreaName'],
  ...['districtAreaCode', 'districtAreaName'],
];

/** The URLs of the photos uploaded so far, by `pictureType`. A retry reuses these URLs instead of uploading again. */
export type ArrivedPhotos = Record<string, string>;

/**
 * Returns the request fields that hold the URLs of the ID document's photos (front, back and portrait), uploading the
 * photos if needed. Returns `undefined` if the front or back fails to upload.
 */
async function photoFields(
  { service, call, busy }: Service,
  { photos, info, draft }: FormToFill,
  arrived: ArrivedPhotos,
) {
  // A resumed draft keeps its stored URLs, so nothing is uploaded.
  if (draft) {
    const { patientCredentFrontUrl, patientCredentBackUrl, patientHeadUrl } = draft;
    return { patientCredentFrontUrl, patientCredentBackUrl, patientHeadUrl };
  }
  const taken = photos.filter(photo => photo !== undefined);
  const upload = async (pictureBase64: string, pictureType: string) => {
    const known = arrived[pictureType];
    if (known) return success(known);
    const fields = { pictureBase64, pictureType };
    const options = { parse: textOf, upload: true };
    const result = await call(registrations.Uploadfirstvisitpicture, fields, options);
    if (result.ok && result.data) arrived[pictureType] = result.data;
    return result;
  };
  const sides = taken.length
    ? await uploadPhotos(service, taken, async (content, index) => {
        const result = await upload(content, String(index + 1));
        // Treat a response without a URL as a failure; otherwise the registration would lack the photo.
        return result.ok && !result.data ? { ok: false, code: '', message: '' } : result;
      })
    : [];
  // Stop if the front or back failed to upload, because photos can't be added to a registration later.
  if (!sides) return undefined;
  // The registration can be sent without the portrait, so a failed upload of the portrait is ignored.
  const head = info.patientHead ? await busy(() => upload(info.patientHead, '3')) : undefined;
  return {
    patientCredentFrontUrl: sides[0] ?? '',
    patientCredentBackUrl: sides[1] ?? '',
    patientHeadUrl: (head?.ok && head.data) || '',
  };
}

/**
 * Submits a registration or saves it as a draft. Returns the registration's ID, or `undefined` on failure. The ID is an
 * empty string if the platform sends none.
 */
export async function sendRegistration(
  { service, launchText, send, showError }: Service,
  filled: FormToFill,
  { nation, profession, ...answers }: Answers,
  insertType: InsertType,
  arrived: ArrivedPhotos,
  /** Opens the registration history. If saving gets no response, the user can check there for the draft. */
  openList: () => void,
): Promise<string | undefined> {
  const { registration, info, draft } = filled;
  const addresses = await photoFields(service, filled, arrived);
  if (!addresses) return undefined;
  const stored = fieldsOf(draft);
  const fields = {
    ...publicFields(service, registration),
    ...info,
    ...answers,
    ...Object.fromEntries(unasked.map(field => [field, textOf(stored[field])])),
    ...{ nationCode: nation?.dictCode ?? '', nationName: nation?.dictName ?? '' },
    ...{ professionCode: profession?.dictCode ?? '', professionName: profession?.dictName ?? '' },
    ...addresses,
    ...{ insertType, firstVisitId: draft?.firstVisitId ?? '' },
    ...{ plat: launchText('plat'), recordPatternType: registration.type },
  };
  const findSaved = async () => {
    const found = await findUnderWay(service, registration, info.patientName, info.birthday);
    return found.ok ? success(found.data?.firstVisitId) : found;
  };
  const sent = await send(registrations.Insertpatientinformation, fields, {
    // `upload: true` allows a longer timeout, because the request can include the ID document's portrait as base64.
    ...{ parse: textOf, upload: true },
    ...(insertType === InsertType.Commit ? { findSaved } : { openList, text: '正在保存' }),
  });
  if (sent.ok) return sent.data ?? '';
  showError(sent);
  return undefined;
}
