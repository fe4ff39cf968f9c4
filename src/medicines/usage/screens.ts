export { DrugDetail, MedicineGuideSections } from './DrugDetail';
export { DrugList } from './DrugList';
export { MedicinalHerbDrugDetail } from './MedicinalHerbDrugDetail';
export { MedicineUsage } from './MedicineUsage';
export { UsageDetail, UsageDiscriptionsPage } from './UsageDetail';
