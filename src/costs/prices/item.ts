import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { withCents } from '../../trelliskit/rules/money';

/**
 * An item of the price list. The fields stay unparsed, so that `factsOf` can tell an empty field from a missing field.
 */
export type PriceItem = Readonly<Record<string, unknown>>;

export const readItem = (raw: unknown): PriceItem => fieldsOf(raw);

const everything = [
  ['费用规格', 'itemStandard'],
  ['单位', 'itemUnit'],
  ['项目单价', 'itemPrice'],
  ['项目编码', 'itemCode'],
  ['剂型', 'doseType'],
  ['收费项目等级', 'feeItemLavel'],
  ['备注说明', 'remark'],
  ['收费依据', 'feeBasis'],
  ['生产厂家', 'manu'],
  ['医保编号', 'insuranceNo'],
  ['医保类型', 'chargeType'],
  ['项目内涵', 'itemConnotation'],
] as const;

const whatMatters = [
  ['价目代码', 'itemCode'],
  ['规格', 'itemStandard'],
  ['价格', 'itemPrice'],
  ['计价单位', 'itemUnit'],
  ['备注', 'remark'],
] as const;

/** Formats a price in yuan. Text that isn't an amount, such as "面议" (negotiable), is returned unchanged. */
const inYuan = (price: unknown) => {
  const amount = withCents(price);
  return amount ? `${amount}元` : textOf(price);
};

/**
 * Returns the rows of an item's detail screen.
 * - If `whole` is true, returns each field in `everything` that the item has, even if the value is empty.
 * - If `whole` is false, returns each field in `whatMatters` that the item has, unless the value is '' or 0.
 */
export function factsOf(item: PriceItem, whole: boolean): { name: string; detail: string }[] {
  const shown = whole
    ? everything.filter(([, field]) => item[field] !== undefined)
    : whatMatters.filter(([, field]) => item[field] !== undefined && item[field] !== '' && item[field] !== 0);
  return shown.map(([name, field]) => ({
    name,
    detail: field === 'itemPrice' ? inYuan(item[field]) : textOf(item[field]),
  }));
}
