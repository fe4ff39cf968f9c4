import { saveFile } from '../../trelliskit/device/files';
import { isOutcomeUnknown, type Result, SILENT_FAILURE } from '../../trelliskit/rules/answer';
import { type Fields, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reports } from '../operations';
import type { ReportRecord } from './record';

/**
 * Escapes a value for use as a file or folder name. Escaping dots and slashes prevents path traversal. Different
 * strings always produce different names.
 */
const nameOf = (value: unknown) =>
  textOf(value).replace(/[^A-Za-z0-9-]/g, character => `_${character.charCodeAt(0).toString(16)}_`) || '_';

/** A password-protected PDF of a visit or report, available from the platform. */
export interface LockedPdf {
  /**
   * The segments of the path where the PDF is saved. The first segment is a folder name. The others are IDs, such as
   * the hospital and patient IDs, that make the path unique.
   */
  place: readonly [folder: string, ...parts: unknown[]];
  /** The request fields that identify the PDF on the platform. */
  asked: Fields;
  download: Operation;
  mail: Operation;
}

export const reportPdf = (record: ReportRecord): LockedPdf => {
  const { hospitalNo, patientId, visitId, reportType, reportNo } = record;
  return {
    place: ['reports', hospitalNo, patientId, visitId, reportType, reportNo],
    asked: { reportType, hospitalNo, patientId, reportNo, visitId },
    download: reports.pdfDownloadpdf,
    mail: reports.pdfSendmail,
  };
};

/** Returns the unique file path at which a PDF is stored. */
export const pdfFile = ({ place }: LockedPdf) => `${place.map(nameOf).join('/')}.pdf`;

const WAITING = '请稍后 ...';
const NO_ANSWER = '网络异常，请稍候重试';

/** Returns the error text `what`, followed by the platform's reason if there is one. */
const failure = (what: string, { ok, message }: Result<unknown>) =>
  ok || !message ? what : `${what}：${message}`;

/** Downloads and saves a PDF. Returns whether the file was saved, and a message for the user. */
export async function downloadPdf(
  { call, busy }: Service,
  pdf: LockedPdf,
): Promise<{ saved: boolean; message: string }> {
  const result = await busy(call(pdf.download, pdf.asked, { parse: textOf }), WAITING);
  const content = result.ok && result.data;
  if (isOutcomeUnknown(result)) return { saved: false, message: result === SILENT_FAILURE ? '' : NO_ANSWER };
  if (!content) return { saved: false, message: failure('下载失败', result) };
  try {
    await saveFile(pdfFile(pdf), content);
    return { saved: true, message: '下载成功' };
  } catch {
    return { saved: false, message: '下载失败' };
  }
}

/** Requests that the platform send a PDF by email. */
export async function mailPdf(
  { call, busy }: Service,
  pdf: LockedPdf,
  toMailAddress: string,
): Promise<{ sent: boolean; message: string }> {
  const result = await busy(call(pdf.mail, { ...pdf.asked, toMailAddress }), WAITING);
  if (isOutcomeUnknown(result)) return { sent: false, message: result === SILENT_FAILURE ? '' : NO_ANSWER };
  const sent = result.ok && !!result.data;
  return { sent, message: sent ? '发送成功' : failure('发送失败', result) };
}

/**
 * Returns whether `text` is a valid email address. Each part of the domain, except the last, needs at least two
 * characters: "a@bc.cn" is valid, but "a@b.cn" is not.
 */
export function isMailAddress(text: string): boolean {
  const [name = '', domain = '', ...rest] = text.toLowerCase().split('@');
  const labels = domain.split('.');
  const last = labels.pop() ?? '';
  return (
    !rest.length &&
    /^[a-z0-9]([a-z0-9._-]*[a-z0-9])?$/.test(name) &&
    labels.length > 0 &&
    labels.length < 64 &&
    labels.every(label => /^[a-z0-9][a-z0-9-]*[a-z0-9]$/.test(label)) &&
    /^[a-z0-9]+$/.test(last)
  );
}
