import type { ScreenProps } from '../trelliskit/screens/navigation';
import { EntryPage } from './entry/EntryPage';
import { kinds } from './kinds';
import { RecordListPage } from './list/RecordListPage';
import { PatientHealthPage } from './overview/PatientHealthPage';

export { BindDevicePage } from './meter/BindDevicePage';
export { UsingHelpPage } from './meter/UsingHelpPage';
export { HealthRecordsList } from './overview/HealthRecordsList';

export const BloodPressureRecordPage = ({ route }: ScreenProps<'BloodPressureRecordPage'>) => (
  <RecordListPage kind={kinds.pressure} {...route.params} />
);
export const BloodSugarRecordPage = ({ route }: ScreenProps<'BloodSugarRecordPage'>) => (
  <RecordListPage kind={kinds.sugar} {...route.params} />
);
export const TemperatureRecordPage = ({ route }: ScreenProps<'TemperatureRecordPage'>) => (
  <RecordListPage kind={kinds.temperature} {...route.params} />
);

export const AddBloodPressurePage = ({ route }: ScreenProps<'AddBloodPressurePage'>) => (
  <EntryPage kind={kinds.pressure} {...route.params} />
);
export const AddBloodSugarPage = ({ route }: ScreenProps<'AddBloodSugarPage'>) => (
  <EntryPage kind={kinds.sugar} {...route.params} />
);
export const AddTemperaturePage = ({ route }: ScreenProps<'AddTemperaturePage'>) => (
  <EntryPage kind={kinds.temperature} {...route.params} />
);

export const HealthBloodPressureRecord = ({ route }: ScreenProps<'HealthBloodPressureRecord'>) => (
  <PatientHealthPage kind={kinds.pressure} {...route.params} />
);
export const HealthBloodSugarRecord = ({ route }: ScreenProps<'HealthBloodSugarRecord'>) => (
  <PatientHealthPage kind={kinds.sugar} {...route.params} />
);
export const HealthTemperatureRecord = ({ route }: ScreenProps<'HealthTemperatureRecord'>) => (
  <PatientHealthPage kind={kinds.temperature} {...route.params} />
);
