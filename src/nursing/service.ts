import { listParser, numberOf, recordParser, textOf } from '../trelliskit/rules/json';
import { amountOf, formatMoney, sumAmounts } from '../trelliskit/rules/money';

const serviceFieldParsers = {
  serviceId: textOf,
  serviceName: textOf,
  serviceDesc: textOf,
  icon: textOf,
  /** The fee for the nurse's procedures. The call-out fee and the consumables are charged separately. */
  price: textOf,
  visitPrice: textOf,
  baseConsumPrice: textOf,
};
export const parseNursingServices = listParser(recordParser(serviceFieldParsers));
export type NursingServiceItem = ReturnType<typeof parseNursingServices>[number];

export const parseConsumables = listParser(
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
export type NursingConsumable = ReturnType<typeof parseConsumables>[number];

export const parseNursingServiceInfo = recordParser({
  ...serviceFieldParsers,
  serviceSummar: textOf,
  serviceForPeople: textOf,
  serviceRisk: textOf,
  serviceTips: textOf,
  serviceNotice: textOf,
  basicsConsumVo: parseConsumables,
  serviceOperationVos: listParser(
    recordParser({
      operationName: textOf,
      operationUnit: textOf,
      operationNum: textOf,
      operationPrice: textOf,
    }),
  ),
});
export type NursingServiceInfo = ReturnType<typeof parseNursingServiceInfo>;

/** Formats the price per visit, e.g. "¥170.50元/次". Returns an empty string if the price is zero or unknown. */
export function pricePerVisitText({ price, visitPrice, baseConsumPrice }: NursingServiceItem): string {
  const sum = sumAmounts([price, visitPrice, baseConsumPrice || 0]);
  return sum > 0 ? `${formatMoney(sum)}元/次` : '';
}

/** Returns the price of `count` units of a consumable, or NaN if unknown. */
export const priceForQuantity = ({ consumPrice }: NursingConsumable, count: number) =>
  (amountOf(consumPrice) ?? NaN) * count;

/**
 * Returns the total price of a nursing service's basic consumables. Uses `baseConsumPrice` (0 if empty) if the hospital
 * doesn't list the consumables individually. Returns NaN if a price is unknown.
 */
export function basicPackagePriceOf({ basicsConsumVo, baseConsumPrice }: NursingServiceInfo): number {
  if (!basicsConsumVo.length) return sumAmounts([baseConsumPrice || 0]);
  return sumAmounts(basicsConsumVo.map(consumable => priceForQuantity(consumable, consumable.baseNum ?? 1)));
}
