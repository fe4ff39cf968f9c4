import { defineEndpoints, reportServer } from '../trelliskit/service/endpoints';

/** Operations for medicine usage instructions and nearby pharmacies. */
export const medicineEndpoints = defineEndpoints({
  server: reportServer,
  rows: {
    UsageInfo: ['/case/outhosmedicine/detailmedicine', '2.0.1'],
    kGetSpecialDrugList: ['/case/specialdrugs/getspecialdruglist?', '2.0.0'],
    kGetSpecialDrugDetail: ['/case/specialdrugs/getspecialdrugdetail?', '2.0.0'],
    getdrugstores: ['/drug/drugstore/getdrugstores', '2.0.6'],
  },
});
