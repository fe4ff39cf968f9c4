import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { ElectronicInvoice } from './invoices/invoice';
import type { PriceItem } from './prices/item';
import type { CostDetailParams, CostQuery, Person, ReceiptDetailParams } from './query/records';

export { costEndpoints, invoiceEndpoints, priceEndpoints } from './endpoints';
export { hasInvoiceList } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    QueryCostPage: undefined;
    CostListPage: { visitType: string; hospitalNo: string; memberInfo: Person };
    SelectPersonPage: { data: CostQuery; selectedPerson(person: Person): void };
    CostDetailPage: { paramsDic: CostDetailParams };
    NoCostRecordPage: { paramsDic: CostDetailParams };
    ReceiptPage: { paramsDic: CostDetailParams };
    ReceiptDetailPage: { paramsDic: ReceiptDetailParams };
    MenReceiptDetailPage: { paramsDic: ReceiptDetailParams };

    QueryPriceCategoryPage: undefined;
    CategoryDetailListPage: { itemClass: string };
    ItemDetailPage: { item: PriceItem };
    SearchPage: undefined;

    /** The invoice list. Several services use the route name `Root` for their first screen. */
    Root: undefined;
    MyInvoiceDetail: { item: ElectronicInvoice };
    MyInvoicePelov: undefined;
  }
}

const costScreen = lazyScreens(() => import('./query/screens'));
export const costRoutes = {
  QueryCostPage: lazyScreens(() => import('./query/QueryCostPage'))('QueryCostPage'),
  CostListPage: costScreen('CostListPage'),
  SelectPersonPage: costScreen('SelectPersonPage'),
  CostDetailPage: costScreen('CostDetailPage'),
  NoCostRecordPage: costScreen('NoCostRecordPage'),
  ReceiptPage: costScreen('ReceiptPage'),
  ReceiptDetailPage: costScreen('ReceiptDetailPage'),
  MenReceiptDetailPage: costScreen('ReceiptDetailPage'),
} satisfies Routes;

const priceScreen = lazyScreens(() => import('./prices/screens'));
export const priceRoutes = {
  QueryPriceCategoryPage: lazyScreens(() => import('./prices/QueryPriceCategoryPage'))(
    'QueryPriceCategoryPage',
  ),
  CategoryDetailListPage: priceScreen('CategoryDetailListPage'),
  ItemDetailPage: priceScreen('ItemDetailPage'),
  SearchPage: priceScreen('SearchPage'),
} satisfies Routes;

const invoiceScreen = lazyScreens(() => import('./invoices/screens'));
export const invoiceRoutes = {
  Root: lazyScreens(() => import('./invoices/InvoiceListPage'))('InvoiceListPage'),
  MyInvoiceDetail: invoiceScreen('InvoiceDetailPage'),
  MyInvoicePelov: invoiceScreen('ServiceAccountPage'),
} satisfies Routes;
