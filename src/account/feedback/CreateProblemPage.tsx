import Info from 'lucide-react-native/icons/info';
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { type HospitalInfo, loadHospitals } from '../../patients';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { TextBox } from '../../trelliskit/form/textBox';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { usePhotos } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { feedback } from '../operations';
import { isFeedbackService, isHospitalSetByHost, responseTimeText } from '../rules';
import { maskedCardNo, pickBoundCard } from './boundCards';
import { CardFields } from './CardFields';
import { Description, isTooShort, Photos, TOO_SHORT_MESSAGE, useSendMessage } from './message';
import { parseCategories, type QuestionCategory } from './question';

interface Draft {
  category?: QuestionCategory;
  content: string;
  /** The hospital that the user picked. Used only if there are several hospitals to choose from. */
  hospital?: HospitalInfo;
  cardNo: string;
  cardType: string;
  /**
   * The hospital whose card types the form lists. Picking a hospital card sets this field to the card's hospital, but
   * leaves `hospital` unchanged.
   */
  cardHospital?: HospitalInfo;
  areCardTypesHidden?: boolean;
  contact: string;
}

/** The form for sending a new feedback question to the hospital. */
export function CreateProblemPage() {
  const { service, launch, launchText, toast } = useService();
  const navigate = useNavigate();
  const send = useSendMessage();
  const pickCategory = useCategoryPicker();
  const [draft, setDraft] = useState<Draft>({ content: '', cardNo: '', cardType: '', contact: '' });
  const photos = usePhotos(3, { formKind: 'feedback', quality: 0.3, crop: true });
  const hospitals = useLoad(
    async () => (isHospitalSetByHost(service) ? success<HospitalInfo[]>([]) : loadHospitals(service)),
    [],
  );
  const { category, content, cardNo, cardType, contact } = draft;
  const inputs = [category, content, draft.hospital, cardNo, cardType, contact, ...photos.photos];
  useHeader({
    title: isFeedbackService(service) ? '创建意见反馈' : '反馈新问题',
    leaveWarning: inputs.some(Boolean) && UNSAVED,
  });

  const { data: hospitalList = [] } = hospitals;
  const hospital = hospitalList.length === 1 ? hospitalList[0] : draft.hospital;
  const errors = useFormErrors({ class: category, content, hospital: [hospital, hospitals.loading] });
  const cardHospital = draft.areCardTypesHidden ? undefined : (draft.cardHospital ?? hospital);
  const changeDraft = (changes: Partial<Draft>) => setDraft(previous => ({ ...previous, ...changes }));
  const cardTypeChanges = (newHospital?: HospitalInfo) => ({
    cardHospital: newHospital,
    areCardTypesHidden: false,
    cardType: '',
  });

  const openCategoryPicker = useSubmit(async () => {
    const selected = await pickCategory(category);
    if (selected) changeDraft({ category: selected });
  });
  const openHospitalPicker = async () => {
    const options = hospitalList.map(value => ({ value, label: value.hospitalName }));
    const selected = await pickOption(service, options, hospital, '请选择医院');
    if (selected) changeDraft({ hospital: selected, ...cardTypeChanges(selected) });
  };
  const openCardPicker = useSubmit(async () => {
    if (!hospital) return toast('请选择医院');
    const card = await pickBoundCard(service);
    if (!card) return;
    const hospitalOfCard = hospitalList
      .filter(({ hospitalName }) => hospitalName === card.hospitalName)
      .at(-1);
    changeDraft({ cardNo: maskedCardNo(card), ...cardTypeChanges(hospitalOfCard ?? draft.cardHospital) });
  });

  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.anyIn([
      ['class', !category, '请选择问题类别'],
      ['content', isTooShort(content), TOO_SHORT_MESSAGE],
      ['hospital', hospitals.loading, '院区正在加载，请稍候'],
      ['hospital', hospitalList.length > 1 && !hospital, '请选择医院'],
    ]);
    if (hasErrors) return;
    const { userId, app: appCode, plat, version } = launch;
    const fields = {
      classId: category?.classId,
      cartType: cardHospital ? cardType : '',
      cartNum: cardNo,
      contcat: contact,
      userId,
      hospitalNo: isHospitalSetByHost(service) ? launchText('hospitalNo') : (hospital?.hospitalNo ?? ''),
      appCode,
      plat,
      version,
      content,
    };
    await send(feedback.AddFeedBackQustion, {
      fields,
      photos: photos.photos,
      openList: () => navigate('HistoryProblemPage'),
    });
  });

  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <ResponseTime />
      <FormGroup>
        <FormRow
          label="问题类别*:"
          value={category?.className}
          onPress={openCategoryPicker}
          kind="drops"
          error={errors.get('class')}
        />
        <Description
          value={content}
          onChange={text => changeDraft({ content: text })}
          error={errors.get('content')}
        />
        {hospitalList.length > 1 ? (
          <View>
            <FormRow
              label="选择院区*:"
              value={hospital?.hospitalName}
              placeholder="请选择医院"
              onPress={openHospitalPicker}
              kind="drops"
              error={errors.get('hospital')}
            />
            {!hospital && <Text style={styles.hint}>请选择您需要反馈的院区:</Text>}
          </View>
        ) : (
          <FormRow
            label="选择院区:"
            value={isHospitalSetByHost(service) ? launchText('hospitalName') : hospital?.hospitalName}
            placeholder={hospitals.loading ? '正在加载' : hospitals.failure ? '点此重新加载' : '医院'}
            onPress={hospitals.failure && hospitals.reload}
            error={errors.get('hospital')}
          />
        )}
      </FormGroup>
      {!isHospitalSetByHost(service) && (
        <CardFields
          cardNo={cardNo}
          onChangeCardNo={text => changeDraft({ cardNo: text })}
          onPickCard={openCardPicker}
          onClear={() => changeDraft({ cardNo: '', cardType: '', areCardTypesHidden: true })}
          hospital={cardHospital}
          cardType={cardType}
          onSelectCardType={type => changeDraft({ cardType: type })}
        />
      )}
      <FormGroup>
        <TextBox
          label="联系方式(选填):"
          heading="联系方式(选填):"
          placeholder="手机或邮箱"
          value={contact}
          onChange={text => changeDraft({ contact: text })}
          max={50}
          tooLongMessage="手机或邮箱不能超过50个字符！"
        />
        <Photos {...photos} />
      </FormGroup>
    </FormPage>
  );
}

/**
 * Returns a function that opens the question category picker. The function requests the categories on first use and
 * caches them. An empty list is not cached.
 */
function useCategoryPicker() {
  const { service, launch, call, showError, busy, toast } = useService();
  const categories = useRef<QuestionCategory[]>([]);
  return async (selected?: QuestionCategory) => {
    if (!categories.current.length) {
      const { app: appCode, hospitalNo } = launch;
      const result = await busy(
        call(feedback.QuestionType, { appCode, hospitalNo }, { parse: parseCategories }),
      );
      if (!result.ok) return void showError(result);
      categories.current = result.data ?? [];
    }
    if (!categories.current.length) return void toast('暂无问题类别');
    const options = categories.current.map(value => ({ value, label: value.className }));
    return pickOption(service, options, selected, '问题类别');
  };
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
