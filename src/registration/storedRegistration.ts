import { useEffect, useState } from 'react';
import { type Result, success } from '../trelliskit/request';
import { datePart } from '../trelliskit/rules/dates';
import { listParser, recordParser, textOf } from '../trelliskit/rules/json';
import { isSameName } from '../trelliskit/rules/person';
import { type Load, useLoad } from '../trelliskit/screens/load';
import { type Service, useService } from '../trelliskit/service';
import { useDeletePhotoOnUnmount } from './hooks';
import {
  type CertificatePhotos,
  commonFieldsFor,
  type Registration,
  registrationOperations,
  saveBase64Photo,
} from './registration';

export const RegistrationStatus = {
  Draft: '1',
  Done: '2',
  Cancelled: '3',
  Deleted: '4',
  UnderReview: '5',
  Approved: '6',
  /** The user can't correct a rejected registration in the app. The hospital can supply a text on what to do instead. */
  Rejected: '7',
} as const;

const parseHistory = listParser(
  recordParser({ firstVisitId: textOf, patientName: textOf, status: textOf, lastEditTime: textOf }),
);
export type HistoryRow = ReturnType<typeof parseHistory>[number];

/** Loads the account's registrations at the hospital. */
export const loadHistory = ({ service, call }: Service, hospital: Pick<Registration, 'hospitalNo'>) =>
  call(registrationOperations.Getfirstvisitlist, commonFieldsFor(service, hospital), { parse: parseHistory });

const parseStoredRegistration = recordParser({
  firstVisitId: textOf,
  status: textOf,
  rejectReason: textOf,
  patientId: textOf,
  certificateType: textOf,
  patientName: textOf,
  sex: textOf,
  identityCard: textOf,
  birthday: textOf,
  provinceAreaName: textOf,
  cityAreaName: textOf,
  districtAreaName: textOf,
  familyAddress: textOf,
  patientCredentFrontUrl: textOf,
  patientCredentBackUrl: textOf,
  patientHead: textOf,
  patientHeadUrl: textOf,
  recordPatternType: textOf,
  nationCode: textOf,
  nationName: textOf,
  professionCode: textOf,
  professionName: textOf,
  phoneNumberOne: textOf,
  phoneNumberTwo: textOf,
  whetherMarry: textOf,
  whetherJob: textOf,
  organizationName: textOf,
  allergicHistory: textOf,
  expenseType: textOf,
  medicalInsuranceNo: textOf,
});
/** A registration as stored on the platform. */
export type StoredRegistration = ReturnType<typeof parseStoredRegistration>;

export const addressOf = (storedRegistration: StoredRegistration) =>
  storedRegistration.provinceAreaName +
  storedRegistration.cityAreaName +
  storedRegistration.districtAreaName +
  storedRegistration.familyAddress;

export function loadStoredRegistration({ call }: Service, firstVisitId: string) {
  // Keep the requested ID, in case the response omits it. Later requests for the registration need the ID.
  const parse = (raw: unknown): StoredRegistration => ({ ...parseStoredRegistration(raw), firstVisitId });
  return call(registrationOperations.Getfirstvisitdetail, { firstVisitId }, { parse });
}

const activeStatuses: readonly string[] = [
  RegistrationStatus.UnderReview,
  RegistrationStatus.Approved,
  RegistrationStatus.Done,
];

/**
 * Finds a registration of the patient in the user's account that is under review, approved or completed. The patient
 * is matched by name, and also by birthday if both birthdays are known. If nothing matches, the result is a success
 * without data.
 */
export async function findActiveRegistration(
  service: Service,
  hospital: Pick<Registration, 'hospitalNo'>,
  name: string,
  birthday = '',
): Promise<Result<StoredRegistration>> {
  const historyResult = await loadHistory(service, hospital);
  if (!historyResult.ok) return historyResult;
  for (const { patientName, status, firstVisitId } of historyResult.data ?? []) {
    if (!isSameName(patientName, name) || !activeStatuses.includes(status)) continue;
    const result = await loadStoredRegistration(service, firstVisitId);
    if (!result.ok) return result;
    const storedBirthday = result.data?.birthday;
    const isOtherPerson = storedBirthday && birthday && datePart(storedBirthday) !== datePart(birthday);
    if (!isOtherPerson) return result;
  }
  return success();
}

export const useStoredRegistration = (firstVisitId: string): Load<StoredRegistration> => {
  const service = useService();
  return useLoad(() => loadStoredRegistration(service, firstVisitId), [firstVisitId]);
};

/** Returns a copy of the two ID document photos, with `photo` at index `slot`. Omit `photo` to clear that slot. */
export const withPhoto = (photos: CertificatePhotos, slot: number, photo?: string): CertificatePhotos =>
  [0, 1].map(index => (index === slot ? photo : photos[index]));

/**
 * Downloads the front and back photos of a registration's ID document. Downloads them again whenever
 * `storedRegistration` changes.
 */
export function useStoredPhotos(storedRegistration?: StoredRegistration): CertificatePhotos {
  const { call, showError } = useService();
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const deletePhotoOnUnmount = useDeletePhotoOnUnmount();
  // biome-ignore lint/correctness/useExhaustiveDependencies: download the photos only when `storedRegistration` changes
  useEffect(() => {
    let isCancelled = false;
    const downloadPhoto = async (pictureUrl: string, slot: number) => {
      const result = await call(
        registrationOperations.Downloadfirstvisitpicture,
        { pictureUrl },
        { parse: textOf },
      );
      const photo = result.ok ? await saveBase64Photo(result.data) : undefined;
      deletePhotoOnUnmount(photo);
      if (isCancelled) return;
      if (!result.ok) showError(result);
      if (photo) setPhotos(previous => withPhoto(previous, slot, photo));
    };
    const { patientCredentFrontUrl: frontUrl, patientCredentBackUrl: backUrl } = storedRegistration ?? {};
    if (frontUrl) downloadPhoto(frontUrl, 0);
    if (backUrl) downloadPhoto(backUrl, 1);
    return () => {
      isCancelled = true;
    };
  }, [storedRegistration]);
  return photos;
}
