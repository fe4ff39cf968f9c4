import { useRef, useState } from 'react';
import { useFormErrors } from '../../trelliskit/form';
import { isSameValue } from '../../trelliskit/rules/json';
import { ValidateTools } from '../../trelliskit/rules/validate';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { showNotice } from '../../trelliskit/web/notice';
import type { EditableFormParams } from '..';
import { DEFAULT_NOTICE, hospitalTextOr } from '../defaultTexts';
import { deleteRegistration, stepTitle } from '../registration';
import { checksOf } from './checks';
import { type Answers, answersOf, type FormItem, type FormName, forms, itemsOf } from './items';
import { InsertType, sendRegistration, type UploadedPhotos } from './send';
import { checkPhone } from './smsCheck';
import { useDictionary } from './useDictionary';

const dictionaryTypes = { nation: '6', profession: '4' } as const;

/**
 * The hospital's registration form: the user's answers, and the header, which warns before unsaved answers are lost.
 * `submit` validates the answers, then submits the registration or saves it as a draft.
 */
export function useRegistrationForm(form: FormName, formParams: EditableFormParams) {
  const service = useService();
  const { registration, info, draft } = formParams;
  const { config, type, hospitalNo, origin } = registration;
  const navigate = useNavigate();
  const items = itemsOf(form, type);
  const [input, setInput] = useState(() => answersOf(draft));
  /** The last phone number verified by SMS code. The number in a saved draft counts as verified. */
  const [verifiedPhone, setVerifiedPhone] = useState(draft?.phoneNumberOne ?? '');
  const uploadedPhotos = useRef<UploadedPhotos>({});
  const changeAnswers = (changes: Partial<Answers>) => setInput(previous => ({ ...previous, ...changes }));
  const hasChanges = !isSameValue(input, answersOf(draft));
  useHeader({
    title: stepTitle(origin, '首诊建档登记表'),
    leaveWarning: draft ? hasChanges && UNSAVED : '确定放弃此次首诊建档信息吗？',
  });

  const dictionaries = {
    nation: useDictionary(dictionaryTypes.nation, hospitalNo, items.includes('nation')),
    profession: useDictionary(dictionaryTypes.profession, hospitalNo, items.includes('profession')),
  };
  const certificateNation = dictionaries.nation.data?.find(
    ({ dictName }) => dictName && dictName === info.nation,
  );
  /** The user's input. Until the user selects an ethnic group, the group on the ID document is used. */
  const answers = { ...input, nation: input.nation ?? certificateNation };
  const errors = useFormErrors<FormItem>({
    nation: answers.nation,
    profession: answers.profession,
    phone: [answers.phoneNumberOne, verifiedPhone],
    phone2: answers.phoneNumberTwo,
    marriage: answers.whetherMarry,
    job: [answers.whetherJob, answers.organizationName],
    expense: [answers.expenseType, answers.medicalInsuranceNo],
    allergy: answers.allergicHistory,
  });

  const verifyPhone = useSubmit(async () => {
    const { phoneNumberOne: mobile } = answers;
    if (errors.anyIn([['phone', !ValidateTools.validateMobile(mobile), '请输入有效的手机号']])) return;
    if (await checkPhone(service, mobile)) setVerifiedPhone(mobile);
  });

  const replaceWithHistory = () =>
    navigate('RegistrationHistory', { registration, endsSteps: true }, { replace: true });
  const submit = useSubmit(async (insertType: InsertType) => {
    if (errors.anyIn(checksOf(form, items, answers, verifiedPhone))) return;
    const isSubmission = insertType === InsertType.Commit;
    if (isSubmission && (forms[form].isGeneric || config.buildCommitShowFlag)) {
      const html = hospitalTextOr(DEFAULT_NOTICE, config.buildCommitShow);
      if (!(await showNotice(service, { html, buttons: ['取消', '确定'] }))) return;
    }
    const openHistory = () => navigate('RegistrationHistory', { registration });
    const firstVisitId = await sendRegistration(
      service,
      formParams,
      answers,
      insertType,
      uploadedPhotos.current,
      openHistory,
    );
    if (firstVisitId === undefined) return;
    if (isSubmission)
      navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId }, { replace: true });
    else replaceWithHistory();
  });
  const deleteDraft = useSubmit(async () => {
    if (await deleteRegistration(service, draft?.firstVisitId ?? '')) replaceWithHistory();
  });

  const isPhoneVerified = !!verifiedPhone && verifiedPhone === answers.phoneNumberOne;
  return {
    items,
    answers,
    changeAnswers,
    errors,
    dictionaries,
    isPhoneVerified,
    verifyPhone,
    submit,
    deleteDraft,
  };
}

export type RegistrationFormState = ReturnType<typeof useRegistrationForm>;
