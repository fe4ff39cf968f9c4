import { useState } from 'react';
import { listParser, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { consultOperations } from '../operations';

/**
 * How a doctor is booked: as a regular or as a famous doctor (名医名家). The same doctor can offer both, with separate
 * slots and prices.
 */
export type BookingKind = string;
export const REGULAR: BookingKind = '1';
export const FAMOUS: BookingKind = '2';
export const kindOrRegular = (kind?: BookingKind): BookingKind => kind || REGULAR;

/**
 * The `serviceCode` of a follow-up consultation (复诊). In the doctor list, a consultation with any other code is
 * labelled 咨询 (advice).
 */
export const REVISIT_SERVICE_CODE = '10049';

const isTrue = (raw: unknown) => ['true', '1'].includes(String(raw));

const doctorFields = {
  // `dUserId` is the ID of the doctor's user account. Some requests expect an ID under another field's name: to reserve
  // a slot, `dUserId` is sent as `doctorId`; for the calendar and the consultation order, `doctorId` is sent as
  // `doctorUserId`.
  dUserId: textOf,
  doctorId: textOf,
  doctorUserId: textOf,
  source: textOf,
  realName: textOf,
  userTitle: textOf,
  deptName: textOf,
  hospitalName: textOf,
  headIcon: textOf,
  goodField: textOf,
  receptionCount: numberOf,
  /**
   * True if the user has added the doctor to their favourites. `collectId` then identifies the entry in the favourites.
   */
  collectFlag: isTrue,
  collectId: textOf,
};

/** Parses one entry of a list of doctors. */
export const parseDoctor = recordParser({
  ...doctorFields,
  /** The patient has consulted this doctor. */
  visitFlag: isTrue,
  hosHasNumber: isTrue,
  famousHasNumber: isTrue,
  famousPrice: textOf,
  services: listParser(recordParser({ serviceCode: textOf, serviceOpen: textOf, price: textOf })),
  recentlyScheduleTime: textOf,
});
export type DoctorSummary = ReturnType<typeof parseDoctor>;

const parseProfile = recordParser({
  ...doctorFields,
  deptCode: textOf,
  price: textOf,
  famousPrice: textOf,
  instruction: textOf,
  mobile: textOf,
});
export type DoctorProfile = ReturnType<typeof parseProfile>;

export function loadProfile({ launch, call }: Service, dUserId: string) {
  const { app, hospitalNo, appVersion, plat, userId } = launch;
  const fields = { app, hospitalNo, appVersion, plat, pUserId: userId, dUserId };
  return call(consultOperations.Getdoctorinfo, fields, {
    parse: raw => {
      const profile = parseProfile(raw);
      return { ...profile, dUserId: profile.dUserId || dUserId };
    },
  });
}

type FavouriteInfo = Pick<
  DoctorSummary,
  'doctorId' | 'doctorUserId' | 'source' | 'collectFlag' | 'collectId'
>;

/**
 * Adds a doctor to the user's favourites, or removes a doctor who is already a favourite. When a doctor is added, the
 * response contains the ID of the new entry (`collectId`).
 */
function toggleFavourite(
  { launch, send }: Service,
  { collectFlag, collectId, doctorId, doctorUserId, source }: FavouriteInfo,
) {
  const options = { parse: recordParser({ collectId: textOf }), isFavouriteChange: true };
  if (collectFlag) return send(consultOperations.Cancelcollectdoctor, { collectId }, options);
  const { app, userId, hospitalNo } = launch;
  return send(
    consultOperations.Collectdoctor,
    { app, doctorId, doctorUserId, source, userId, hospitalNo },
    options,
  );
}

/** Returns whether a doctor is a favourite, and a function that adds or removes the favourite. */
export function useFavourite(doctor?: FavouriteInfo): [isFavourite: boolean, toggle: () => void] {
  const { service, showError } = useService();
  // The `doctor` argument is out of date after a toggle, so store an updated copy (`currentDoctor`) with the original
  // (`originalDoctor`). The copy is used until the caller passes a new `doctor` object.
  const [doctorUpdate, setDoctorUpdate] = useState<{
    originalDoctor: FavouriteInfo;
    currentDoctor: FavouriteInfo;
  }>();
  const currentDoctor =
    doctorUpdate && doctorUpdate.originalDoctor === doctor ? doctorUpdate.currentDoctor : doctor;
  const toggle = useSubmit(async () => {
    if (!doctor || !currentDoctor) return;
    const result = await toggleFavourite(service, currentDoctor);
    if (!result.ok) return showError(result);
    const { collectId = '' } = result.data ?? {};
    setDoctorUpdate({
      originalDoctor: doctor,
      currentDoctor: { ...currentDoctor, collectFlag: !currentDoctor.collectFlag, collectId },
    });
  });
  return [!!currentDoctor?.collectFlag, toggle];
}
