// The kit by its names. Screens import the modules themselves, so that a start brings along only what it uses.
export { PubAreaPicker } from './areaPicker';
export { CheckServiceTool, HospitalConfig } from './checkService';
export { MutiRowText } from './cutText';
export { AppCode, HospitalNo } from './editions';
export { FaceRecognition } from './faceRecognition';
export { LeftBack } from './header';
export { MyWebView } from './htmlView';
export { LiveDetect, LiveDetectTools } from './liveDetect';
export { Loading, LoadingEx } from './loading';
export { SelectMemberRN } from './memberPicker';
export { Permission } from './permission';
export { LogUtils, Networking } from './request';
export { SeviceConfig } from './session';
export { handlerOnceTap, ToastTool, Utils } from './utils';
export { ValidateTools } from './validate';
export { EmptyView, LoadingCanBack } from './views';
export { ModalView, RootWindow, SystemAlert } from './windows';
