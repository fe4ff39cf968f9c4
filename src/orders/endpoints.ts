import { endpoints } from '../trelliskit/session/endpoints';

/** Prescriptions, tests and examinations that were ordered in consultations, and where medicines are delivered to. */
export const orderEndpoints = endpoints({
  rows: {
    Getrecipedetail: ['/furthconsult/furthconsult/getrecipedetail', '2.0.0'],
    nrGetmedicalrecord: ['/furthconsult/medicalrecord/getmedicalrecord', '2.0.0'],
    Getunaccomplished: ['/furthconsult/recipeorder/getunaccomplished', '2.0.3'],
    Getcomplished: ['/furthconsult/recipeorder/getcomplished', '2.0.0'],
    GetPatrecipeorderdetail: ['/furthconsult/recipeorder/getpatrecipeorderdetail', '2.0.0'],
    Cancelorder: ['/furthconsult/recipeorder/cancelorder', '2.0.0'],
    Saverecipeordergetway: ['/furthconsult/recipeorder/saverecipeordergetway', '2.0.0'],
    Getdrugstores: ['/drug/drugstore/getdrugstores', '2.0.1'],
    Queryrote: ['/furthconsult/recipeorder/queryrote', '2.0.1'],
    Querydeliveryamount: ['/furthconsult/recipeorder/querydeliveryamount', '2.0.0'],
    Queryorderlist: ['/furthconsult/applicationorder/queryorderlist', '2.0.0'],
    Queryorderdetail: ['/furthconsult/applicationorder/queryorderdetail', '2.0.0'],
    Patientcancelpay: ['/furthconsult/applpay/patientcancelpay', '2.0.0'],
    OrderPrice: ['/furthconsult/applpay/wechatpay', '2.0.1'],
    Queryreceiveaddresspage: ['/delivery/receiveaddress/queryreceiveaddresspage', '2.0.0'],
    Commintorupdatereceiveaddress: ['/delivery/receiveaddress/commintorupdatereceiveaddress', '2.0.1'],
    Delreceiveaddress: ['/delivery/receiveaddress/delreceiveaddress', '2.0.0'],
    Gettrafficfree: ['/furthnursing/common/gettrafficfree', '4.0.0'],
  },
  editions: {
    RILOM: { Getcomplished: '2.0.2', Queryorderlist: '2.0.3', Queryorderdetail: '2.0.3' },
  },
});
