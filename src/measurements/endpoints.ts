import { defineEndpoints } from '../trelliskit/service/endpoints';

export const measurementEndpoints = defineEndpoints({
  rows: {
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
    AddBloodRessure: ['/healthrecord/bloodpressure/addbloodpressure', '2.0.0'],
    DeleteBloodPressure: ['/healthrecord/bloodpressure/deletebloodpressure', '2.0.0'],
    GetBloodPressureByPage: ['/healthrecord/bloodpressure/getbloodpressurebypage', '2.0.0'],
    GetBloodPressureInfo: ['/healthrecord/bloodpressure/getbloodpressureinfo', '2.0.0'],
    UpdateBloodPressure: ['/healthrecord/bloodpressure/updatabloodpressure', '2.0.0'],
    BindPressureDevice: ['/healthrecord/bloodpressure/bindpressuredevice', '2.0.0'],
    GetBindPressureDevInfo: ['/healthrecord/bloodpressure/getbindpressuredeviceinfo', '2.0.0'],
    GetMeasureData: ['/healthrecord/bloodpressure/getmeasuredata', '2.0.0'],
    GetUsedBtn: ['/healthrecord/bloodpressure/getusedbtn', '2.0.0'],
    UnBindPressureDev: ['/healthrecord/bloodpressure/unbindpressuredevice', '2.0.0'],
    AddBloodSugar: ['/healthrecord/bloodsugar/addbloodsugar', '2.0.0'],
    DeleteBloodSugar: ['/healthrecord/bloodsugar/deletebloodsugar', '2.0.0'],
    GetBloodSugarByPage: ['/healthrecord/bloodsugar/getbloodsugarbypage', '2.0.0'],
    GetBloodSugarInfo: ['/healthrecord/bloodsugar/getbloodsugarinfo', '2.0.0'],
    UpdateBloodSugar: ['/healthrecord/bloodsugar/updatabloodsugar', '2.0.0'],
    HealthRecord: ['/healthrecord/bloodpressure/queryhealthrecord', '2.0.0'],
    AddTemperature: ['/healthrecord/temperaturerecord/add', '2.0.0'],
    DeleteTemperature: ['/healthrecord/temperaturerecord/delete', '2.0.0'],
    GetTemperaturebypage: ['/healthrecord/temperaturerecord/getbypage', '2.0.0'],
    GetlatestTemperature: ['/healthrecord/temperaturerecord/getlatest', '2.0.0'],
    UpdateTemperature: ['/healthrecord/temperaturerecord/update', '2.0.0'],
  },
  editions: { RILOM: { GetMemberList: '2.0.2' } },
});
