import { INPATIENT } from '../trelliskit/rules/visit';
import type { Service } from '../trelliskit/service';
import { byEdition, exceptEditions, isHospital } from '../trelliskit/service/editions';

export const offersInpatientCosts = exceptEditions('DORAV');

/** Whether the screens say "ledger" (流水) instead of "receipt". The VOMAR hospital uses this word for inpatient stays. */
export const usesLedgerWording = ({ launch }: Service, visitType: string) =>
  visitType === INPATIENT && isHospital(launch.hospitalNo, 'VOMAR');

/** The title of the price list screen: "Service notice" in the RUVEM edition, and "Price enquiry" elsewhere. */
export const pricesTitle = byEdition({ RUVEM: '服务公示' }, '价格查询');

/**
 * Whether a price item's detail screen shows all its fields, even empty ones, instead of just the main fields. The
 * QUNOR hospital requires this.
 */
export const showsAllPriceFields = ({ launch }: Service) => isHospital(launch.hospitalNo, 'QUNOR');

/** Whether the app lists invoices. The PELOV edition shows the QR code of a WeChat account for invoices instead. */
export const hasInvoiceList = exceptEditions('PELOV');
