import type { ScreenProps } from '../trelliskit/screens/navigation';
import { EntryPage } from './entry/EntryPage';
import { measurementKinds } from './kinds';
import { RecordListPage } from './list/RecordListPage';
import { PatientHealthPage } from './overview/PatientHealthPage';

export { BindDevicePage } from './meter/BindDevicePage';
export { UsingHelpPage } from './meter/UsingHelpPage';
export { HealthRecordsList } from './overview/HealthRecordsList';

export const BloodPressureRecordPage = ({ route }: ScreenProps<'BloodPressureRecordPage'>) => (
  <RecordListPage kind={measurementKinds.pressure} {...route.params} />
);
export const BloodSugarRecordPage = ({ route }: ScreenProps<'BloodSugarRecordPage'>) => (
  <RecordListPage kind={measurementKinds.sugar} {...route.params} />
);
export const TemperatureRecordPage = ({ route }: ScreenProps<'TemperatureRecordPage'>) => (
  <RecordListPage kind={measurementKinds.temperature} {...route.params} />
);

export const AddBloodPressurePage = ({ route }: ScreenProps<'AddBloodPressurePage'>) => (
  <EntryPage kind={measurementKinds.pressure} {...route.params} />
);
export const AddBloodSugarPage = ({ route }: ScreenProps<'AddBloodSugarPage'>) => (
  <EntryPage kind={measurementKinds.sugar} {...route.params} />
);
export const AddTemperaturePage = ({ route }: ScreenProps<'AddTemperaturePage'>) => (
  <EntryPage kind={measurementKinds.temperature} {...route.params} />
);

export const HealthBloodPressureRecord = ({ route }: ScreenProps<'HealthBloodPressureRecord'>) => (
  <PatientHealthPage kind={measurementKinds.pressure} {...route.params} />
);
export const HealthBloodSugarRecord = ({ route }: ScreenProps<'HealthBloodSugarRecord'>) => (
  <PatientHealthPage kind={measurementKinds.sugar} {...route.params} />
);
export const HealthTemperatureRecord = ({ route }: ScreenProps<'HealthTemperatureRecord'>) => (
  <PatientHealthPage kind={measurementKinds.temperature} {...route.params} />
);
