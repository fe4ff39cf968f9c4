export { CategoryDetailListPage } from './CategoryDetailListPage';
export { ItemDetailPage } from './ItemDetailPage';
export { QueryPriceCategoryPage } from './QueryPriceCategoryPage';
export { SearchPage } from './SearchPage';
