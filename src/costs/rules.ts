import { isEdition, variables } from '../trelliskit/session';
import { isHospital } from '../trelliskit/session/editions';

export const offersInpatientCosts = () => !isEdition('DORAV');

/** VOMAR calls the receipts of a stay its ledger. */
export const callsReceiptsLedger = (visitType: string) =>
  visitType === '1' && isHospital(variables.hospitalNo, 'VOMAR');

/** Some hospitals have to publish their prices, and call the service so. */
export const pricesTitle = () => (isEdition('RUVEM') ? '服务公示' : '价格查询');

/** QUNOR shows all that it publishes of an item, also what it has left empty. */
export const showsWholePriceItem = () => isHospital(variables.hospitalNo, 'QUNOR');

/** PELOV's invoices are looked up in a service account of its own, which one picture leads to. */
export const hasInvoiceList = () => !isEdition('PELOV');
