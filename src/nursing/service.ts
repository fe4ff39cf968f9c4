import { eachOf, numberOf, recordOf, textOf } from '../trelliskit/rules/json';
import { amountOf, money, total } from '../trelliskit/rules/money';

const offered = {
  serviceId: textOf,
  serviceName: textOf,
  serviceDesc: textOf,
  icon: textOf,
  /** Of the nurse's work; the visit itself and what is used come on top. */
  price: textOf,
  visitPrice: textOf,
  baseConsumPrice: textOf,
};
export const readServices = eachOf(recordOf(offered));
export type NursingServiceItem = ReturnType<typeof readServices>[number];

/** Something that a nurse uses up. */
export const readConsumables = eachOf(
  recordOf({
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

export const readServiceInfo = recordOf({
  ...offered,
  serviceSummar: textOf,
  serviceForPeople: textOf,
  serviceRisk: textOf,
  serviceTips: textOf,
  serviceNotice: textOf,
  basicsConsumVo: readConsumables,
  serviceOperationVos: eachOf(
    recordOf({ operationName: textOf, operationUnit: textOf, operationNum: textOf, operationPrice: textOf }),
  ),
});
export type NursingServiceInfo = ReturnType<typeof readServiceInfo>;

/** As "¥170.50元/次"; nothing for a service that costs nothing or doesn't say it. */
export function pricePerVisit({ price, visitPrice, baseConsumPrice }: NursingServiceItem): string {
  const sum = total([price, visitPrice, ...(baseConsumPrice ? [baseConsumPrice] : [])]);
  return sum > 0 ? `${money(sum)}元/次` : '';
}

/** What some pieces cost; NaN when that isn't known. */
export const priceOfPieces = ({ consumPrice }: NursingConsumable, count: number) =>
  (amountOf(consumPrice) ?? NaN) * count;

/** What the basic package of a service costs; NaN when that isn't known. Not every hospital lists what is in it. */
export const basicsPrice = ({ basicsConsumVo, baseConsumPrice }: NursingServiceInfo) =>
  basicsConsumVo.length
    ? total(basicsConsumVo.map(row => priceOfPieces(row, row.baseNum ?? 1)))
    : total(baseConsumPrice ? [baseConsumPrice] : []);
