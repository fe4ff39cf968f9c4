export { nativeModules } from '../../../playground/host/modules';
