import { saveFile } from '../../trelliskit/device/files';
import { type Fields, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, type Result, SILENT_FAILURE } from '../../trelliskit/rules/result';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reportOperations } from '../operations';
import type { ReportRecord } from './record';

/**
 * Escapes a value for use as a file or folder name. Escaping dots and slashes prevents path traversal. Different
 * strings always produce different names.
 */
const escapeFileName = (value: unknown) =>
  textOf(value).replace(/[^A-Za-z0-9-]/g, character => `_${character.charCodeAt(0).toString(16)}_`) || '_';

/** A password-protected PDF of a visit or report, available from the platform. */
export interface LockedPdf {
  /**
   * The segments of the path where the PDF is saved. The first segment is a folder name. The others are IDs, such as
   * the hospital and patient IDs, that make the path unique.
   */
  pathSegments: readonly [folder: string, ...ids: unknown[]];
  /** The request fields that identify the PDF on the platform. */
  requestFields: Fields;
  downloadOperation: Operation;
  mailOperation: Operation;
}

export const reportPdfOf = (record: ReportRecord): LockedPdf => {
  const { hospitalNo, patientId, visitId, reportType, reportNo } = record;
  return {
    pathSegments: ['reports', hospitalNo, patientId, visitId, reportType, reportNo],
    requestFields: { reportType, hospitalNo, patientId, reportNo, visitId },
    downloadOperation: reportOperations.pdfDownloadpdf,
    mailOperation: reportOperations.pdfSendmail,
  };
};

/** Returns the unique file path at which a PDF is stored. */
export const pdfPathOf = ({ pathSegments }: LockedPdf) => `${pathSegments.map(escapeFileName).join('/')}.pdf`;

const WAITING_TEXT = '请稍后 ...';

/** Returns the message for a request that got no response, or '' if the user has stopped waiting. */
const noResponseText = (result: Result<unknown>) => (result === SILENT_FAILURE ? '' : '网络异常，请稍候重试');

/** Returns `errorText`, followed by the platform's reason if there is one. */
const failureText = (errorText: string, { ok, message }: Result<unknown>) =>
  ok || !message ? errorText : `${errorText}：${message}`;

/** Downloads and saves a PDF. Returns whether the file was saved, and a message for the user. */
export async function downloadPdf(
  { call, busy }: Service,
  pdf: LockedPdf,
): Promise<{ isSaved: boolean; message: string }> {
  const result = await busy(call(pdf.downloadOperation, pdf.requestFields, { parse: textOf }), WAITING_TEXT);
  if (isOutcomeUnknown(result)) return { isSaved: false, message: noResponseText(result) };
  if (!result.ok || !result.data) return { isSaved: false, message: failureText('下载失败', result) };
  try {
    await saveFile(pdfPathOf(pdf), result.data);
    return { isSaved: true, message: '下载成功' };
  } catch {
    return { isSaved: false, message: '下载失败' };
  }
}

/** Requests that the platform send a PDF by email. */
export async function emailPdf(
  { call, busy }: Service,
  pdf: LockedPdf,
  toMailAddress: string,
): Promise<{ isSent: boolean; message: string }> {
  const result = await busy(call(pdf.mailOperation, { ...pdf.requestFields, toMailAddress }), WAITING_TEXT);
  if (isOutcomeUnknown(result)) return { isSent: false, message: noResponseText(result) };
  if (!result.ok || !result.data) return { isSent: false, message: failureText('发送失败', result) };
  return { isSent: true, message: '发送成功' };
}

/**
 * Returns whether `text` is a valid email address in lower case. Each part of the domain, except the last, needs at
 * least two characters: "a@bc.cn" is valid, but "a@b.cn" is not.
 */
export function isEmailAddress(text: string): boolean {
  const [localPart = '', domain = '', ...rest] = text.split('@');
  const labels = domain.split('.');
  const topLevelDomain = labels.pop() ?? '';
  return (
    !rest.length &&
    /^[a-z0-9]([a-z0-9._-]*[a-z0-9])?$/.test(localPart) &&
    labels.length > 0 &&
    labels.length < 64 &&
    labels.every(label => /^[a-z0-9][a-z0-9-]*[a-z0-9]$/.test(label)) &&
    /^[a-z0-9]+$/.test(topLevelDomain)
  );
}
