import type { ScreenProps } from '../trelliskit/screens/navigation';
import { EntryPage } from './entry/EntryPage';
import { kinds } from './kinds';
import { RecordListPage } from './list/RecordListPage';

export { BindDevicePage } from './meter/BindDevicePage';
export { UsingHelpPage } from './meter/UsingHelpPage';
export { HealthRecordPage } from './overview/HealthRecordPage';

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
