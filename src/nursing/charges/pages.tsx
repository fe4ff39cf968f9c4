import { type Fields, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf, formatMoney, formatPrice, sumAmounts } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { nursingOperations } from '../operations';
import type { NursingConsumable } from '../service';
import { type ChargeRow, ChargeTable } from './ChargeTable';

const productCellsOf = (consumable: Omit<NursingConsumable, 'consumId' | 'baseNum'>) => [
  [consumable.counsumName, consumable.sonsumCompany],
  [consumable.consumSpecs, consumable.consumModel],
];

/** Lists the consumables in a nursing service's basic package, which is part of every order for that service. */
export function ChooseBasicPackagePage({ route }: ScreenProps<'ChooseBasicPackagePage'>) {
  const { item: nursingService, basicPrice } = route.params;
  useHeader({ title: `${nursingService.serviceName}耗材基础包` });
  const rows = nursingService.basicsConsumVo.map(
    (consumable): ChargeRow => [
      ...productCellsOf(consumable),
      [`${consumable.baseNum ?? ''}${consumable.consumUnit}`],
      [formatMoney(consumable.consumPrice)],
    ],
  );
  return (
    <ScrollPage>
      <ChargeTable kind="consumables" rows={rows} total={basicPrice || undefined} />
    </ScrollPage>
  );
}

/** Lists the procedures that make up a nursing service. */
export function CostConsumablesPackagePage({ route }: ScreenProps<'CostConsumablesPackagePage'>) {
  const { item: nursingService } = route.params;
  useHeader({ title: nursingService.serviceName });
  const rows = nursingService.serviceOperationVos.map(
    (procedure): ChargeRow => [
      [procedure.operationName],
      [procedure.operationUnit],
      [procedure.operationNum],
      [formatMoney(procedure.operationPrice)],
    ],
  );
  return (
    <ScrollPage>
      <ChargeTable kind="procedures" rows={rows} total={amountOf(nursingService.price) || undefined} />
    </ScrollPage>
  );
}

const parseCharges = recordParser({
  consumDetailVos: listParser(
    recordParser({
      counsumName: textOf,
      sonsumCompany: textOf,
      consumSpecs: textOf,
      consumModel: textOf,
      consumNum: textOf,
      consumUnit: textOf,
      consumPrice: textOf,
      totleFree: amountOf,
    }),
  ),
  operationDetailVos: listParser(
    recordParser({
      operatioName: textOf,
      operatioUnit: textOf,
      operatioNum: textOf,
      operatioPrice: textOf,
      totleFree: amountOf,
    }),
  ),
});
type Charges = ReturnType<typeof parseCharges>;

const useCharges = (fields: Fields): Load<Charges> => {
  const { call } = useService();
  return useLoad(() => call(nursingOperations.NQueryconsumedetail, fields, { parse: parseCharges }), []);
};

const priceCellOf = (amount: string) => [formatPrice(amount)];
const consumableRowsOf = ({ consumDetailVos }: Charges) =>
  consumDetailVos.map(
    (consumable): ChargeRow => [
      ...productCellsOf(consumable),
      [`${consumable.consumNum}${consumable.consumUnit}`],
      priceCellOf(consumable.consumPrice),
    ],
  );
const procedureRowsOf = ({ operationDetailVos }: Charges) =>
  operationDetailVos.map(
    (procedure): ChargeRow => [
      [procedure.operatioName],
      [procedure.operatioUnit],
      [procedure.operatioNum],
      priceCellOf(procedure.operatioPrice),
    ],
  );
const totalOf = (rows: readonly { totleFree?: number }[]) =>
  rows.length ? sumAmounts(rows.map(({ totleFree }) => totleFree)) : undefined;

const packageNames: Record<number, string> = { 1: '耗材基础包', 2: '耗材拓展包' };

/**
 * Lists one group of an order's consumables. `consumType` is 1 for the basic package, 2 for the optional package, and 3
 * for extra consumables, which are billed as a surcharge.
 */
export function ConsumablesPackageDetialPage({ route }: ScreenProps<'ConsumablesPackageDetialPage'>) {
  const { data: order, consumType } = route.params;
  const { orderId, serviceName } = order;
  useHeader({ title: `${serviceName}${packageNames[consumType] ?? '耗材补充包'}` });
  const charges = useCharges({ orderId, consumType });
  return (
    <Loaded load={charges}>
      {loadedCharges => (
        <ScrollPage load={charges}>
          <ChargeTable
            kind="consumables"
            rows={consumableRowsOf(loadedCharges)}
            total={totalOf(loadedCharges.consumDetailVos)}
          />
        </ScrollPage>
      )}
    </Loaded>
  );
}

/**
 * Lists an order's booked procedures if `consumType` is 4. Otherwise lists the extra procedures, which are billed as a
 * surcharge.
 */
export function CostConsumablesPackageDetialPage({ route }: ScreenProps<'CostConsumablesPackageDetialPage'>) {
  const { data: order, consumType } = route.params;
  const showsBookedProcedures = consumType === 4;
  useHeader({ title: showsBookedProcedures ? '操作技术费' : '操作技术费(补充)' });
  const charges = useCharges({ orderId: order.orderId, createType: showsBookedProcedures ? '1' : '2' });
  return (
    <Loaded load={charges}>
      {loadedCharges => (
        <ScrollPage load={charges}>
          <ChargeTable
            kind="procedures"
            rows={procedureRowsOf(loadedCharges)}
            total={totalOf(loadedCharges.operationDetailVos)}
          />
        </ScrollPage>
      )}
    </Loaded>
  );
}

/** Lists all surcharges of an order. */
export function SuppConsumablesPackageDetialPage({ route }: ScreenProps<'SuppConsumablesPackageDetialPage'>) {
  useHeader({ title: '补充项目总费用' });
  const charges = useCharges({ orderId: route.params.data.orderId, consumType: '3', createType: '2' });
  return (
    <Loaded load={charges} emptyView={<EmptyView />}>
      {loadedCharges => {
        const consumablesTotal = totalOf(loadedCharges.consumDetailVos) ?? 0;
        const proceduresTotal = totalOf(loadedCharges.operationDetailVos) ?? 0;
        return (
          <ScrollPage load={charges}>
            <Heading text="拓展耗材费(补交)" />
            <ChargeTable
              kind="consumables"
              rows={consumableRowsOf(loadedCharges)}
              total={consumablesTotal}
              totalLabel="耗材合计："
            />
            <Heading text="操作技术费(补交)" />
            <ChargeTable
              kind="procedures"
              rows={procedureRowsOf(loadedCharges)}
              total={proceduresTotal}
              totalLabel="操作费合计："
            />
            <Heading text={`费用合计：${formatMoney(consumablesTotal + proceduresTotal) || '--'}`} />
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}
