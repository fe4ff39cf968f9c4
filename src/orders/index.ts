import { originalPrescriptionRoutes } from '../reports';
import type { Place } from '../trelliskit/host';
import type { Fields } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { AddressKind, ReceiveAddress } from './addresses/address';

export { fullAddressOf, type ReceiveAddress } from './addresses/address';
export { orderEndpoints } from './endpoints';
export { runsInHostReportViewer } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    InternetPrescriptionPage: undefined;
    /**
     * Shows prescription orders. Pass `item` to show one order, or `visitItem` to show a consultation's orders. If both
     * are omitted, the launch parameters identify the order.
     */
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
    /**
     * Shows the medical record of the consultation `visitItem`. Without `visitItem`, the launch parameters identify the
     * record.
     */
    MedicineRecordPage: { visitItem?: object } | undefined;
    InspectionListPage: undefined;
    InspectionDetailPage: { item?: { orderId: string } } | undefined;
    ConsigneeAddressListPage: {
      titleName?: AddressKind;
      /** The previously selected address, if the caller stores one. */
      chosen?: ReceiveAddress;
      /**
       * Receives the address that the user selects.
       * Also called if the user leaves without selecting and `chosen` needs updating. The argument is then:
       * - `undefined`, if `chosen` was deleted, its `address` field was edited, or the list is out of date;
       * - otherwise, the edited version of `chosen`.
       */
      callBack(address?: ReceiveAddress): void;
    };
    EditConsigneeAddressPage: {
      titleName?: AddressKind;
      params?: ReceiveAddress;
      /**
       * If a request to save a new address gets no response, the user can open the address list to check the result.
       * This callback receives the address that the user selects in that list.
       */
      callBack(address: ReceiveAddress): void;
    };
    ChooseConsigneeAddressPage: { titleName?: AddressKind; callBack(place: Place): void };
    ChooseCityListPage: { locationInfo: string; callBack(city: string): void };
  }
}

const screen = lazyScreens(() => import('./screens'));

/** Address book screens, used for deliveries and home visits. */
export const addressRoutes = {
  ConsigneeAddressListPage: screen('ConsigneeAddressListPage'),
  EditConsigneeAddressPage: screen('EditConsigneeAddressPage'),
  ChooseConsigneeAddressPage: screen('ChooseConsigneeAddressPage'),
  ChooseCityListPage: screen('ChooseCityListPage'),
} satisfies Routes;

export const prescriptionOrderRoutes = {
  PrescriptionDetailPage: lazyScreens(() => import('./prescriptions/PrescriptionDetailPage'))(
    'PrescriptionDetailPage',
  ),
  PayPrescriptionPage: screen('PayPrescriptionPage'),
  ExpressDetailPage: screen('ExpressDetailPage'),
  ...originalPrescriptionRoutes,
  ...addressRoutes,
} satisfies Routes;

export const medicineRecordRoutes = {
  MedicineRecordPage: lazyScreens(() => import('./prescriptions/MedicineRecordPage'))('MedicineRecordPage'),
} satisfies Routes;

/** Screens for the results of a consultation: prescriptions, test and examination orders, and medical records. */
export const orderRoutes = {
  InternetPrescriptionPage: screen('InternetPrescriptionPage'),
  InspectionListPage: screen('InspectionListPage'),
  InspectionDetailPage: screen('InspectionDetailPage'),
  ...prescriptionOrderRoutes,
  ...medicineRecordRoutes,
} satisfies Routes;
