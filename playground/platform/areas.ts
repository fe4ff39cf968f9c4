import { areaEndpoints } from '../../src/trelliskit/service/kitEndpoints';
import type { PlatformHandlers } from './handlers';

/** Provinces with their cities and districts. One city has no districts. */
const areas: Record<string, Record<string, string>> = {
  北京市: {
    北京市: '东城区 西城区 朝阳区 丰台区 石景山区 海淀区 门头沟区 房山区 通州区 顺义区 昌平区 大兴区',
  },
  吉林省: { 长春市: '南关区 宽城区 朝阳区 二道区 绿园区', 延边朝鲜族自治州: '延吉市 图们市 敦化市 珲春市' },
  江苏省: { 南京市: '玄武区 秦淮区 建邺区 鼓楼区 浦口区', 苏州市: '姑苏区 虎丘区 吴中区 相城区' },
  广东省: { 广州市: '荔湾区 越秀区 海珠区 天河区 白云区', 东莞市: '' },
  新疆维吾尔自治区: { 乌鲁木齐市: '天山区 沙依巴克区 新市区', 巴音郭楞蒙古自治州: '库尔勒市 轮台县 尉犁县' },
};

const numberAreas = (names: string[], parent: string) =>
  names.map((areaName, index) => ({ areaCode: `${parent}${10 + index}`, areaName }));

/**
 * The area lookup operations. An area code joins the two-digit numbers of the province, the city and the district.
 * Numbering starts at 10. For example, "1110" is the first city (10) of the second province (11).
 */
export const areaHandlers: PlatformHandlers = {
  endpoints: areaEndpoints,
  operations: {
    SearchAreas({ parentAreaCode }) {
      const code = String(parentAreaCode);
      const indexes = (code.match(/../g) ?? []).map(pair => Number(pair) - 10);
      const [province, city] = indexes;
      const cities = province === undefined ? undefined : Object.values(areas)[province];
      if (!cities) return numberAreas(Object.keys(areas), '');
      const districts = city === undefined ? Object.keys(cities) : Object.values(cities)[city]?.split(' ');
      return numberAreas(districts?.filter(Boolean) ?? [], code);
    },
  },
};
