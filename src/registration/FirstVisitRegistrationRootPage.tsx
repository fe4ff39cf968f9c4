import { useEffect } from 'react';
import { View } from 'react-native';
import { call } from '../trelliskit/request';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../trelliskit/views/states';
import { RegistrationPeopleType, readConfig, registrations, wantsPhotos } from './registration';

/** Asks how the hospital registers new patients, and gives way to the first step. */
export function FirstVisitRegistrationRootPage({
  route,
}: ScreenProps<'FirstVisitRegistrationRootPage_VEKOR'>) {
  const { hospitalNo, patient } = route.params;
  const open = useOpen();
  useHeader({ title: '首诊建档' });
  const load = useLoad(
    () => call(registrations.queryfirstvisitconfig, { hospitalNo }, { read: readConfig }),
    [hospitalNo],
  );
  const config = load.data;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the hospital's way is known
  useEffect(() => {
    if (!config) return;
    const registration = { hospitalNo, patient, config, type: RegistrationPeopleType.Adult };
    if (wantsPhotos(registration)) open('UploadingCertificate_VEKOR', { registration }, { instead: true });
    else open('FirstVisitRegistration_VEKOR', { registration, photos: [] }, { instead: true });
  }, [config]);
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {() => <View />}
    </Loaded>
  );
}
