import { deviceOS } from '../../trelliskit/device/platform';
import type { Result } from '../../trelliskit/request';
import { listParser, recordParser, textOf, textsOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { reconcileIfOutcomeUnknown } from '../members/memberListStore';
import { cardOperations } from '../operations';
import {
  encryptsBinding,
  hasBindingFailureDialog,
  isOrdinaryCard,
  usesBindCardRILOM,
  verificationFor,
} from '../rules';
import { BindFailDialog } from './form/BindFailDialog';

/** The request fields for binding a card: the card and the patient it belongs to. */
export interface BindCardRequest {
  app: unknown;
  hospitalNo: string;
  plat: unknown;
  userId: unknown;
  cardNo: string;
  cardType: string;
  idNo: string;
  patientName: string;
  pid: string;
  idType?: string;
  recordId?: '';
  /** The phone number on file at the hospital, and the SMS code sent to that number. */
  mobile?: string;
  code?: string;
  /** If "1", the platform moves the card from another account to the user's account. */
  forceFlag?: '1';
}

const TAKEOVER_POSSIBLE_ERROR_CODE = '77';
const BOUND_ELSEWHERE_CODES = ['3314', '74'];
const PATIENT_NOT_FOUND_ERROR_CODES = ['4345', '15', '25'];

const notifyCardAdded = ({ host }: Service) => host.send('addOrDeleteCard', '增加医疗卡');

/**
 * A callback that opens the member's detail page. If a binding request gets no response, the user can check on that
 * page whether the card was bound.
 */
type OpenMemberDetail = (request: BindCardRequest) => void;

/**
 * Binds a card and returns whether the binding succeeded. Shows the error on failure.
 * A card may already belong to another account (`TAKEOVER_POSSIBLE_ERROR_CODE`). Set `canTakeOver` to offer to move such
 * a card to the user's account.
 */
export async function bindCard(
  { service, send, showError, showDialog, show }: Service,
  request: BindCardRequest,
  openMemberDetail: OpenMemberDetail,
  canTakeOver = false,
): Promise<boolean> {
  const operation = usesBindCardRILOM(service) ? cardOperations.BindCardRILOM : cardOperations.BindCard;
  const options = {
    encrypt: encryptsBinding(service, request),
    openList: () => openMemberDetail(request),
    onSuccess: () => notifyCardAdded(service),
  };
  const result = await reconcileIfOutcomeUnknown(service, send(operation, { ...request }, options), () =>
    notifyCardAdded(service),
  );
  if (result.ok) return true;
  if (canTakeOver && result.code === TAKEOVER_POSSIBLE_ERROR_CODE) {
    const text = result.message || '该卡已被其他账号绑定，是否继续绑定？';
    if ((await showDialog({ title: '提示', text })) !== 1) return false;
    const { idType: _, ...requestWithoutIdType } = request;
    return bindCard(service, { ...requestWithoutIdType, forceFlag: '1' }, openMemberDetail);
  }
  // Explain errors only for an ordinary card that is bound straight from the form, without further verification.
  // Otherwise show the platform's message.
  const explainsErrors = isOrdinaryCard(request) && verificationFor(service, request) === 'nothing';
  if (explainsErrors && BOUND_ELSEWHERE_CODES.includes(result.code)) {
    const text = '您的卡已经被其他手机账号绑定，您需要在已绑定账号上解除绑定后才能继续。';
    await showDialog({ text, buttons: ['确定'] });
  } else if (
    explainsErrors &&
    PATIENT_NOT_FOUND_ERROR_CODES.includes(result.code) &&
    hasBindingFailureDialog(service)
  ) {
    await show(close => <BindFailDialog onClose={close} />);
  } else {
    showError(result);
  }
  return false;
}

const parseQuestions = listParser(
  recordParser({ title: textOf, questionSelectes: textsOf, questionNo: textOf }),
);
export type Question = ReturnType<typeof parseQuestions>[number];

export interface QuestionAnswer {
  questionNo: string;
  questionAnswer: string;
}

const patientFieldsOf = (
  { theme }: Service,
  { hospitalNo, idNo, patientName, pid, userId }: BindCardRequest,
) => ({
  hospitalName: theme.HospitalName,
  hospitalNo,
  idNo,
  patientName,
  pid,
  userId,
});

export function loadIdentityQuestions(
  { service, call }: Service,
  request: BindCardRequest,
): Promise<Result<Question[]>> {
  const { cardNo, cardType } = request;
  const parse = (raw: unknown) =>
    parseQuestions(raw).filter(({ questionSelectes }) => questionSelectes.length);
  return call(
    cardOperations.Getrandomverifyqs,
    { ...patientFieldsOf(service, request), cardNo, cardType },
    { parse },
  );
}

/** Sends the answers to the identity questions. If the answers are correct, the platform binds the card. */
export const submitIdentityAnswers = (
  { service, launch, send }: Service,
  request: BindCardRequest,
  questionAnswers: readonly QuestionAnswer[],
  openMemberDetail: OpenMemberDetail,
) => {
  const plat = deviceOS === 'android' ? 'AD' : 'IP';
  const fields = { ...patientFieldsOf(service, request), app: launch.app, plat, questionAnswers };
  return reconcileIfOutcomeUnknown(
    service,
    send(cardOperations.BindIdentity, fields, {
      openList: () => openMemberDetail(request),
      onSuccess: () => notifyCardAdded(service),
    }),
    () => notifyCardAdded(service),
  );
};
