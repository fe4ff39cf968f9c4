// The kit by its names. Screens import the modules themselves, so that a start brings along only what it uses.
export { PubAreaPicker } from '../form/areaPicker';
export { FaceRecognition } from '../host/faceRecognition';
export { LogUtils, Networking } from '../request';
export { CheckServiceTool, HospitalConfig } from '../request/checkService';
export { ValidateTools } from '../rules/validate';
export { LeftBack } from '../screens/header';
export { SeviceConfig } from '../session';
export { AppCode, HospitalNo } from '../session/editions';
export { MutiRowText } from '../views/cutText';
export { EmptyView, LoadingCanBack } from '../views/states';
export { MyWebView } from '../web/htmlView';
export { LiveDetect, LiveDetectTools } from './liveDetect';
export { Loading, LoadingEx } from './loading';
export { SelectMemberRN } from './memberPicker';
export { Permission } from './permission';
export { handlerOnceTap, ToastTool, Utils } from './utils';
export { ModalView, RootWindow, SystemAlert } from './windows';
