import { useState } from 'react';
import { Keyboard } from 'react-native';
import { type HospitalInfo, loadHospitals } from '../../patients';
import { useFormErrors } from '../../trelliskit/form';
import { usePhotos } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { feedbackOperations } from '../operations';
import { isHospitalSetByHost } from '../rules';
import { type BoundCard, maskedCardNoOf } from './boundCards';
import { isTooShort, TOO_SHORT_MESSAGE, useSendMessage } from './message';
import type { QuestionCategory } from './question';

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

/**
 * Returns the draft changes that make the form list another hospital's card types. The selected card type is cleared,
 * because it belongs to the previous hospital.
 */
const cardHospitalChanges = (cardHospital?: HospitalInfo): Partial<Draft> => ({
  cardHospital,
  areCardTypesHidden: false,
  cardType: '',
});

/** Holds the user's input for a new feedback question, checks the input and sends the question. */
export function useNewQuestion() {
  const { service, launch, launchText } = useService();
  const navigate = useNavigate();
  const sendMessage = useSendMessage();
  const [draft, setDraft] = useState<Draft>({ content: '', cardNo: '', cardType: '', contact: '' });
  const changeDraft = (changes: Partial<Draft>) => setDraft(previous => ({ ...previous, ...changes }));
  const photos = usePhotos(3, { formKind: 'feedback', quality: 0.3, crop: true });
  const hospitals = useLoad(
    async () => (isHospitalSetByHost(service) ? success<HospitalInfo[]>([]) : loadHospitals(service)),
    [],
  );
  const { data: hospitalList = [] } = hospitals;
  const hospital = hospitalList.length === 1 ? hospitalList[0] : draft.hospital;
  const cardHospital = draft.areCardTypesHidden ? undefined : (draft.cardHospital ?? hospital);
  const { category, content, cardNo, cardType, contact } = draft;
  const inputs = [category, content, draft.hospital, cardNo, cardType, contact, ...photos.photos];
  const errors = useFormErrors({ category, content, hospital: [hospital, hospitals.loading] });

  const selectHospital = (selected: HospitalInfo) =>
    changeDraft({ hospital: selected, ...cardHospitalChanges(selected) });
  const selectCard = (card: BoundCard) => {
    const matchingHospital = hospitalList
      .filter(({ hospitalName }) => hospitalName === card.hospitalName)
      .at(-1);
    changeDraft({
      cardNo: maskedCardNoOf(card),
      ...cardHospitalChanges(matchingHospital ?? draft.cardHospital),
    });
  };
  const clearCard = () => changeDraft({ cardNo: '', cardType: '', areCardTypesHidden: true });

  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.showAny([
      ['category', !category, '请选择问题类别'],
      ['content', isTooShort(content), TOO_SHORT_MESSAGE],
      ['hospital', hospitals.loading, '院区正在加载，请稍候'],
      ['hospital', hospitalList.length > 1 && !hospital, '请选择医院'],
    ]);
    if (hasErrors) return;
    const { userId, app: appCode, plat, version } = launch;
    const requestFields = {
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
    await sendMessage(feedbackOperations.AddFeedBackQustion, {
      fields: requestFields,
      photos: photos.photos,
      openList: () => navigate('HistoryProblemPage'),
    });
  });

  return {
    draft,
    changeDraft,
    hasInput: inputs.some(Boolean),
    photos,
    hospitals,
    /** The hospital that the feedback concerns: the user's choice, or the only hospital. */
    hospital,
    selectHospital,
    /** The hospital whose card types the form lists. */
    cardHospital,
    selectCard,
    clearCard,
    errors,
    submit,
  };
}
