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
    /** One order, those of a consultation, or what the host names. */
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
    /** The record of a consultation, or the one that the host names. */
    MedicineRecordPage: { visitItem?: object } | undefined;
    InspectionListPage: undefined;
    InspectionDetailPage: { item?: { orderId: string } } | undefined;
    ConsigneeAddressListPage: {
      titleName?: AddressKind;
      /** What was chosen before, where the caller keeps it. */
      chosen?: ReceiveAddress;
      /** Gets the chosen address; nothing when the one chosen before no longer holds, or may not. */
      callBack(address?: ReceiveAddress): void;
    };
    EditConsigneeAddressPage: {
      titleName?: AddressKind;
      params?: ReceiveAddress;
      /** Gets what is chosen by who looks whether a new address has arrived. */
      callBack(address: ReceiveAddress): void;
    };
    ChooseConsigneeAddressPage: { titleName?: AddressKind; callBack(place: PoiItem): void };
    ChooseCityListPage: { locationInfo: string; callBack(city: string): void };
  }
}

const screen = screensOf(() => import('./screens'));

/** The address book, for whatever is sent or done at home. */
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

/** What follows a consultation. */
export const orderRoutes = {
  InternetPrescriptionPage: screen('InternetPrescriptionPage'),
  InspectionListPage: screen('InspectionListPage'),
  InspectionDetailPage: screen('InspectionDetailPage'),
  ...prescriptionOrderRoutes,
  ...medicineRecordRoutes,
} satisfies Routes;
