export { CategoryDetailListPage } from './CategoryDetailListPage';
export { ItemDetailPage } from './ItemDetailPage';
export { SearchPage } from './SearchPage';
