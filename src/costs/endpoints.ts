import { defineEndpoints } from '../trelliskit/service/endpoints';

export const costEndpoints = defineEndpoints({
  rows: {
    Getcliniccharges: ['/proc/getcliniccharges', '2.0.0'],
    Getchargesummary: ['/proc/getchargesummarynew', '2.0.0'],
    Getchargedetail: ['/proc/getchargedetail', '2.0.0'],
    GetChargeRcptList: ['/proc/getChargeRcptList', '2.0.0'],
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
  },
});

export const priceEndpoints = defineEndpoints({
  rows: {
    QueryItemClass: ['/case/item/queryitemclass', '2.0.1'],
    QueryItemCode: ['/case/item/queryitemcode', '2.0.1'],
  },
});

export const invoiceEndpoints = defineEndpoints({
  rows: { electronicinvoicelist: ['/furthconsultruvemyy/furthconsult/electronicinvoicelist', '4.0.0'] },
});
