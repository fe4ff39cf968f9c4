import type { Service } from '../trelliskit/service';
import { byEdition, exceptIn, isHospital } from '../trelliskit/service/editions';

export const offersInpatientCosts = exceptIn('DORAV');

/** VOMAR calls the receipts of a stay its ledger. */
export const callsReceiptsLedger = ({ launch }: Service, visitType: string) =>
  visitType === '1' && isHospital(launch.hospitalNo, 'VOMAR');

/** Some hospitals have to publish their prices, and call the service so. */
export const pricesTitle = byEdition({ RUVEM: '服务公示' }, '价格查询');

/** QUNOR shows all that it publishes of an item, also what it has left empty. */
export const showsWholePriceItem = ({ launch }: Service) => isHospital(launch.hospitalNo, 'QUNOR');

/** PELOV's invoices are looked up in a service account of its own, which one picture leads to. */
export const hasInvoiceList = exceptIn('PELOV');
