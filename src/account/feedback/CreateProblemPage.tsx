import Info from 'lucide-react-native/icons/info';
import { StyleSheet, View } from 'react-native';
import type { HospitalInfo } from '../../patients';
import { type FieldError, FormGroup, FormPage, FormRow, SubmitButton } from '../../trelliskit/form';
import { TextBox } from '../../trelliskit/form/textBox';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import type { Load } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { isFeedbackService, isHospitalSetByHost, responseTimeText } from '../rules';
import { pickBoundCard } from './boundCards';
import { CardFields } from './CardFields';
import { DescriptionInput, PhotoPicker } from './message';
import { useCategoryPicker } from './useCategoryPicker';
import { useNewQuestion } from './useNewQuestion';

/** The form for sending a new feedback question to the hospital. */
export function CreateProblemPage() {
  const { service, toast } = useService();
  const question = useNewQuestion();
  const { draft, changeDraft, hospital, errors } = question;
  useHeader({
    title: isFeedbackService(service) ? '创建意见反馈' : '反馈新问题',
    leaveWarning: question.hasInput && UNSAVED_WARNING,
  });
  const pickCategory = useCategoryPicker();
  const openCategoryPicker = useSubmit(async () => {
    const category = await pickCategory(draft.category);
    if (category) changeDraft({ category });
  });
  const openCardPicker = useSubmit(async () => {
    if (!hospital) return toast('请选择医院');
    const card = await pickBoundCard(service);
    if (card) question.selectCard(card);
  });
  return (
    <FormPage footer={<SubmitButton text="提交" onPress={question.submit} />}>
      <ResponseTime />
      <FormGroup>
        <FormRow
          label="问题类别*:"
          value={draft.category?.className}
          onPress={openCategoryPicker}
          kind="dropDown"
          error={errors.get('category')}
        />
        <DescriptionInput
          value={draft.content}
          onChange={content => changeDraft({ content })}
          error={errors.get('content')}
        />
        <HospitalRow
          hospitals={question.hospitals}
          selected={hospital}
          onSelect={question.selectHospital}
          error={errors.get('hospital')}
        />
      </FormGroup>
      {!isHospitalSetByHost(service) && (
        <CardFields
          cardNo={draft.cardNo}
          onChangeCardNo={cardNo => changeDraft({ cardNo })}
          onOpenCardPicker={openCardPicker}
          onClear={question.clearCard}
          hospital={question.cardHospital}
          cardType={draft.cardType}
          onSelectCardType={cardType => changeDraft({ cardType })}
        />
      )}
      <FormGroup>
        <TextBox
          label="联系方式(选填):"
          heading="联系方式(选填):"
          placeholder="手机或邮箱"
          value={draft.contact}
          onChange={contact => changeDraft({ contact })}
          max={50}
          tooLongMessage="手机或邮箱不能超过50个字符！"
        />
        <PhotoPicker {...question.photos} />
      </FormGroup>
    </FormPage>
  );
}

interface HospitalRowProps {
  hospitals: Load<HospitalInfo[]>;
  selected?: HospitalInfo;
  onSelect(hospital: HospitalInfo): void;
  error?: FieldError;
}

/** Shows the hospital that the feedback concerns. If there are several hospitals, the user selects one. */
function HospitalRow({ hospitals, selected, onSelect, error }: HospitalRowProps) {
  const { service, launchText } = useService();
  const { data: hospitalList = [], loading, failure, reload } = hospitals;
  if (hospitalList.length > 1) {
    const openHospitalPicker = async () => {
      const hospitalOptions = hospitalList.map(value => ({ value, label: value.hospitalName }));
      const hospital = await pickOption(service, hospitalOptions, selected, '请选择医院');
      if (hospital) onSelect(hospital);
    };
    return (
      <View>
        <FormRow
          label="选择院区*:"
          value={selected?.hospitalName}
          placeholder="请选择医院"
          onPress={openHospitalPicker}
          kind="dropDown"
          error={error}
        />
        {!selected && <Text style={styles.hint}>请选择您需要反馈的院区:</Text>}
      </View>
    );
  }
  let placeholder = '医院';
  if (loading) placeholder = '正在加载';
  else if (failure) placeholder = '点此重新加载';
  return (
    <FormRow
      label="选择院区:"
      value={isHospitalSetByHost(service) ? launchText('hospitalName') : selected?.hospitalName}
      placeholder={placeholder}
      onPress={failure && reload}
      error={error}
    />
  );
}

function ResponseTime() {
  const service = useService();
  const { primary } = usePalette();
  return (
    <View style={styles.time}>
      <Info size={16} color={primary} />
      <Text style={styles.timeText}>{responseTimeText(service)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  timeText: { flex: 1, fontSize: 13, lineHeight: 20, color: colors.secondaryText },
  hint: { marginTop: -14, paddingBottom: 12, fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
