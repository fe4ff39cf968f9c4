import { useEffect, useState } from 'react';
import { forgetPhoto } from '../trelliskit/photos';
import { call } from '../trelliskit/request';
import { recordOf, textOf } from '../trelliskit/rules/json';
import { type Load, useLoad } from '../trelliskit/screens/load';
import type { CertificatePhotos } from '.';
import { photoFrom, registrations } from './registration';

/** How far a registration is. */
export const FormStatus = {
  Draft: '1',
  Done: '2',
  Cancelled: '3',
  Deleted: '4',
  Waiting: '5',
  Passed: '6',
  Refused: '7',
} as const;

const readDetail = recordOf({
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
/** A registration as the platform keeps it. */
export type StoredRegistration = ReturnType<typeof readDetail>;

export const addressOf = (stored: StoredRegistration) =>
  stored.provinceAreaName + stored.cityAreaName + stored.districtAreaName + stored.familyAddress;

export const loadStored = (firstVisitId: string) =>
  call(registrations.Getfirstvisitdetail, { firstVisitId }, { read: readDetail });

export const useStored = (firstVisitId: string): Load<StoredRegistration> =>
  useLoad(() => loadStored(firstVisitId), [firstVisitId]);

async function download(pictureUrl: string): Promise<string | undefined> {
  const answer = await call(registrations.Downloadfirstvisitpicture, { pictureUrl }, { read: textOf });
  return answer.ok ? photoFrom(answer.data) : undefined;
}

/** The photos of a stored registration, each in its place; they don't outlive the screen. */
export function useStoredPhotos(stored?: StoredRegistration): CertificatePhotos {
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const { patientCredentFrontUrl: front, patientCredentBackUrl: back } = stored ?? {};
  useEffect(() => {
    let gone = false;
    const loading = Promise.all([front, back].map(url => (url ? download(url) : undefined)));
    loading.then(loaded => gone || setPhotos(loaded));
    return () => {
      gone = true;
      loading.then(loaded => loaded.map(photo => photo && forgetPhoto(photo)));
    };
  }, [front, back]);
  return photos;
}
