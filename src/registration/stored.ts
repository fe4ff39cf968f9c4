import { useEffect, useState } from 'react';
import { type Result, success } from '../trelliskit/request';
import { datePart } from '../trelliskit/rules/dates';
import { listParser, recordParser, textOf } from '../trelliskit/rules/json';
import { isSameName } from '../trelliskit/rules/person';
import { type Load, useLoad } from '../trelliskit/screens/load';
import { type Service, useService } from '../trelliskit/service';
import { useOwnPhotos } from './hooks';
import {
  type CertificatePhotos,
  photoFrom,
  publicFields,
  type Registration,
  registrations,
} from './registration';

/** The status codes of a registration. */
export const FormStatus = {
  Draft: '1',
  Done: '2',
  Cancelled: '3',
  Deleted: '4',
  Waiting: '5',
  Passed: '6',
  Refused: '7',
} as const;

const readRows = listParser(
  recordParser({ firstVisitId: textOf, patientName: textOf, status: textOf, lastEditTime: textOf }),
);
export type HistoryRow = ReturnType<typeof readRows>[number];

/** Loads the account's registrations at the hospital. */
export const loadHistory = ({ service, call }: Service, hospital: Pick<Registration, 'hospitalNo'>) =>
  call(registrations.Getfirstvisitlist, publicFields(service, hospital), { parse: readRows });

const readDetail = recordParser({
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
export type StoredRegistration = ReturnType<typeof readDetail>;

export const addressOf = (stored: StoredRegistration) =>
  stored.provinceAreaName + stored.cityAreaName + stored.districtAreaName + stored.familyAddress;

export const loadStored = ({ call }: Service, firstVisitId: string) =>
  call(registrations.Getfirstvisitdetail, { firstVisitId }, { parse: readDetail });

const underWay: readonly string[] = [FormStatus.Waiting, FormStatus.Passed, FormStatus.Done];

/**
 * Finds the patient's first pending, approved or completed registration in the user's account. The patient is matched
 * by name, and also by birthday if both birthdays are known. If nothing matches, the result is a success without data.
 */
export async function findUnderWay(
  service: Service,
  hospital: Pick<Registration, 'hospitalNo'>,
  name: string,
  birthday = '',
): Promise<Result<StoredRegistration>> {
  const history = await loadHistory(service, hospital);
  if (!history.ok) return history;
  for (const { patientName, status, firstVisitId } of history.data ?? []) {
    if (!isSameName(patientName, name) || !underWay.includes(status)) continue;
    const stored = await loadStored(service, firstVisitId);
    const born = stored.ok && stored.data?.birthday;
    if (!born || !birthday || datePart(born) === datePart(birthday)) return stored;
  }
  return success();
}

export const useStored = (firstVisitId: string): Load<StoredRegistration> => {
  const service = useService();
  return useLoad(() => loadStored(service, firstVisitId), [firstVisitId]);
};

/** Returns a copy of the two ID document photos, with `photo` at index `slot`. Omit `photo` to clear that slot. */
export const withPhoto = (photos: CertificatePhotos, slot: number, photo?: string): CertificatePhotos =>
  [0, 1].map(index => (index === slot ? photo : photos[index]));

/**
 * Downloads the front and back photos of a registration's ID document. Downloads them again whenever `stored` changes.
 */
export function useStoredPhotos(stored?: StoredRegistration): CertificatePhotos {
  const { call, showError } = useService();
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const own = useOwnPhotos();
  // biome-ignore lint/correctness/useExhaustiveDependencies: download the photos again only when `stored` changes
  useEffect(() => {
    let isCancelled = false;
    const load = async (pictureUrl: string, slot: number) => {
      const result = await call(registrations.Downloadfirstvisitpicture, { pictureUrl }, { parse: textOf });
      const photo = result.ok ? await photoFrom(result.data) : undefined;
      own(photo);
      if (isCancelled) return;
      if (!result.ok) showError(result);
      if (photo) setPhotos(known => withPhoto(known, slot, photo));
    };
    const { patientCredentFrontUrl: front, patientCredentBackUrl: back } = stored ?? {};
    if (front) load(front, 0);
    if (back) load(back, 1);
    return () => {
      isCancelled = true;
    };
  }, [stored]);
  return photos;
}
