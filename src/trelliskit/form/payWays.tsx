import { ask } from '../overlay';
import { Card } from '../views';
import { Heading } from '../views/facts';
import { Choice } from '.';

interface PayWaysProps<W extends string> {
  /** What the host is asked for, each with its name. */
  ways: Record<W, string>;
  chosen: W;
  choose(way: W): void;
}

/** Lets the patient choose how to pay. */
export const PayWays = <W extends string>({ ways, chosen, choose }: PayWaysProps<W>) => (
  <Card>
    <Heading text="请选择支付方式" />
    {(Object.keys(ways) as W[]).map(way => (
      <Choice key={way} text={ways[way]} chosen={way === chosen} choose={() => choose(way)} />
    ))}
  </Card>
);

/** Asks who leaves without having paid, and says how long there is still time. */
export async function leavesUnpaid(seconds: number): Promise<boolean> {
  const left = seconds < 60 ? `${seconds}s` : `${Math.floor(seconds / 60)}分钟`;
  const title = `订单需在${left}内完成支付，超时自动取消，确定离开`;
  return (await ask({ title, buttons: ['取消', '确定'] })) === 1;
}
