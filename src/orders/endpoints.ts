import { defineEndpoints } from '../trelliskit/service/endpoints';

/**
 * Endpoints for delivery addresses and for what doctors order in consultations: prescriptions, laboratory tests and
 * examinations.
 */
export const orderEndpoints = defineEndpoints({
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

    // The operations below are not called anywhere yet.
    queryorders: ['/furthconsult/applicationorder/queryorders', '2.0.0'],
    Saveorder: ['/furthconsult/recipeorder/saveorder', '2.0.0'],
    Orderlock: ['/furthconsult/recipeorder/orderlock', '2.0.3'],
    changerecipemethod: ['/furthconsult/furthconsult/changerecipemethod', '2.0.0'],
    getmedicalrecordVOMAR: ['/furthconsult/recipeorder/getmedicalrecord', '2.0.2'],
    GetrecipedetailForTIGAM: ['/furthconsult/recipeorder/getrecipedetail', '2.0.2'],
    Getrecipeorderoriginaldetail: ['/furthconsult/recipeorder/getrecipeorderoriginaldetail', '2.0.1'],
    Getrecipereceive: ['/furthconsult/recipeorder/getrecipereceive', '2.0.0'],
    Getreceiveaddresspage: ['/furthconsult/recipeorder/getreceiveaddresspage', '2.0.0'],
    UpdateReceiveAddressPage: ['/furthconsult/recipeorder/updateReceiveAddressPage', '2.0.0'],
    QueryAreacascade: ['/baseinfo/area/areacascade?plat=RN&partner=qv100000&format=json', '1.0.0'],
    PatientmineQueryrote: ['/furthconsult/patientmine/queryrote', '2.0.0'],
    Userconfirm: ['/furthconsult/patientmine/userconfirm', '2.0.0'],
    Getfreat: ['/furthconsult/patientmine/getfreat', '2.0.2'],
    Paymentslippage: ['/furthconsult/patientmine/paymentslippage', '2.0.6'],
    Paymentslipdetail: ['/furthconsult/patientmine/paymentslipdetail', '2.0.7'],
    RecipeorderCharge: ['/furthconsult/recipeorder/charge', '2.0.2'],
    Paybytreatmentno: ['/furthconsult/furthconsult/paybytreatmentno', '2.0.4'],
    Appointchinaumspay: ['/furthconsult/pay/appointchinaumspay', '2.0.0'],
    getorderpaystatus: ['/furthconsult/pay/chinaumsqueryorder', '2.0.0'],
    Risexamclasslist: ['/furthconsult/risreserveappl/risexamclasslist', '2.0.6'],
    queryrisapplinsplist: ['/furthconsult/risreserveappl/queryrisapplinsplist', '2.0.6'],
    queryrisapplinspalllistPid: ['/furthconsult/risreserveappl/queryrisapplinspalllist', '2.0.6'],
    Getrecentappplicationorder: ['/furthconsult/risreserveappl/getrecentappplicationorder', '2.0.6'],
    getappointschedules: ['/furthconsult/risreserveappl/getappointschedules', '2.0.6'],
    makeappointment: ['/furthconsult/risreserveappl/makeappointment', '2.0.6'],
    cancelappointment: ['/furthconsult/risreserveappl/cancelappointment', '2.0.6'],
  },
  editions: {
    VOMAR: { Paymentslipdetail: '2.0.8' },
    PAVEK: { Paymentslipdetail: '2.0.4', Paymentslippage: '2.0.3' },
    TIGAM: { Paymentslipdetail: '2.0.6', Paymentslippage: '2.0.7' },
    RILOM: { Getcomplished: '2.0.2', Queryorderlist: '2.0.3', Queryorderdetail: '2.0.3' },
  },
});
