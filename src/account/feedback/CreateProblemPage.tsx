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
import { answerTime, hostNamesHospital, isFeedbackService } from '../rules';
import { maskedCardNo, pickBoundCard } from './boundCards';
import { CardFields } from './CardFields';
import { Description, isTooShort, Photos, TOO_SHORT, useSendMessage } from './message';
import { type CommonClass, readClasses } from './question';

interface Draft {
  questionClass?: CommonClass;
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
  hidesCardTypes?: boolean;
  contact: string;
}

/** The form for sending a new feedback question to the hospital. */
export function CreateProblemPage() {
  const { service, launch, launchText, toast } = useService();
  const navigate = useNavigate();
  const send = useSendMessage();
  const pickClass = useClassPicker();
  const [draft, setDraft] = useState<Draft>({ content: '', cardNo: '', cardType: '', contact: '' });
  const photos = usePhotos(3, { formKind: 'feedback', quality: 0.3, crop: true });
  const hospitals = useLoad(
    async () => (hostNamesHospital(service) ? success<HospitalInfo[]>([]) : loadHospitals(service)),
    [],
  );
  const { questionClass, content, cardNo, cardType, contact } = draft;
  const written = [questionClass, content, draft.hospital, cardNo, cardType, contact, ...photos.photos];
  useHeader({
    title: isFeedbackService(service) ? '创建意见反馈' : '反馈新问题',
    leaveWarning: written.some(Boolean) && UNSAVED,
  });

  const { data: known = [] } = hospitals;
  const hospital = known.length === 1 ? known[0] : draft.hospital;
  const errors = useFormErrors({ class: questionClass, content, hospital: [hospital, hospitals.loading] });
  const cardHospital = draft.hidesCardTypes ? undefined : (draft.cardHospital ?? hospital);
  const change = (part: Partial<Draft>) => setDraft(before => ({ ...before, ...part }));
  const showCardTypes = (of?: HospitalInfo) => ({ cardHospital: of, hidesCardTypes: false, cardType: '' });

  const chooseClass = useSubmit(async () => {
    const selected = await pickClass(questionClass);
    if (selected) change({ questionClass: selected });
  });
  const chooseHospital = async () => {
    const options = known.map(value => ({ value, label: value.hospitalName }));
    const selected = await pickOption(service, options, hospital, '请选择医院');
    if (selected) change({ hospital: selected, ...showCardTypes(selected) });
  };
  const chooseCard = useSubmit(async () => {
    if (!hospital) return toast('请选择医院');
    const card = await pickBoundCard(service);
    if (!card) return;
    const ofCard = known.filter(({ hospitalName }) => hospitalName === card.hospitalName).at(-1);
    change({ cardNo: maskedCardNo(card), ...showCardTypes(ofCard ?? draft.cardHospital) });
  });

  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const faulty = errors.anyIn([
      ['class', !questionClass, '请选择问题类别'],
      ['content', isTooShort(content), TOO_SHORT],
      ['hospital', hospitals.loading, '院区正在加载，请稍候'],
      ['hospital', known.length > 1 && !hospital, '请选择医院'],
    ]);
    if (faulty) return;
    const { userId, app: appCode, plat, version } = launch;
    const fields = {
      classId: questionClass?.classId,
      cartType: cardHospital ? cardType : '',
      cartNum: cardNo,
      contcat: contact,
      userId,
      hospitalNo: hostNamesHospital(service) ? launchText('hospitalNo') : (hospital?.hospitalNo ?? ''),
      appCode,
      plat,
      version,
      content,
    };
    await send(feedback.AddFeedBackQustion, {
      fields,
      photos: photos.photos,
      look: () => navigate('HistoryProblemPage'),
    });
  });

  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <AnswerTime />
      <FormGroup>
        <FormRow
          label="问题类别*:"
          value={questionClass?.className}
          onPress={chooseClass}
          kind="drops"
          error={errors.get('class')}
        />
        <Description
          value={content}
          onChange={text => change({ content: text })}
          error={errors.get('content')}
        />
        {known.length > 1 ? (
          <View>
            <FormRow
              label="选择院区*:"
              value={hospital?.hospitalName}
              placeholder="请选择医院"
              onPress={chooseHospital}
              kind="drops"
              error={errors.get('hospital')}
            />
            {!hospital && <Text style={styles.hint}>请选择您需要反馈的院区:</Text>}
          </View>
        ) : (
          <FormRow
            label="选择院区:"
            value={hostNamesHospital(service) ? launchText('hospitalName') : hospital?.hospitalName}
            placeholder={hospitals.loading ? '正在加载' : hospitals.failure ? '点此重新加载' : '医院'}
            onPress={hospitals.failure && hospitals.reload}
            error={errors.get('hospital')}
          />
        )}
      </FormGroup>
      {!hostNamesHospital(service) && (
        <CardFields
          cardNo={cardNo}
          type={text => change({ cardNo: text })}
          pick={chooseCard}
          clear={() => change({ cardNo: '', cardType: '', hidesCardTypes: true })}
          hospital={cardHospital}
          cardType={cardType}
          choose={type => change({ cardType: type })}
        />
      )}
      <FormGroup>
        <TextBox
          label="联系方式(选填):"
          heading="联系方式(选填):"
          placeholder="手机或邮箱"
          value={contact}
          onChange={text => change({ contact: text })}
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
function useClassPicker() {
  const { service, launch, call, showError, busy, toast } = useService();
  const classes = useRef<CommonClass[]>([]);
  return async (selected?: CommonClass) => {
    if (!classes.current.length) {
      const { app: appCode, hospitalNo } = launch;
      const result = await busy(call(feedback.QuestionType, { appCode, hospitalNo }, { parse: readClasses }));
      if (!result.ok) return void showError(result);
      classes.current = result.data ?? [];
    }
    if (!classes.current.length) return void toast('暂无问题类别');
    const options = classes.current.map(value => ({ value, label: value.className }));
    return pickOption(service, options, selected, '问题类别');
  };
}

function AnswerTime() {
  const service = useService();
  const { primary } = usePalette();
  return (
    <View style={styles.time}>
      <Info size={16} color={primary} />
      <Text style={styles.timeText}>{answerTime(service)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  timeText: { flex: 1, fontSize: 13, lineHeight: 20, color: colors.secondaryText },
  hint: { marginTop: -14, paddingBottom: 12, fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
