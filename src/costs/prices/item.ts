import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { withCents } from '../../trelliskit/rules/money';

/**
 * An item of the price list. The fields stay unparsed, so that `detailsOf` can tell an empty field from a missing
 * field.
 */
export type PriceItem = Readonly<Record<string, unknown>>;

export const parsePriceItem = (raw: unknown): PriceItem => fieldsOf(raw);

const allFields = [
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

const mainFields = [
  ['价目代码', 'itemCode'],
  ['规格', 'itemStandard'],
  ['价格', 'itemPrice'],
  ['计价单位', 'itemUnit'],
  ['备注', 'remark'],
] as const;

/** Formats a price in yuan. Text that isn't an amount, such as "面议" (negotiable), is returned unchanged. */
const yuanText = (price: unknown) => {
  const amount = withCents(price);
  return amount ? `${amount}元` : textOf(price);
};

/**
 * Returns the rows of an item's detail screen.
 * - If `showsAllFields` is true, returns each field in `allFields` that the item has, even if the value is empty.
 * - If `showsAllFields` is false, returns each field in `mainFields` that the item has, unless the value is '' or 0.
 */
export function detailsOf(item: PriceItem, showsAllFields: boolean): { label: string; detail: string }[] {
  const visibleFields = showsAllFields
    ? allFields.filter(([, field]) => item[field] !== undefined)
    : mainFields.filter(([, field]) => item[field] !== undefined && item[field] !== '' && item[field] !== 0);
  return visibleFields.map(([label, field]) => ({
    label,
    detail: field === 'itemPrice' ? yuanText(item[field]) : textOf(item[field]),
  }));
}
