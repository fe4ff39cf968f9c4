import FileText from 'lucide-react-native/icons/file-text';
import Pill from 'lucide-react-native/icons/pill';
import User from 'lucide-react-native/icons/user-round';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import {
  decoctionInstructionsOf,
  herbWeightText,
  isHerbal,
  type Medicine,
  toDisplayedHerb,
  usageOf,
  validityNoticeText,
} from '../../trelliskit/rules/medicine';
import { amountOf, formatMoney } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import type { Load } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Fact, Facts, Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { Guidance, PatientBarcode } from '../parts';
import {
  canSeeMedicines,
  isAwaitingPayment,
  isPaid,
  OFFLINE_PAYMENT,
  PayAtHospital,
  type PrescriptionOrder,
} from './order';

interface OrderPageProps {
  order: PrescriptionOrder;
  load: Load<unknown>;
  /** Content shown above the medicines, such as the delivery or pick-up card. */
  children?: ReactNode;
  /** The delivery fee, if the order is delivered. */
  deliveryFeeContent?: ReactNode;
  total: number;
  footer?: ReactNode;
}

/** Shows a prescription's medicines, costs and visit details. */
export function OrderPage({ order, load, children, deliveryFeeContent, total, footer }: OrderPageProps) {
  const { status, syncRecipeFlag, patientId } = order;
  const showsCosts = isAwaitingPayment(status) || isPaid(status) || status === PayAtHospital;
  const isSynced = syncRecipeFlag === '1';
  return (
    <>
      <ScrollPage key={status} load={load}>
        {children}
        {isSynced && !!patientId && <PatientBarcode number={patientId} />}
        {isSynced && <Guidance entries={order.guidanceInfos} />}
        <Medicines order={order} />
        {showsCosts && (
          <Card>
            <Heading text="费用明细" icon={FileText} />
            <Facts
              kind="rightAligned"
              facts={[
                ['药品费', formatMoney(order.recipeAmount) || '--'],
                ['配送费', deliveryFeeContent],
              ]}
            />
            {status === PayAtHospital && (
              <Text style={styles.note}>*门特门慢病人药品价格以窗口结算减免为准。</Text>
            )}
            <View style={styles.divider} />
            <Facts
              kind="rightAligned"
              facts={[
                ['合计', isPaid(status) && <Text style={styles.total}>{formatMoney(total) || '--'}</Text>],
                ['支付方式', isAwaitingPayment(status) && order.costType !== OFFLINE_PAYMENT && '微信'],
                ['患者类型', patientTypeText(order)],
              ]}
            />
          </Card>
        )}
        <VisitDetails order={order} showsPatientType={!showsCosts} />
      </ScrollPage>
      {footer && <Footer>{footer}</Footer>}
    </>
  );
}

const patientTypeText = ({ specailSlowFlag }: PrescriptionOrder) =>
  specailSlowFlag === '1' ? '门特门慢患者' : '非门特门慢患者';

function Medicines({ order }: { order: PrescriptionOrder }) {
  const { recipeDetailVos: medicines, originalPrescription } = order;
  const hasHerbs = isHerbal(originalPrescription);
  const decoctionText = hasHerbs && decoctionInstructionsOf(originalPrescription, medicines).join('，');
  return (
    <Card style={styles.medicines}>
      <Heading text="药品详情" icon={Pill}>
        <Text style={styles.text}>{validityNoticeText(order.recipeValidDay)}</Text>
      </Heading>
      {canSeeMedicines(order) ? (
        <>
          {medicines.map((medicine, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same medicine may be listed twice
            <MedicineRow key={index} medicine={medicine} isHerb={hasHerbs} isFirst={!index} />
          ))}
          {!!decoctionText && <Text style={styles.decoction}>{decoctionText}</Text>}
        </>
      ) : (
        <Text style={styles.text}>支付后可查看药品详情</Text>
      )}
    </Card>
  );
}

const separator = <Text style={{ color: colors.border }}> | </Text>;

interface MedicineRowProps {
  medicine: Medicine;
  isHerb: boolean;
  isFirst: boolean;
}

function MedicineRow({ medicine: originalMedicine, isHerb, isFirst }: MedicineRowProps) {
  const medicine = isHerb ? toDisplayedHerb(originalMedicine) : originalMedicine;
  const { quantity } = medicine;
  let quantityText = quantity && `x${quantity}`;
  if (isHerb) quantityText = originalMedicine.dose ? quantity : herbWeightText(originalMedicine);
  const usage = usageOf(medicine).join(' ');
  return (
    <View style={[styles.medicine, !isFirst && styles.withDivider]}>
      <View style={styles.texts}>
        <Text style={styles.text}>
          药品{separator}
          <Text style={styles.name}>{medicine.drugName}</Text>
          {`  ${medicine.drugStandard}`}
        </Text>
        {!!usage && (
          <Text style={styles.text}>
            用法用量{separator}
            <Text style={styles.usage}>{usage}</Text>
          </Text>
        )}
      </View>
      <View style={styles.amounts}>
        <Text style={styles.quantity}>{quantityText}</Text>
        <Text style={styles.text}>{formatMoney(amountOf(medicine.totalCost))}</Text>
      </View>
    </View>
  );
}

function VisitDetails({ order, showsPatientType }: { order: PrescriptionOrder; showsPatientType: boolean }) {
  const navigate = useNavigate();
  const { visitPatientName, visitSex, visitAge } = order;
  return (
    <Card>
      <Heading text="问诊详情" icon={User} />
      <Facts
        facts={[
          ['就诊人', visitPatientName && personText(visitPatientName, visitSex, visitAge)],
          ['就诊时间', withoutSeconds(order.visitTime)],
          ['诊断结果', order.diagnosis || '暂无诊断结果'],
          ['患者类型', showsPatientType && patientTypeText(order)],
        ]}
      />
      <View style={styles.divider} />
      <View style={styles.numberRow}>
        <View style={styles.prescriptionNumber}>
          <Fact label="处方单号" kind="divided">
            {order.recipeNo}
          </Fact>
        </View>
        {canSeeMedicines(order) && (
          <Button
            text="原始单据"
            onPress={() =>
              navigate('OriginalPrescriptionPage', { prescriptionInfo: order.originalPrescription })
            }
          />
        )}
      </View>
      <Facts
        facts={[
          ['开具时间', withoutSeconds(order.recipeBillTime)],
          ['申请医生', [order.doctorUserName, order.deptName].filter(Boolean).join('-')],
          ['医生工号', order.doctorCode],
          ['审核/调配', order.auditPharmacistName],
        ]}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 21, fontWeight: 'normal', color: colors.secondaryText },
  note: { fontSize: 14, lineHeight: 21, color: colors.warning },
  total: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  medicines: { paddingBottom: 6 },
  medicine: {
    flexDirection: 'row',
    gap: 12,
    paddingVertical: 10,
  },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  texts: { flex: 1, gap: 4 },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600', color: colors.text },
  usage: { fontSize: 14, color: colors.text },
  decoction: { paddingVertical: 10, fontSize: 16, lineHeight: 24, fontWeight: '600' },
  quantity: { fontSize: 16, lineHeight: 23 },
  amounts: { alignItems: 'flex-end', gap: 4 },
  divider: { marginVertical: 8, borderTopWidth: 1, borderColor: colors.line },
  numberRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'center',
    columnGap: 8,
  },
  // `minWidth` keeps the prescription number from being squeezed. On a narrow phone, the button beside the number moves
  // to the next line instead.
  prescriptionNumber: { flex: 1, minWidth: 200 },
});
