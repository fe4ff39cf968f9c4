import { costEndpoints, invoiceEndpoints, priceEndpoints } from '../../src/costs/endpoints';
import { readBase64File } from './file';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { pageOf } from './pages';
import { refuse } from './refuse';

const dateBefore = (daysAgo: number) =>
  new Date(Date.UTC(2026, 11, 18) - daysAgo * 86400000).toISOString().slice(0, 10);

/** Returns a visit's total. Every seventh visit has no costs, and one is very expensive. */
function totalCostsOf(index: number): string {
  if (index % 7 === 2) return '0';
  return index === 1 ? '1286043.27' : (7310.4 - index * 61.35).toFixed(2);
}

/** Returns up to three years of visits. */
const createVisits = (visitType: string, patientId: string) =>
  Array.from({ length: visitType === '1' ? 8 : 45 }, (_, index) => ({
    visitDate: dateBefore(index * 23 + 15),
    visitType,
    visitTypeName: visitType === '1' ? '住院' : '门诊',
    totalCosts: totalCostsOf(index),
    hospitalName: index % 4 === 3 ? '示范医院东院区' : '示范医院',
    visitDept: index % 7 === 2 ? '' : ['心血管内科', '心脏大血管外科重症监护病房', '骨科'][index % 3],
    patientId,
    visitId: `V${visitType}-${index}`,
  }));

const sampleCharges = [
  ['阿托伐他汀钙片', '20mg×7片', '西药费', '32.50', '盒', '乙类'],
  ['冠状动脉造影术', '', '检查费', '2860.00', '次', '甲类'],
  ['一次性使用静脉留置针', '22G 直型', '材料费', '15.00', '支', ''],
  ['注射用头孢曲松钠', '1.0g', '西药费', '12.80', '支', '甲类'],
] as const;

/** 300 bill lines, including returns (negative quantities) and fractional quantities. */
const charges = Array.from({ length: 300 }, (_, index) => {
  const [itemName, itemSpec, classOnRcpt, price, units, specialClass] =
    sampleCharges[index % sampleCharges.length] ?? sampleCharges[0];
  const quantity = [2, 1, -3, 2, 0.5, 1.5, -0.5][index % 7] ?? 1;
  const costs = (Number(price) * quantity).toFixed(2);
  const chargeFields = { itemName, itemSpec, classOnRcpt, price, units, specialClass };
  return index % 9 === 8
    ? { ...chargeFields, totalCostst: costs, totalAmount: String(quantity) }
    : {
        ...chargeFields,
        costs,
        amount: String(quantity),
        visitSettleDate: `${dateBefore(index % 12)} 08:${String(10 + (index % 50))}:21`,
        medicalInsuranceCode: index % 3 ? '' : `XC10AAA061A0010102${index}`,
      };
});

const summary = ['西药费', '检查费', '材料费', '手术费', '床位费'].map((classOnRcpt, index) => ({
  classOnRcpt,
  totalCostst: (9241.6 - index * 1800.35).toFixed(2),
}));

const samplePrices = [
  ['检查费', '电子胃镜检查', 218, '', '次'],
  ['检查费', '无痛电子胃镜检查（含静脉麻醉）', 680, '', '次'],
  ['检查费', '胃镜下活组织检查术', 96, '', '每个部位'],
  ['手术费', '胃镜下息肉切除术（圈套器法，单个息肉直径大于2cm）', 12580, '', '次'],
  ['材料费', '一次性胃镜活检钳', 128.5, '2.3mm×1600mm', '把'],
  ['手术费', '胃镜下异物取出术', 1260, '', '次'],
  ['手术费', '胃镜下止血术', 860, '', '次'],
  ['西药费', '盐酸利多卡因胶浆', 12.3, '10g:0.2g', '支'],
  ['中成药', '复方丹参滴丸', 27.9, '27mg×180丸', '瓶'],
  ['化验费', '血常规（五分类）', 20, '', '次'],
  ['护理费', '一级护理', 35, '', '日'],
  ['床位费', '三人间床位费', 60, '', '床日'],
] as const;
const itemClasses = ['全部类目', ...new Set(samplePrices.map(([itemClass]) => itemClass))];
const priceItems = Array.from({ length: 2000 }, (_, index) => {
  const round = Math.floor(index / samplePrices.length);
  const [itemClass, itemName, price, itemStandard, itemUnit] =
    samplePrices[index % samplePrices.length] ?? samplePrices[0];
  return {
    itemClass,
    itemName: itemName + (round || ''),
    itemCode: `F${100000 + index}`,
    itemStandard,
    itemUnit,
    itemPrice: index === 15 ? 0 : price + round * 0.125,
    remark: index % 10 ? '' : '节假日同价',
  };
});

/**
 * Returns a member's card number, or '' if the member has no card. The sample visits use this number as `patientId`.
 */
const cardNumberOf = (pid: unknown, members: readonly { pid: string; cardNo?: string }[]) =>
  members.find(member => member.pid === pid)?.cardNo ?? '';

const listPrices: OperationHandler = ({ itemClass, itemName, ...paging }) =>
  pageOf(
    priceItems.filter(
      item =>
        (!itemClass || item.itemClass === itemClass) &&
        (!itemName || item.itemName.includes(String(itemName))),
    ),
    paging,
  );

export const costHandlers: PlatformHandlers = {
  endpoints: costEndpoints,
  operations: {
    Getcliniccharges: ({ visitType, pid, ...paging }, { members }) => {
      const patientId = cardNumberOf(pid, members);
      return pageOf(patientId ? createVisits(String(visitType), patientId) : [], paging);
    },
    Getchargedetail: ({ patientId, ...paging }) =>
      patientId ? pageOf(charges, paging) : refuse('缺少患者ID'),
    Getchargesummary: paging => pageOf(summary, paging),
    GetChargeRcptList: ({ visitId, visitSettleDate, ...paging }) =>
      pageOf(
        Array.from({ length: 3 }, (_, index) => ({
          rcptNo: `P2026${String(visitId).replace(/\D/g, '')}00${index}`,
          totalCosts: ['2860.00', '139.90', '-45.00'][index],
          visitSettleDate:
            index === 1 && String(visitId).endsWith('3') ? '' : `${visitSettleDate} 16:2${index}:08`,
          visitDate: visitSettleDate,
          visitId,
        })),
        paging,
      ),
  },
};

export const priceHandlers: PlatformHandlers = {
  endpoints: priceEndpoints,
  operations: { QueryItemClass: () => itemClasses, QueryItemCode: listPrices },
};

export const invoiceHandlers: PlatformHandlers = {
  endpoints: invoiceEndpoints,
  operations: {
    electronicinvoicelist: (_, { members }) =>
      Array.from({ length: members.length ? 10 : 0 }, (_, index) => ({
        receiptId: `E2026${index}`,
        payAmount: index === 9 ? 345.5 : (12.5 + index * 37).toFixed(2),
        payTime: `${dateBefore(index * 11)} 10:24:31`,
        receiptQrCode: readBase64File('invoice.jpg'),
      })),
  },
};
