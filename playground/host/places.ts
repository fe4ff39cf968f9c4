import type { Place } from '../../src/trelliskit/host';

const names = ['云栖', '春和', '柳荫', '江湾', '百福', '清塘', '丽景', '石桥'];
const kinds = ['花园', '里小区', '社区卫生服务站', '商业中心', '幼儿园', '公园', '大厦'];

const places: Place[] = kinds.flatMap((kind, row) =>
  names.map((name, column) => ({
    uid: `${row}-${column}`,
    gridcode: '2',
    name: `${name}${kind}`,
    address: `${name}路${row * 20 + column + 1}号`,
    province: '东岭省',
    city: '云溪市',
    district: column % 2 ? '城北区' : '城东区',
    location: { latitude: `${31.3 + row / 100}`, longitude: `${120.6 + column / 100}` },
  })),
);

const PAGE_SIZE = 20;

/**
 * Returns one page of the places whose name contains `keywords`. Every place matches if `keywords` is empty or equals
 * `city`.
 */
export function findPlaces({ page, keywords, city }: { page: number; keywords: string; city: string }) {
  const matches = keywords === city ? places : places.filter(({ name }) => name.includes(keywords));
  return matches.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
}
