import { hasInvoiceList, invoiceEndpoints, invoiceRoutes } from '../costs';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'MyInvoice',
  endpoints: [invoiceEndpoints],
  prepare: ({ launch }) => {
    launch.serviceCode = launch.moduleName;
  },
  routes: invoiceRoutes,
  initialRoute: service =>
    hasInvoiceList(service) ? undefined : { name: 'MyInvoicePelov', params: undefined },
  usagePage: ({ name }) => `RN_MyInvoice_${name}`,
  firstUsagePage: 'RN_MyInvoice_RootPage',
});
