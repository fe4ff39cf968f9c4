import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CONFIRMING, leavesUnpaid, PaidNote, PayWays } from '../../trelliskit/form/payWays';
import { numberOf } from '../../trelliskit/rules/json';
import { money, total } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { useSubmit } from '../../trelliskit/session/hooks';
import { Button, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { CountdownText } from '../../trelliskit/views/countdown';
import { Fact, Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import { usePayment } from '../../trelliskit/with-host/payment';
import { loadDeliveryFee, nothing } from './drugWay';
import { DELIVERY } from './order';

const ways = { weixinPrescription: '微信支付', alipayPrescription: '支付宝' } as const;
type Way = keyof typeof ways;

/** Pays for a prescription by a way of the patient's choice. */
export function PayPrescriptionPage({ route }: ScreenProps<'PayPrescriptionPage'>) {
  const { params } = route.params;
  const { recipeOrderId, addressInfo, drugTotalPrice, payTimeOut, getDrugWay, isSubmit } = params;
  const { ink } = usePalette();
  const leave = useLeave();
  const [way, setWay] = useState<Way>('weixinPrescription');
  const asked = useLoad(
    () =>
      isSubmit === '1' && getDrugWay === DELIVERY
        ? loadDeliveryFee(recipeOrderId, addressInfo.receiveAddressId)
        : nothing(),
    [],
  );
  const fee = asked.data ?? numberOf(params.expressPrice) ?? 0;

  const { pay, paying, isHanded } = usePayment(() => void leave());
  const confirming = isHanded(way, recipeOrderId);
  const back = useSubmit(async () => {
    if (await leavesUnpaid(payTimeOut)) leave();
  });
  useHeader({ title: '在线支付', back: confirming ? undefined : back });
  return (
    <>
      <ScrollPage>
        <Card>
          <Text style={[styles.state, { color: ink }]}>{confirming ? CONFIRMING : '待支付'}</Text>
          {confirming ? (
            <PaidNote />
          ) : (
            <CountdownText
              large
              seconds={payTimeOut}
              before="请在 "
              after=" 内完成支付，超时系统将自动取消"
            />
          )}
        </Card>
        <Card>
          <Heading text="费用明细" />
          <Fact label="药品费" kind="ends">
            {money(drugTotalPrice)}
          </Fact>
          {(getDrugWay === DELIVERY || fee > 0) && (
            <Fact label="配送费" kind="ends">
              {money(fee)}
            </Fact>
          )}
          <Fact label="合计" kind="ends">
            {money(total([drugTotalPrice, fee])) || '--'}
          </Fact>
        </Card>
        {!confirming && <PayWays<Way> ways={ways} chosen={way} choose={setWay} />}
      </ScrollPage>
      {!confirming && (
        <Foot>
          <Button text="立即支付" kind="main" wide disabled={paying} press={() => pay(way, recipeOrderId)} />
        </Foot>
      )}
    </>
  );
}

const styles = StyleSheet.create({ state: { fontSize: 20, lineHeight: 30, fontWeight: '600' } });
