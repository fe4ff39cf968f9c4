import type { Service } from '../trelliskit/service';
import { byEdition, exceptIn, isHospital } from '../trelliskit/service/editions';

export const offersInpatientCosts = exceptIn('DORAV');

/**
 * Whether the screens use the word "ledger" (流水) instead of "receipt". The VOMAR hospital uses "ledger" when
 * `visitType` is "1", which means an inpatient stay.
 */
export const callsReceiptsLedger = ({ launch }: Service, visitType: string) =>
  visitType === '1' && isHospital(launch.hospitalNo, 'VOMAR');

/** The title of the price list screen: "Service notice" in the RUVEM edition, and "Price enquiry" elsewhere. */
export const pricesTitle = byEdition({ RUVEM: '服务公示' }, '价格查询');

/**
 * Whether the detail screen of a price list item shows the full list of fields, including fields with an empty value.
 * The QUNOR hospital requires the full list.
 */
export const showsWholePriceItem = ({ launch }: Service) => isHospital(launch.hospitalNo, 'QUNOR');

/** Whether the app lists invoices. The PELOV edition shows a QR code for the hospital's WeChat account instead. */
export const hasInvoiceList = exceptIn('PELOV');
