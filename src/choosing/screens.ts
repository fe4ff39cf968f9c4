export { CreateNewCounseltantPage, EditCounseltantInfoPage } from './members/forms';
export { SelectCounseltantsPage } from './members/SelectCounseltantsPage';
export { Questionnaire } from './Questionnaire';
export { RootRecord } from './records/RootRecord';
export { SelectReport } from './records/SelectReport';
