export { NearByHospitalsRILOM } from './NearByHospitalsRILOM';
export { NearHosPage } from './NearHosPage';
