// Re-exports parts of the kit under their established names. Screens import the individual modules instead of this
// file, so that a service loads only the code it needs.
export { PubAreaPicker } from '../form/areaPicker';
export { LogUtils, Networking } from '../request';
export { LeftBack } from '../screens/header';
export { EmptyView, LoadingCanBack } from '../screens/states';
export { CheckServiceTool, HospitalConfig } from '../service/checkService';
export { AppCode, HospitalNo } from '../service/editions';
export { MutiRowText } from '../views/expandableText';
export { MyWebView } from '../web/htmlView';
export { FaceRecognition } from '../with-host/faceRecognition';
export { LiveDetect, LiveDetectTools } from '../with-host/liveDetect';
export { Loading, LoadingEx } from './loading';
export { SelectMemberRN } from './memberPicker';
export { CountdownText, PayModeModal, YesNoSelector } from './paying';
export { Permission } from './permission';
export { handlerOnceTap, SeviceConfig, ToastTool, Utils, ValidateTools } from './utils';
export { ModalView, RootWindow, SystemAlert } from './windows';
