import { newMemberRoutes } from '../patients';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { ElectronicInvoice } from './invoices/invoice';
import type { PriceItem } from './prices/item';
import type { CostDetailParams, CostQueryContext, Person, ReceiptDetailParams } from './query/records';

export { costEndpoints, invoiceEndpoints, priceEndpoints } from './endpoints';
export { hasInvoiceList } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    QueryCostPage: undefined;
    CostListPage: { visitType: string; hospitalNo: string; memberInfo: Person };
    SelectPersonPage: { data: CostQueryContext; selectedPerson(person: Person): void };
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

const cost = lazyScreens(() => import('./query/screens'));
export const costRoutes = {
  QueryCostPage: lazyScreens(() => import('./query/QueryCostPage'))('QueryCostPage'),
  CostListPage: cost('CostListPage'),
  SelectPersonPage: cost('SelectPersonPage'),
  CostDetailPage: cost('CostDetailPage'),
  NoCostRecordPage: cost('NoCostRecordPage'),
  ReceiptPage: cost('ReceiptPage'),
  ReceiptDetailPage: cost('ReceiptDetailPage'),
  MenReceiptDetailPage: cost('ReceiptDetailPage'),
  ...newMemberRoutes,
} satisfies Routes;

const price = lazyScreens(() => import('./prices/screens'));
export const priceRoutes = {
  QueryPriceCategoryPage: lazyScreens(() => import('./prices/QueryPriceCategoryPage'))(
    'QueryPriceCategoryPage',
  ),
  CategoryDetailListPage: price('CategoryDetailListPage'),
  ItemDetailPage: price('ItemDetailPage'),
  SearchPage: price('SearchPage'),
} satisfies Routes;

const invoice = lazyScreens(() => import('./invoices/screens'));
export const invoiceRoutes = {
  Root: lazyScreens(() => import('./invoices/InvoiceListPage'))('InvoiceListPage'),
  MyInvoiceDetail: invoice('InvoiceDetailPage'),
  MyInvoicePelov: invoice('ServiceAccountPage'),
} satisfies Routes;
