import { listParser, numberOf, recordParser, textOf } from '../trelliskit/rules/json';
import { amountOf, formatMoney, total } from '../trelliskit/rules/money';

const offered = {
  serviceId: textOf,
  serviceName: textOf,
  serviceDesc: textOf,
  icon: textOf,
  /** The fee for the nurse's procedures. The call-out fee and the consumables are charged separately. */
  price: textOf,
  visitPrice: textOf,
  baseConsumPrice: textOf,
};
export const readServices = listParser(recordParser(offered));
export type NursingServiceItem = ReturnType<typeof readServices>[number];

/** Parses a list of nursing consumables. */
export const readConsumables = listParser(
  recordParser({
    consumId: textOf,
    counsumName: textOf,
    sonsumCompany: textOf,
    consumSpecs: textOf,
    consumModel: textOf,
    baseNum: numberOf,
    consumUnit: textOf,
    consumPrice: textOf,
  }),
);
export type NursingConsumable = ReturnType<typeof readConsumables>[number];

export const readServiceInfo = recordParser({
  ...offered,
  serviceSummar: textOf,
  serviceForPeople: textOf,
  serviceRisk: textOf,
  serviceTips: textOf,
  serviceNotice: textOf,
  basicsConsumVo: readConsumables,
  serviceOperationVos: listParser(
    recordParser({
      operationName: textOf,
      operationUnit: textOf,
      operationNum: textOf,
      operationPrice: textOf,
    }),
  ),
});
export type NursingServiceInfo = ReturnType<typeof readServiceInfo>;

/** Formats the price per visit, e.g. "¥170.50元/次". Returns an empty string if the price is zero or unknown. */
export function pricePerVisit({ price, visitPrice, baseConsumPrice }: NursingServiceItem): string {
  const sum = total([price, visitPrice, ...(baseConsumPrice ? [baseConsumPrice] : [])]);
  return sum > 0 ? `${formatMoney(sum)}元/次` : '';
}

/** Returns the price of `count` units of a consumable, or NaN if unknown. */
export const priceOfPieces = ({ consumPrice }: NursingConsumable, count: number) =>
  (amountOf(consumPrice) ?? NaN) * count;

/**
 * Returns the total price of a nursing service's basic consumables. Uses `baseConsumPrice` (0 if empty) if the hospital
 * doesn't list the consumables individually. Returns NaN if a price is unknown.
 */
export const basicsPrice = ({ basicsConsumVo, baseConsumPrice }: NursingServiceInfo) =>
  basicsConsumVo.length
    ? total(basicsConsumVo.map(row => priceOfPieces(row, row.baseNum ?? 1)))
    : total(baseConsumPrice ? [baseConsumPrice] : []);
