import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Pressable, StyleSheet, View } from 'react-native';
import { consults } from '../../consults';
import { ask, busy, toast } from '../../trelliskit/overlay';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { sexText } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { Button, ButtonRow, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { isShown } from '../apply/questionnaires';
import {
  cancelTypes,
  isCancelled,
  type NursingOrderDetail,
  NursingOrderStatus,
  paymentOf,
  readDetail,
  reasonOfCancelling,
  road,
  stateOf,
} from './order';

const { Unpaid, Owing, Done } = NursingOrderStatus;

/** One visit by a nurse: where it stands, what it costs and what was told before it. */
export function ServiceDetailPage({ route }: ScreenProps<'ServiceDetailPage'>) {
  const open = useOpen();
  const { callback } = route.params ?? {};
  const orderId = route.params?.orderId ?? launchText('orderId');
  useHeader({ title: '服务详情' });
  const order = useLoad(
    () => call(consults.NQuerynusringorderdetail, { orderId }, { read: readDetail }),
    [orderId],
  );
  const changed = () => {
    order.reload();
    callback?.();
  };
  const cancel = useSubmit(async (cancelType: number) => {
    if ((await ask({ title: '是否取消预约？', buttons: ['否', '确定'] })) !== 1) return;
    const { app: appCode, hospitalNo, userId: pUserId } = variables;
    const fields = { appCode, hospitalNo, pUserId, orderId, cancelType };
    const answer = await busy(call(consults.NCancelorder, fields));
    if (!answer.ok) return tell(answer);
    if (!Number(answer.data)) return toast('取消预约失败');
    changed();
  });
  return (
    <Loaded load={order}>
      {data => {
        const { status, isRemark } = data;
        const cancelType = cancelTypes[status];
        const pay = () => open('PayServiceViewPage', { params: paymentOf(data), callBack: changed });
        return (
          <>
            <ScrollPage load={order}>
              <State order={data} pay={pay} />
              <Facts order={data} />
              <Fees order={data} />
              <Answers order={data} />
              <Linked order={data} />
            </ScrollPage>
            {(cancelType || (status === Done && isRemark === '2')) && (
              <Foot>
                <ButtonRow>
                  {cancelType && <Button text="取消预约" wide press={() => cancel(cancelType)} />}
                  {status === Unpaid && <Button text="立即支付" kind="main" wide press={pay} />}
                  {status === Done && (
                    <Button
                      text="评价"
                      kind="main"
                      wide
                      press={() => open('EvaluateNurseServicePage', { params: data, callBack: changed })}
                    />
                  )}
                </ButtonRow>
              </Foot>
            )}
          </>
        );
      }}
    </Loaded>
  );
}

interface OrderProps {
  order: NursingOrderDetail;
}

function State({ order, pay }: OrderProps & { pay(): void }) {
  const open = useOpen();
  const { ink } = usePalette();
  const { status, cost } = order;
  const reason = isCancelled(order) && reasonOfCancelling(order);
  return (
    <Card style={styles.state}>
      <Text style={[styles.title, { color: isCancelled(order) ? colors.third : ink }]}>
        {stateOf(order)[0] || '未定义'}
      </Text>
      {!!reason && <Text style={styles.text}>{reason}</Text>}
      <Road status={status} />
      {status === Owing && (
        <View style={styles.owing}>
          <View style={styles.words}>
            <Text style={styles.text}>补交项目总费用</Text>
            <View style={styles.fee}>
              <Text style={styles.sum}>{`¥${cost.totleFree}`}</Text>
              <More press={() => open('SuppConsumablesPackageDetialPage', { data: order })} />
            </View>
          </View>
          {cost.paymentPayWay === '1' && (
            <View>
              <Button text="立即支付" kind="main" wide press={pay} />
            </View>
          )}
        </View>
      )}
    </Card>
  );
}

/** Opens what an amount is made up of. */
function More({ press }: { press(): void }) {
  const { ink } = usePalette();
  return (
    <Pressable style={styles.more} hitSlop={8} onPress={press} accessibilityRole="button">
      <Text style={[styles.moreText, { color: ink }]}>明细</Text>
      <ChevronRight size={16} color={ink} />
    </Pressable>
  );
}

/** How far the visit has come; a picture, not a control. */
function Road({ status }: { status: string }) {
  const { ink, tint } = usePalette();
  const at = road.findIndex(([code]) => code === status);
  if (at < 0 || status === Done) return null;
  return (
    <View style={styles.road} accessible accessibilityLabel={`第${at + 1}步，共${road.length}步`}>
      {road.map(([code, name], place) => (
        <View key={code} style={styles.step}>
          {place > 0 && (
            <View style={[styles.way, place <= at && { backgroundColor: ink }, place <= at && styles.gone]} />
          )}
          <View
            style={[
              styles.dot,
              place <= at && { backgroundColor: ink },
              place < at && styles.gone,
              place === at && { borderColor: tint },
            ]}
          />
          <Text style={[styles.stepText, place === at && { color: ink, fontWeight: '600' }]}>{name}</Text>
        </View>
      ))}
    </View>
  );
}

const visitTypes: Readonly<Record<string, string>> = { '1': '住院', '2': '体检', '4': '急诊' };
const healthPages = {
  '1': 'HealthBloodPressureRecord',
  '2': 'HealthBloodSugarRecord',
  '3': 'HealthTemperatureRecord',
} as const;

const Facts = ({ order }: OrderProps) => (
  <Card style={styles.facts}>
    <Fact label="服务时间">
      <Text style={styles.time}>{order.serviceTime}</Text>
    </Fact>
    <Fact label="服务地址">{order.serviceAddress}</Fact>
    <Fact label="服务用户">
      {[order.patientName, sexText(order.sex), order.age].filter(Boolean).join(' ')}
    </Fact>
    <Fact label="服务项目">{`${order.categoryName}-${order.serviceName}`}</Fact>
    <Fact label="申请时间">{order.orderTime}</Fact>
  </Card>
);

/** What the patient has sent along: questionnaires, visits, readings and what nurses have noted in hospital. */
function Linked({ order }: OrderProps) {
  const open = useOpen();
  const openPictures = useOpenPictures();
  const { pid, records, healthRecordList, assess } = order;
  const questionnaires = order.questionAttachVos.filter(isShown);
  const openVisit = (visit: NursingOrderDetail['records'][number]) => {
    const { visitType, hospitalNo, patientId, treatmentPlat, attachConsultOrderId } = visit;
    if (visitType === '2')
      return open('Scanreport', {
        visitType,
        query: { visitType, reportType: '7', pid, hospitalNo, patientId },
      });
    const asked = { ...visit, furthConsultOrderId: attachConsultOrderId };
    open(treatmentPlat === '2' ? 'InternetSelectReport' : 'SelectReport', { visit: asked, onlyShown: true });
  };
  if (!questionnaires.length && !records.length && !healthRecordList.length && !assess) return null;
  return (
    <Card style={styles.linked}>
      {questionnaires.map(({ questionTitle, attachUrl }) => (
        <Link
          key={questionTitle}
          text={questionTitle}
          press={() =>
            open('Questionnaire', { title: questionTitle, address: attachUrl, filled: true, done() {} })
          }
        />
      ))}
      {records.map((visit, at) => (
        <Link
          key={`${visit.visitId} ${visit.visitTime}`}
          label={at ? '' : '关联病历'}
          text={`${visit.visitType && `${visitTypes[visit.visitType] ?? '门诊'}-`}${visit.deptName}\n${visit.diagnosis || '暂无诊断'}    ${visit.visitTime}`}
          press={() => openVisit(visit)}
        />
      ))}
      {healthRecordList.map(({ msg, type }, at) => (
        <Link
          key={msg}
          label={at ? '' : '关联健康记录'}
          text={msg}
          press={() => {
            const page = healthPages[type as keyof typeof healthPages];
            if (page) open(page, { pid });
          }}
        />
      ))}
      {assess && (
        <View style={styles.assess}>
          <Link label="关联护理服务评估单" text={`住院号 ${assess.inpNo}  ${assess.createTime}`} />
          <PhotoGrid photos={assess.pictures} open={at => openPictures(assess.pictures, at)} />
        </View>
      )}
    </Card>
  );
}

interface LinkProps {
  /** What the first of several is. */
  label?: string;
  text: string;
  press?(): void;
}

function Link({ label, text, press }: LinkProps) {
  const { ink } = usePalette();
  return (
    <Pressable style={styles.link} onPress={press} disabled={!press} accessibilityRole={press && 'button'}>
      <View style={styles.words}>
        {!!label && <Text style={styles.text}>{label}</Text>}
        <Text style={[styles.linkText, { color: ink }]}>{text}</Text>
      </View>
      {press && <ChevronRight size={18} color={colors.arrow} />}
    </Pressable>
  );
}

type FeeLine = readonly [label: string, amount: string, more?: () => void];

function Fees({ order }: OrderProps) {
  const open = useOpen();
  const used = (consumType: number) => () =>
    open('ConsumablesPackageDetialPage', { data: order, consumType });
  const done = (consumType: number) => () =>
    open('CostConsumablesPackageDetialPage', { data: order, consumType });
  const onTop = order.status !== Owing;
  const agreed: FeeLine[] = [
    ['出诊费', order.visitPrice],
    ['操作技术费', order.servicePrice, done(4)],
    ['基础护理耗材包', order.baseConsumPrice, used(1)],
    ['拓展护理耗材包', order.optionConsumPrice, used(2)],
    ['护士往返交通费用', order.trafficPrice],
  ];
  const added: FeeLine[] = [
    ['补交耗材费用', onTop ? order.suppConsumPrice : '', used(3)],
    ['操作技术费(补交)', onTop ? order.operationConsumPrice : '', done(5)],
  ];
  return (
    <Card>
      <Fact label="预约号" kind="ends">
        {order.onlineVisitId}
      </Fact>
      {agreed.map(Fee)}
      <Text style={styles.note}>注：护士往返交通费需要与实际为准，与护士进行线下结算</Text>
      {added.map(Fee)}
      {isAmount(order.appointTotalPrice) && (
        <View style={styles.whole}>
          <Text style={styles.feeName}>订单金额合计</Text>
          <Text style={styles.total}>{`¥${order.appointTotalPrice}`}</Text>
        </View>
      )}
    </Card>
  );
}

const isAmount = (sent: string) => sent.trim() !== '' && Number(sent) >= 0;

const Fee = ([label, amount, more]: FeeLine) =>
  isAmount(amount) && (
    <View key={label} style={styles.fee}>
      <Text style={styles.feeName}>{label}</Text>
      {more && <More press={more} />}
      <Text style={styles.amount}>{`¥${amount}`}</Text>
    </View>
  );

function Answers({ order }: OrderProps) {
  const openPictures = useOpenPictures();
  const { clearMind, accompanied, illnessDesc, attaches } = order;
  return (
    <Card>
      <Fact label="神志清晰">{clearMind === '1' ? '是' : '否'}</Fact>
      <Fact label="有人陪护">{accompanied === '1' ? '是' : '否'}</Fact>
      <Fact label="症状描述">{illnessDesc}</Fact>
      <View style={styles.photos}>
        <PhotoGrid photos={attaches} open={at => openPictures(attaches, at)} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  state: { gap: 8 },
  title: { fontSize: 22, lineHeight: 30, fontWeight: 'bold' },
  text: { fontSize: 14, lineHeight: 21, color: colors.second },
  owing: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 4,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  words: { flex: 1, gap: 2 },
  sum: { fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: colors.error },
  road: { flexDirection: 'row' },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  way: {
    position: 'absolute',
    top: 8,
    left: '-50%',
    right: '50%',
    height: 2,
    marginHorizontal: 7,
    backgroundColor: colors.border,
  },
  dot: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 4,
    borderColor: colors.card,
    backgroundColor: colors.border,
  },
  photos: { marginTop: 8 },
  gone: { opacity: 0.5 },
  stepText: { fontSize: 12, lineHeight: 17, color: colors.third },
  facts: { gap: 4 },
  time: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  linked: { paddingVertical: 4 },
  link: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  linkText: { fontSize: 15, lineHeight: 22 },
  assess: { paddingBottom: 12 },
  fee: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  feeName: { fontSize: 15, lineHeight: 22, color: colors.third },
  amount: { flexGrow: 1, fontSize: 15, lineHeight: 22, textAlign: 'right' },
  more: { minHeight: 28, flexDirection: 'row', alignItems: 'center' },
  moreText: { fontSize: 14 },
  note: { fontSize: 13, lineHeight: 20, color: colors.error },
  whole: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 8,
    paddingTop: 10,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  total: { fontSize: 20, lineHeight: 26, fontWeight: 'bold' },
});
