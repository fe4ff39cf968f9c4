import { platform } from '../../trelliskit/device/platform';
import type { Result } from '../../trelliskit/request';
import { listParser, recordParser, textOf, textsOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { reconcileIfOutcomeUnknown } from '../members/memberListStore';
import { cards } from '../operations';
import { encryptsBinding, hasBindingFailureDialog, usesBindCardRILOM } from '../rules';
import { BindFailDialog } from './form/BindFailDialog';

/** The request fields for binding a card: the card and the patient it belongs to. */
export interface BindCardRecord {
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

const TAKEOVER_CODE = '77';
const BOUND_ELSEWHERE_CODES = ['3314', '74'];
const NOT_MATCHED_CODES = ['4345', '15', '25'];

const notifyCardAdded = ({ host }: Service) => host.send('addOrDeleteCard', '增加医疗卡');

/**
 * A callback that opens the member's detail page. If a binding request gets no response, the user can check on that
 * page whether the card was bound.
 */
type OpenMemberDetail = (record: BindCardRecord) => void;

/**
 * Binds a card and returns whether the binding succeeded. Shows the error on failure.
 * A card may already belong to another account (`TAKEOVER_CODE`). Set `canTakeOver` to offer to move such a card to the
 * user's account.
 */
export async function bindCard(
  { service, send, showError, showDialog, show }: Service,
  record: BindCardRecord,
  openMemberDetail: OpenMemberDetail,
  canTakeOver = false,
): Promise<boolean> {
  const operation = usesBindCardRILOM(service) ? cards.BindCardRILOM : cards.BindCard;
  const options = {
    encrypt: encryptsBinding(service, record),
    openList: () => openMemberDetail(record),
    onSuccess: () => notifyCardAdded(service),
  };
  const result = await reconcileIfOutcomeUnknown(service, send(operation, { ...record }, options), () =>
    notifyCardAdded(service),
  );
  if (result.ok) return true;
  if (canTakeOver && result.code === TAKEOVER_CODE) {
    const text = result.message || '该卡已被其他账号绑定，是否继续绑定？';
    if ((await showDialog({ title: '提示', text })) !== 1) return false;
    const { idType: _, ...forcedRecord } = record;
    return bindCard(service, { ...forcedRecord, forceFlag: '1' }, openMemberDetail);
  }
  if (BOUND_ELSEWHERE_CODES.includes(result.code)) {
    const text = '您的卡已经被其他手机账号绑定，您需要在已绑定账号上解除绑定后才能继续。';
    await showDialog({ text, buttons: ['确定'] });
  } else if (NOT_MATCHED_CODES.includes(result.code) && hasBindingFailureDialog(service)) {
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
  { hospitalNo, idNo, patientName, pid, userId }: BindCardRecord,
) => ({
  hospitalName: theme.HospitalName,
  hospitalNo,
  idNo,
  patientName,
  pid,
  userId,
});

/** Loads the multiple-choice questions that verify the patient's identity. */
export function loadIdentityQuestions(
  { service, call }: Service,
  record: BindCardRecord,
): Promise<Result<Question[]>> {
  const { cardNo, cardType } = record;
  const parse = (raw: unknown) =>
    parseQuestions(raw).filter(({ questionSelectes }) => questionSelectes.length);
  return call(cards.Getrandomverifyqs, { ...patientFieldsOf(service, record), cardNo, cardType }, { parse });
}

/** Sends the answers to the identity questions. If the answers are correct, the platform binds the card. */
export const submitIdentityAnswers = (
  { service, launch, send }: Service,
  record: BindCardRecord,
  questionAnswers: readonly QuestionAnswer[],
  openMemberDetail: OpenMemberDetail,
) => {
  const plat = platform === 'android' ? 'AD' : 'IP';
  const fields = { ...patientFieldsOf(service, record), app: launch.app, plat, questionAnswers };
  return reconcileIfOutcomeUnknown(
    service,
    send(cards.BindIdentity, fields, {
      openList: () => openMemberDetail(record),
      onSuccess: () => notifyCardAdded(service),
    }),
    () => notifyCardAdded(service),
  );
};
