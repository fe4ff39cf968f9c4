import { hasInvoiceList, invoiceEndpoints, invoiceRoutes } from '../costs';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'MyInvoice',
  endpoints: [invoiceEndpoints],
  ready: ({ launch }) => {
    launch.serviceCode = launch.moduleName;
  },
  routes: invoiceRoutes,
  start: service => (hasInvoiceList(service) ? undefined : { name: 'MyInvoicePelov', params: undefined }),
  report: ({ name }) => `RN_MyInvoice_${name}`,
  firstReport: 'RN_MyInvoice_RootPage',
});
