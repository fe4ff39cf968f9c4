import { useRef, useState } from 'react';
import { useFormErrors } from '../../trelliskit/form';
import { isSameValue } from '../../trelliskit/rules/json';
import { ValidateTools } from '../../trelliskit/rules/validate';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { showNotice } from '../../trelliskit/web/notice';
import type { EditableFormParams } from '..';
import { DEFAULT_NOTICE, hospitalTextOr } from '../defaultTexts';
import { deleteDraftRegistration, stepTitleFor } from '../registration';
import { answerChecksOf } from './checks';
import {
  type Answers,
  type FormName,
  formConfigs,
  initialAnswersOf,
  type QuestionName,
  questionsOf,
} from './items';
import { InsertType, sendRegistration, type UploadedPhotoUrls } from './send';
import { verifyPhoneBySms } from './smsCheck';
import { useDictionary } from './useDictionary';

const dictionaryTypes = { nation: '6', profession: '4' } as const;

/**
 * The hospital's registration form: the user's answers, and the header, which warns before unsaved answers are lost.
 * `submitOrSaveDraft` validates the answers, then submits the registration or saves it as a draft.
 */
export function useRegistrationForm(formName: FormName, formParams: EditableFormParams) {
  const service = useService();
  const { registration, info, draft } = formParams;
  const { config, patientType, hospitalNo, origin } = registration;
  const navigate = useNavigate();
  const questions = questionsOf(formName, patientType);
  const [input, setInput] = useState(() => initialAnswersOf(draft));
  /** The last phone number verified by SMS code. The number in a saved draft counts as verified. */
  const [verifiedPhone, setVerifiedPhone] = useState(draft?.phoneNumberOne ?? '');
  const uploadedPhotoUrls = useRef<UploadedPhotoUrls>({});
  const changeAnswers = (changes: Partial<Answers>) => setInput(previous => ({ ...previous, ...changes }));
  const hasChanges = !isSameValue(input, initialAnswersOf(draft));
  useHeader({
    title: stepTitleFor(origin, '首诊建档登记表'),
    leaveWarning: draft ? hasChanges && UNSAVED_WARNING : '确定放弃此次首诊建档信息吗？',
  });

  const dictionaries = {
    nation: useDictionary(dictionaryTypes.nation, hospitalNo, questions.includes('nation')),
    profession: useDictionary(dictionaryTypes.profession, hospitalNo, questions.includes('profession')),
  };
  const certificateNation = dictionaries.nation.data?.find(
    ({ dictName }) => dictName && dictName === info.nation,
  );
  /** The user's input. Until the user selects an ethnic group, the group on the ID document is used. */
  const answers = { ...input, nation: input.nation ?? certificateNation };
  const errors = useFormErrors<QuestionName>({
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
    if (errors.showAny([['phone', !ValidateTools.validateMobile(mobile), '请输入有效的手机号']])) return;
    if (await verifyPhoneBySms(service, mobile)) setVerifiedPhone(mobile);
  });

  const replaceWithHistory = () =>
    navigate('RegistrationHistory', { registration, closesStepsOnBack: true }, { replace: true });
  const submitOrSaveDraft = useSubmit(async (insertType: InsertType) => {
    if (errors.showAny(answerChecksOf(formName, questions, answers, verifiedPhone))) return;
    const isSubmission = insertType === InsertType.Commit;
    if (isSubmission && (formConfigs[formName].isGeneric || config.buildCommitShowFlag)) {
      const html = hospitalTextOr(DEFAULT_NOTICE, config.buildCommitShow);
      if (!(await showNotice(service, { html, buttons: ['取消', '确定'] }))) return;
    }
    const openHistory = () => navigate('RegistrationHistory', { registration });
    const firstVisitId = await sendRegistration(
      service,
      formParams,
      answers,
      insertType,
      uploadedPhotoUrls.current,
      openHistory,
    );
    if (firstVisitId === undefined) return;
    if (isSubmission)
      navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId }, { replace: true });
    else replaceWithHistory();
  });
  const deleteDraft = useSubmit(async () => {
    if (await deleteDraftRegistration(service, draft?.firstVisitId ?? '')) replaceWithHistory();
  });

  const isPhoneVerified = !!verifiedPhone && verifiedPhone === answers.phoneNumberOne;
  return {
    questions,
    answers,
    changeAnswers,
    errors,
    dictionaries,
    isPhoneVerified,
    verifyPhone,
    submitOrSaveDraft,
    deleteDraft,
  };
}

export type RegistrationFormState = ReturnType<typeof useRegistrationForm>;
