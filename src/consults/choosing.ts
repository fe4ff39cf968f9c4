export { CreateNewCounseltantPage, EditCounseltantInfoPage } from './members/forms';
export { SelectCounseltantsPage } from './members/SelectCounseltantsPage';
export { RootRecord } from './records/RootRecord';
export { SelectReport } from './records/SelectReport';
