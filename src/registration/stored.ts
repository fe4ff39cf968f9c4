import { useEffect } from 'react';
import { forgetPhoto } from '../trelliskit/photos';
import { type Answer, call } from '../trelliskit/request';
import { recordOf, textOf } from '../trelliskit/rules/json';
import { type Load, useLoad } from '../trelliskit/screens/load';
import { photoFrom, registrations } from './registration';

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
  recordPatternType: textOf,
  nationName: textOf,
  professionName: textOf,
  phoneNumberOne: textOf,
  phoneNumberTwo: textOf,
  whetherMarry: textOf,
  whetherJob: textOf,
  organizationName: textOf,
  allergicHistory: textOf,
});
/** A registration as the platform keeps it. */
export type StoredRegistration = ReturnType<typeof readDetail>;

export const useStored = (firstVisitId: string): Load<StoredRegistration> =>
  useLoad(
    () => call(registrations.Getfirstvisitdetail, { firstVisitId }, { read: readDetail }),
    [firstVisitId],
  );

async function download(pictureUrl: string): Promise<string | undefined> {
  const answer = await call(registrations.Downloadfirstvisitpicture, { pictureUrl }, { read: textOf });
  return answer.ok ? photoFrom(answer.data) : undefined;
}

/** The photos of a stored registration; they don't outlive the screen. */
export function useStoredPhotos({
  patientCredentFrontUrl: front,
  patientCredentBackUrl: back,
}: StoredRegistration): readonly string[] {
  const load = async (): Promise<Answer<string[]>> => {
    const photos = await Promise.all([front, back].filter(Boolean).map(download));
    return { ok: true, code: '0', message: '', data: photos.filter(photo => photo !== undefined) };
  };
  const { data } = useLoad(load, [front, back]);
  useEffect(() => () => data?.forEach(forgetPhoto), [data]);
  return data ?? [];
}
