import { hasPermission, requestPermission } from '../device/permissions';
import { showPermissionHelp } from '../overlay/permission';
import type { Result } from '../request';
import { recordParser, textOf } from '../rules/json';
import type { Service } from '../service';
import { type Operation, operationsOf } from '../service/endpoints';
import { faceEndpoints } from '../service/kitEndpoints';

const faceOperations = operationsOf(faceEndpoints);

/** The purposes of a face check: to verify a person (`AUDIT`), or to turn privacy protection on or off (`PRIVITE`). */
export const FaceRecognizeType = {
  AUDIT: 0,
  OPEN_PRIVITE: 1,
  CLOSEP_PRIVITE: 2,
  AUDIT_AND_OPEN_PRIVITE: 3,
  /** Renews an earlier verification. */
  RENEW: 4,
} as const;

/** Outcomes of the host's face check. Only `AUDIT_PASS` counts as a success. */
export const AuditState = {
  AUDIT_EXCEPTION: '-2',
  AUDIT_NOT: '-1',
  AUDIT_IN_AUDIT: '0',
  AUDIT_FAIL: '1',
  AUDIT_PASS: '2',
  AUDIT_USER_CHOOSE_OTHER: '3',
} as const;

type Purpose = (typeof FaceRecognizeType)[keyof typeof FaceRecognizeType];

interface Person {
  pid: string;
  idNo?: string;
  idType?: string;
}

const parseToken = recordParser({ recordId: textOf });
type Token = ReturnType<typeof parseToken>;

/**
 * The result of a face check. `auditState` says whether the face matched. `ok` can be true even if the face did not
 * match.
 */
export type FaceCheckResult = Result<Token> & { auditState?: string };

/**
 * The platform operation to call after a successful face check, for each purpose. `AUDIT` and `AUDIT_AND_OPEN_PRIVITE`
 * are not listed, because `getAuthorizeToken` handles these two purposes separately.
 */
const privacyOperations: Partial<Record<Purpose, Operation>> = {
  [FaceRecognizeType.OPEN_PRIVITE]: faceOperations.Openprivacy,
  [FaceRecognizeType.CLOSEP_PRIVITE]: faceOperations.Closeprivacy,
  [FaceRecognizeType.RENEW]: faceOperations.DeleteAudit,
};

async function requestCameraAccess(service: Service): Promise<boolean> {
  if (await hasPermission('camera').catch(() => false)) return true;
  const permission = await requestPermission('camera').catch(() => 'denied');
  if (permission === 'never_ask_again') await showPermissionHelp(service);
  return permission === 'granted';
}

/**
 * Requests a token from the platform and has the host run the face check with it. Returns `undefined` if camera access
 * is denied or the host returns no outcome.
 */
async function checkFace(
  { service, launch, launchText, call, host, busy, toast }: Service,
  { pid, idNo, idType }: Person,
  tokenOperation: Operation,
): Promise<FaceCheckResult | undefined> {
  if (!(await requestCameraAccess(service))) return undefined;
  const { app: appCode, userId } = launch;
  const { url, version } = tokenOperation(service);
  const endpoint = { url, version: launchText('isBindCard') === '1' ? version : '2.0.0' };
  const tokenResult = await busy(
    call(endpoint, { appCode, pid, userId, idNo, idType }, { parse: parseToken }),
  );
  if (!tokenResult.ok) return tokenResult;
  const outcome = await host.callAsync('faceRecognition', JSON.stringify(tokenResult.data));
  if (!outcome) return undefined;
  const auditState = String(outcome.auditState);
  if (auditState !== AuditState.AUDIT_PASS) toast('认证失败');
  return { ...tokenResult, auditState };
}

export const FaceRecognition = {
  /**
   * Verifies a person by face recognition, and calls the platform operations for `purpose`. Returns `undefined` in
   * these cases:
   * - Camera access is denied.
   * - The host returns no outcome.
   * - The person fails the check and `purpose` is not `AUDIT`.
   */
  async getAuthorizeToken(
    { service, launch, call, send, busy }: Service,
    person: Person,
    purpose: Purpose,
  ): Promise<FaceCheckResult | undefined> {
    const privacyOperation = privacyOperations[purpose];
    const checkResult = await checkFace(
      service,
      person,
      privacyOperation ? faceOperations.GetAuthorizeToken : faceOperations.GetAuditToken,
    );
    if (!checkResult?.ok) return checkResult;

    const { app: appCode, userId, hospitalNo } = launch;
    const memberFields = { appCode, userId, pid: person.pid };
    const recordId = checkResult.data?.recordId;
    const hasPassed = checkResult.auditState === AuditState.AUDIT_PASS;
    if (purpose === FaceRecognizeType.AUDIT || (hasPassed && !privacyOperation)) {
      const openPrivacy = purpose !== FaceRecognizeType.AUDIT;
      const auditResult = await send(faceOperations.Auditnotify, {
        ...memberFields,
        recordId,
        openPrivacy,
        hospitalNo,
      });
      return auditResult.ok || !hasPassed ? checkResult : auditResult;
    }
    if (!hasPassed || !privacyOperation) return undefined;
    const authorizationResult = await busy(
      call(
        faceOperations.GetFaceAuthorize,
        { ...memberFields, recordId },
        { parse: recordParser({ faceAuthorize: textOf }) },
      ),
    );
    if (!authorizationResult.ok) return authorizationResult;
    const { faceAuthorize } = authorizationResult.data ?? {};
    const privacyResult = await send(privacyOperation, { ...memberFields, faceAuthorize });
    return privacyResult.ok ? checkResult : privacyResult;
  },

  bindCard: ({ call }: Service, fields: Record<string, unknown>) =>
    call(faceOperations.BindCard, fields, { encrypt: false }),
};
