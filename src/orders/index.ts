import { originalPrescriptionRoutes } from '../reports';
import type { PoiItem } from '../trelliskit/host';
import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { AddressKind, ReceiveAddress } from './addresses/address';

export { homeOf, type ReceiveAddress } from './addresses/address';
export { orderEndpoints } from './endpoints';
export { standsInBrowser } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    InternetPrescriptionPage: undefined;
    /** Shows one order (`item`), a consultation's orders (`visitItem`), or the order in the launch parameters. */
    PrescriptionDetailPage: { visitItem?: Fields; item?: Fields } | undefined;
    PayPrescriptionPage: {
      params: {
        recipeOrderId: string;
        addressInfo: ReceiveAddress;
        drugTotalPrice: unknown;
        expressPrice: unknown;
        payTimeOut: number;
        getDrugWay: string;
        isSubmit: string;
      };
    };
    ExpressDetailPage: { recipeOrderId: string };
    /** Shows the medical record of a consultation (`visitItem`), or the record in the launch parameters. */
    MedicineRecordPage: { visitItem?: object } | undefined;
    InspectionListPage: undefined;
    InspectionDetailPage: { item?: { orderId: string } } | undefined;
    ConsigneeAddressListPage: {
      titleName?: AddressKind;
      /** The previously selected address, if the caller stores one. */
      chosen?: ReceiveAddress;
      /**
       * Receives the address that the user selects. If the user leaves without selecting, the callback receives any
       * edits to the `chosen` address. It receives `undefined` if the `chosen` address was deleted or now has a
       * different location, or if the list is out of date.
       */
      callBack(address?: ReceiveAddress): void;
    };
    EditConsigneeAddressPage: {
      titleName?: AddressKind;
      params?: ReceiveAddress;
      /**
       * Receives the address that the user selects in the address list. The form offers to open that list when a
       * request to save a new address gets no response.
       */
      callBack(address: ReceiveAddress): void;
    };
    ChooseConsigneeAddressPage: { titleName?: AddressKind; callBack(place: PoiItem): void };
    ChooseCityListPage: { locationInfo: string; callBack(city: string): void };
  }
}

const screen = screensOf(() => import('./screens'));

/** Address book screens, used for deliveries and home visits. */
export const addressRoutes = {
  ConsigneeAddressListPage: screen('ConsigneeAddressListPage'),
  EditConsigneeAddressPage: screen('EditConsigneeAddressPage'),
  ChooseConsigneeAddressPage: screen('ChooseConsigneeAddressPage'),
  ChooseCityListPage: screen('ChooseCityListPage'),
} satisfies Routes;

export const prescriptionOrderRoutes = {
  PrescriptionDetailPage: screensOf(() => import('./prescriptions/PrescriptionDetailPage'))(
    'PrescriptionDetailPage',
  ),
  PayPrescriptionPage: screen('PayPrescriptionPage'),
  ExpressDetailPage: screen('ExpressDetailPage'),
  ...originalPrescriptionRoutes,
  ...addressRoutes,
} satisfies Routes;

export const medicineRecordRoutes = {
  MedicineRecordPage: screensOf(() => import('./prescriptions/MedicineRecordPage'))('MedicineRecordPage'),
} satisfies Routes;

/** Screens for the results of a consultation: prescriptions, test and examination orders, and medical records. */
export const orderRoutes = {
  InternetPrescriptionPage: screen('InternetPrescriptionPage'),
  InspectionListPage: screen('InspectionListPage'),
  InspectionDetailPage: screen('InspectionDetailPage'),
  ...prescriptionOrderRoutes,
  ...medicineRecordRoutes,
} satisfies Routes;
