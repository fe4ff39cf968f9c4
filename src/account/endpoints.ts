import { defineEndpoints } from '../trelliskit/service/endpoints';

/** Operations for changing the account's phone number or password, signing out and closing the account. */
export const accountEndpoints = defineEndpoints({
  rows: {
    SendMessageCode: ['/patientuser/user/sendcode', '2.6.0'],
    ResetPassWord: ['/patientuser/user/resetpassword', '2.0.0'],
    UpdatePhone: ['/patientuser/user/updatephone', '2.0.0'],
    Userloginoff: ['/patientuser/user/userloginoff', '2.0.0'],
    LoginOut: ['/patientuser/user/logout', '2.0.0'],
  },
});

/**
 * Operations for sending and viewing feedback. The services that bind cards and manage members also use these
 * operations.
 */
export const feedbackEndpoints = defineEndpoints({
  rows: {
    QuestionCommonType: ['/feedback/class/getcommonclass', '4.0.0'],
    QuestionTypeDetail: ['/feedback/replytemplate/getquestion', '4.0.0'],
    QuestionType: ['/feedback/class/getfeedclass', '4.0.0'],
    AddFeedBackQustion: ['/feedback/question/add', '2.0.0'],
    GetHospitalcards: ['/appinfo/hospital/hospitalcards', '2.0.1'],
    GetBackMemberList: ['/patientuser/patient/getpatientbindcardlistbyuserid', '2.0.0'],
    QuestionRecoder: ['/feedback/question/list', '2.0.0'],
    QuestionDetail: ['/feedback/question/detail', '2.0.0'],
    QuestionGoOnCommit: ['/feedback/question/addanswer', '2.0.0'],
    QuestionCommitAss: ['/feedback/question/assess', '4.0.0'],
    QuestionAutoFeed: ['/feedback/class/getautofeedclass', '4.0.0'],
  },
});
