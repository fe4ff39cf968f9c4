import { StyleSheet, View } from 'react-native';
import { fullAddressOf } from '../../orders';
import { memberText } from '../../patients';
import { FormGroup, FormPage, FormRow, YesNoRow } from '../../trelliskit/form';
import { Agreement } from '../../trelliskit/form/agreement';
import { TextBox } from '../../trelliskit/form/textBox';
import { PhotoGrid } from '../../trelliskit/photos';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { FeeRows, FeesFooter } from './fees';
import { isAnswerMissing, isRequired, isShown } from './questionnaires';
import { pickServiceTime } from './time';
import { type NursingApplication, useNursingApplication } from './useNursingApplication';

/** Shows the application form for a nurse's home visit: patient, address, time and symptoms. */
export function ReservationServicePage({ route }: ScreenProps<'ReservationServicePage'>) {
  const { serviceInfo } = route.params;
  const navigate = useNavigate();
  const application = useNursingApplication(serviceInfo);
  const { form, changeVisitDetails, agreed, setAgreed, errors, submit } = application;
  return (
    <FormPage footer={<FeesFooter nursingService={serviceInfo} form={form} onSubmit={submit} />}>
      <VisitGroup {...application} />
      <ConditionGroup {...application} />
      <SymptomsGroup {...application} />
      <FeeRows
        nursingService={serviceInfo}
        form={form}
        onSelectConsumables={consumables => changeVisitDetails({ optionalConsumables: consumables })}
      />
      <Agreement
        title="《护理服务知情同意书》"
        onOpenDocument={() => navigate('AgreementLetterPage', { callBack: () => setAgreed(true) })}
        agreed={agreed}
        onChange={setAgreed}
        error={errors.get('agreement')}
      />
    </FormPage>
  );
}

/** Shows the rows for the patient, the address and the time of the visit. */
function VisitGroup({ form, selectMember, changeVisitDetails, errors }: NursingApplication) {
  const service = useService();
  const navigate = useNavigate();
  const { member, address, time } = form;
  const chooseAddress = () =>
    navigate('ConsigneeAddressListPage', {
      titleName: '服务',
      chosen: address,
      callBack: selectedAddress => changeVisitDetails({ address: selectedAddress }),
    });
  const chooseTime = async () => {
    const selectedTime = await pickServiceTime(service, time);
    if (selectedTime) changeVisitDetails({ time: selectedTime });
  };
  return (
    <FormGroup>
      <FormRow
        label="服务用户"
        required
        value={member && memberText(member)}
        onPress={() => navigate('SelectCounseltantsPage', { callBack: selectMember })}
        error={errors.get('member')}
      />
      <View>
        <FormRow
          label="服务地址"
          required
          value={address && fullAddressOf(address)}
          onPress={chooseAddress}
          error={errors.get('address')}
        />
        <Text style={styles.remark}>
          护士往返交通费由第三方地图服务根据当前路况计算所得，费用可能有所差异，以预约时计算结果为准。
        </Text>
      </View>
      <View>
        <FormRow
          label="服务时间"
          required
          value={time}
          placeholder="时间范围8:00~18:00"
          onPress={chooseTime}
          error={errors.get('time')}
        />
        <Text style={styles.remark}>
          <Text style={styles.warning}>护理服务需提前24小时预约。</Text>
          {'\n若该时间内暂无法安排护士服务，将于订单提交后24小时内给您致电沟通，具体服务时间以平台通知为准。'}
        </Text>
      </View>
    </FormGroup>
  );
}

/** Shows the questionnaires, and the questions about the patient's condition. */
function ConditionGroup({
  form,
  changeCondition,
  questionnaires,
  errors,
  requireMember,
}: NursingApplication) {
  const navigate = useNavigate();
  const { clearMind, accompanied, assessment } = form;
  const openQuestionnaire = (index: number) => {
    const patient = requireMember();
    if (patient) questionnaires.open(index, patient);
  };
  const chooseAssessment = () => {
    const patient = requireMember();
    if (!patient) return;
    navigate('ChooseEvaluationRecordPage', {
      patient,
      chosen: assessment,
      callBack: selectedAssessment => changeCondition({ assessment: selectedAssessment }),
    });
  };
  return (
    <FormGroup>
      {(questionnaires.isAwaitingList || questionnaires.hasLoadingFailed) && (
        <FormRow
          label="调查问卷"
          value={questionnaires.hasLoadingFailed ? '加载失败，点击重试' : '正在加载'}
          onPress={questionnaires.hasLoadingFailed ? questionnaires.reload : undefined}
          error={errors.get('questionnaire')}
        />
      )}
      {questionnaires.list.map((questionnaire, index) => {
        const { definition, answer } = questionnaire;
        return (
          isShown(definition) && (
            <FormRow
              // biome-ignore lint/suspicious/noArrayIndexKey: two questionnaires may have the same title
              key={index}
              label={definition.questionTitle}
              required={isRequired(definition)}
              kind="rightAligned"
              value={answer && '（已填写）'}
              placeholder="（未填写）"
              onPress={() => openQuestionnaire(index)}
              error={isAnswerMissing(questionnaire) ? errors.get('questionnaire') : undefined}
            />
          )
        );
      })}
      <YesNoRow
        label="神志清醒"
        required
        selected={clearMind}
        onSelect={answer => changeCondition({ clearMind: answer })}
        error={errors.get('clearMind')}
      />
      <YesNoRow
        label="有人陪护"
        required
        selected={accompanied}
        onSelect={answer => changeCondition({ accompanied: answer })}
        error={errors.get('accompanied')}
      />
      <FormRow
        label="关联护理服务评估单"
        kind="rightAligned"
        value={assessment && (assessment.inpNo ? `住院号:${assessment.inpNo}` : '已选择')}
        onPress={chooseAssessment}
      />
    </FormGroup>
  );
}

function SymptomsGroup({ form, changeCondition, photos, errors }: NursingApplication) {
  return (
    <FormGroup>
      <View>
        <TextBox
          label="症状描述"
          required
          hasGreyBackground
          placeholder="请详细描述您的疑问或症状，疾病和身体情况。（10-200字）....."
          max={200}
          tooLongMessage="病情述不能超过200个字符！"
          value={form.illnessDesc}
          onChange={illnessDesc => changeCondition({ illnessDesc })}
          error={errors.get('illness')}
        />
        <View style={styles.photos}>
          {!photos.photos.length && (
            <Text style={styles.note}>
              {`*上传图片(如医嘱、药品和注射单等相关单据)\n照片仅护士和自己可见，最多支持${photos.max}张`}
            </Text>
          )}
          <PhotoGrid {...photos} />
        </View>
      </View>
    </FormGroup>
  );
}

const styles = StyleSheet.create({
  remark: { marginTop: -8, paddingBottom: 12, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  warning: { fontSize: 13, lineHeight: 20, color: colors.warning },
  note: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  photos: { paddingBottom: 16, gap: 12 },
});
