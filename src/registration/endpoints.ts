import { endpoints } from '../trelliskit/session/endpoints';

export const registrationEndpoints = endpoints({
  rows: {
    queryfirstvisitconfig: ['/proc/firstvisitconfig/queryfirstvisitconfig', '2.0.1'],
    Judgefirstvisitnumber: ['/proc/firstvisit/judgefirstvisitnumber', '2.0.0'],
    GetfirstvisitByIdcard: ['/proc/firstvisit/getfirstvisitByIdcard', '2.0.0'],
    gettodayusercallnum: ['/img/ocr/gettodayusercallnum', '2.0.0'],
    idcardocr: ['/img/ocr/idcardocr', '2.0.1'],
    Whetherregisterorbinding: ['/proc/firstvisit/whetherregisterorbinding', '2.0.1'],
    Getrealtimedict: ['/baseinfo/qvlibdict/getrealtimedict', '2.0.0'],
    GetSendcode: ['/patientuser/user/sendcode', '2.6.0'],
    GetValidcode: ['/push/sms/validcode', '2.0.0'],
    Uploadfirstvisitpicture: ['/proc/firstvisit/uploadfirstvisitpicture', '2.0.0'],
    Downloadfirstvisitpicture: ['/proc/firstvisit/downloadfirstvisitpicture', '2.0.0'],
    Insertpatientinformation: ['/proc/firstvisit/insertpatientinformation', '2.0.2'],
    Getfirstvisitlist: ['/proc/firstvisit/getfirstvisitlist', '2.0.1'],
    Getfirstvisitdetail: ['/proc/firstvisit/getfirstvisitdetail', '2.0.1'],
    Deletefirstvisit: ['/proc/firstvisit/deletefirstvisit', '2.0.0'],
    getpatientId: ['/proc/firstvisit/getpatientId', '2.0.2'],
  },
  editions: {
    VOMAR: {
      queryfirstvisitconfig: '2.0.0',
      idcardocr: '2.0.0',
      Whetherregisterorbinding: '2.0.0',
      Insertpatientinformation: '2.0.1',
    },
  },
});
