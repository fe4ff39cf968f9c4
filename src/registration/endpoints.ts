import { defineEndpoints } from '../trelliskit/service/endpoints';

export const registrationEndpoints = defineEndpoints({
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
    Cancelfirstvisit: ['/proc/firstvisit/cancelfirstvisit', '2.0.0'],

    // Operations for breast consultations. No screen uses them yet.
    bc_getvisitreasonlist: ['/quick/consult/breast/getvisitreasonlist', '2.0.0'],
    bc_getbreastconsultorderlist: ['/quick/consult/breast/getbreastconsultorderlist', '2.0.0'],
    bc_getbreastorderinprogress: ['/quick/consult/breast/getbreastorderinprogress', '2.0.0'],
    bc_savebreastconsultorder: ['/quick/consult/breast/savebreastconsultorder', '2.0.0'],
    bc_uploadattach: ['/quick/consult/breast/uploadattach', '2.0.0'],
    bc_querywaitbreastorder: ['/quick/consult/breast/querywaitbreastorder', '2.0.0'],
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
