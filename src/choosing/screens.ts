export { CreateNewCounseltantPage } from './members/CreateNewCounseltantPage';
export { EditCounseltantInfoPage } from './members/EditCounseltantInfoPage';
export { SelectCounseltantsPage } from './members/SelectCounseltantsPage';
export { Questionnaire } from './Questionnaire';
export { ReportClassPage } from './records/Documents';
export { RootRecord, SimpleVisitRecordTabList } from './records/RootRecord';
export { SelectReport } from './records/SelectReport';
