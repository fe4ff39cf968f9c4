import { StyleSheet, View } from 'react-native';
import { toRelatedRecords } from '../../choosing';
import { memberText } from '../../patients';
import { Field, FormGroup, FormPage, FormRow, SelectableRow, SubmitButton } from '../../trelliskit/form';
import { PhotoGrid } from '../../trelliskit/photos';
import { formatMoney } from '../../trelliskit/rules/money';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button, Card } from '../../trelliskit/views';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { DoctorProfile } from '../doctors/doctor';
import { isFreeOfCharge, type ScheduleSlot, visitTimeOf } from '../doctors/schedule';
import { VisitTime } from '../rooms/VisitTime';
import { AllergyQuestion, IllnessQuestion, InsuranceQuestion } from './healthQuestions';
import { PurposeQuestion } from './PurposeQuestion';
import { RelatedRecords } from './RelatedRecords';
import { type ConsultApplication, useConsultApplication } from './useConsultApplication';

/**
 * The code of the nucleic acid testing department. For this department, the form's titles say "visit" (就诊) instead of
 * "follow-up visit" (复诊), because a test is not a follow-up visit.
 */
const NUCLEIC_ACID_DEPARTMENT_CODE = '100076';

const CONFIRMATION_TEXT = '请确认您的本次就诊为复诊，并确保提交的资料真实，否则产生的后果自行承担';

/** The consultation application form: the patient, details for the doctor, and the appointment time. */
export function SubmitAppointmentPage({ route }: ScreenProps<'SubmitAppointmentPage'>) {
  const { docDetailInfo, visitInfo: slot, price } = route.params;
  const doctor = { ...docDetailInfo, price }; // the price of the reserved appointment slot
  const isNucleicAcidTest = doctor.deptCode === NUCLEIC_ACID_DEPARTMENT_CODE;
  const application = useConsultApplication(doctor, slot);
  const { form, changeInput, photos, purposeSelection, openQuestionnaire, errors, submit } = application;
  useHeader({
    title: isNucleicAcidTest ? '就诊申请' : '复诊申请',
    leaveWarning: application.hasUnsavedInput && UNSAVED_WARNING,
  });
  return (
    <FormPage
      footer={
        isFreeOfCharge(price) ? (
          <SubmitButton text="提交" onPress={submit} />
        ) : (
          <PaymentButtons onPay={submit} />
        )
      }
    >
      <BookedSlot doctor={doctor} slot={slot} />
      <PatientAndRecords {...application} isNucleicAcidTest={isNucleicAcidTest} />
      <AllergyQuestion answers={form} onChange={changeInput} error={errors.get('allergies')} />
      <InsuranceQuestion answers={form} onChange={changeInput} />
      <PurposeQuestion
        {...purposeSelection}
        openQuestionnaire={openQuestionnaire}
        error={errors.get('purpose')}
      />
      <IllnessQuestion answers={form} onChange={changeInput} error={errors.get('illness')} />
      <FormGroup>
        <View style={styles.photos}>
          <Text style={styles.hint}>
            上传化验单、检查资料、处方单、患处照片或其他疾病描述相关资料（最多支持3张）
          </Text>
          <PhotoGrid {...photos} />
          <Text style={styles.hint}>*照片仅医生和自己可见</Text>
        </View>
      </FormGroup>
      <Field error={errors.get('agreement')}>
        <SelectableRow
          isCheckbox
          text={CONFIRMATION_TEXT}
          selected={form.agreed}
          onSelect={() => changeInput({ agreed: !form.agreed })}
        />
      </Field>
    </FormPage>
  );
}

const BookedSlot = ({ doctor, slot }: { doctor: DoctorProfile; slot: ScheduleSlot }) => (
  <Card>
    <DoctorHeader
      name={doctor.realName}
      titles={[doctor.userTitle]}
      lines={[
        doctor.deptName,
        <VisitTime key="time" style={styles.time}>
          {visitTimeOf(slot)}
        </VisitTime>,
      ]}
    >
      <Text style={styles.price}>{formatMoney(doctor.price)}</Text>
    </DoctorHeader>
  </Card>
);

/** Lets the user select the patient, then the patient's earlier visits and reports. */
function PatientAndRecords({
  form: { member, records },
  selectMember,
  checkRecordAccess,
  selectRecords,
  errors,
  isNucleicAcidTest,
}: ConsultApplication & { isNucleicAcidTest: boolean }) {
  const navigate = useNavigate();
  const openRecordPicker = () => {
    if (!member || !checkRecordAccess()) return;
    navigate('RootRecord', {
      pid: member.pid,
      sourceModule: '1',
      acidAssay: isNucleicAcidTest ? '0' : '',
      callBack: selection => selectRecords(toRelatedRecords(selection)),
    });
  };
  return (
    <>
      <FormGroup>
        <FormRow
          required
          strong
          kind="rightAligned"
          label={isNucleicAcidTest ? '就诊人' : '复诊人'}
          value={member && memberText(member)}
          onPress={() => navigate('SelectCounseltantsPage', { callBack: selectMember })}
          error={errors.get('member')}
        />
      </FormGroup>
      {member && (
        <RelatedRecords
          title={isNucleicAcidTest ? '本次就诊相关的就诊记录' : '本次复诊相关的就诊记录'}
          records={records}
          onOpenRecordPicker={openRecordPicker}
          onRemove={record => selectRecords(records.filter(other => other !== record))}
          error={errors.get('records')}
        />
      )}
    </>
  );
}

const PaymentButtons = ({ onPay }: { onPay(): void }) => {
  const { toast } = useService();
  return (
    <View style={styles.paymentButtons}>
      <View style={styles.insuranceButton}>
        <Button
          text="医保支付"
          kind="muted"
          wide
          onPress={() => toast('敬请期待！', { position: 'bottom' })}
        />
      </View>
      <View style={styles.selfPayButton}>
        <Button text="自费支付" kind="main" wide onPress={onPay} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  time: { fontSize: 16, fontWeight: '600' },
  price: { marginLeft: 'auto', fontSize: 16 },
  paymentButtons: { flexDirection: 'row', gap: 12 },
  insuranceButton: { width: 112 },
  selfPayButton: { flex: 1 },
  photos: { paddingVertical: 16, gap: 12 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
