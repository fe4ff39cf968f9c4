import { saveFile } from '../../trelliskit/device/files';
import { call } from '../../trelliskit/request';
import { textOf } from '../../trelliskit/rules/json';
import { reports } from '../operations';
import type { ReportRecord } from './record';

/** A part of a file's name: nothing in it can lead to another folder, and no two texts give the same one. */
const nameOf = (value: unknown) =>
  textOf(value).replace(/[^A-Za-z0-9-]/g, character => `_${character.charCodeAt(0).toString(16)}_`) || '_';

/** Where a report's PDF is kept: no other report, patient or hospital has the same place. */
export const pdfFile = ({ hospitalNo, patientId, visitId, reportType, reportNo }: ReportRecord) =>
  `${['reports', ...[hospitalNo, patientId, visitId, reportType, reportNo].map(nameOf)].join('/')}.pdf`;

const asked = ({ reportType, hospitalNo, patientId, reportNo, visitId }: ReportRecord) => ({
  reportType,
  hospitalNo,
  patientId,
  reportNo,
  visitId,
});

/** Fetches a report's PDF and keeps it; answers with what there is to say. */
export async function downloadPdf(record: ReportRecord): Promise<{ saved: boolean; message: string }> {
  const answer = await call(reports.pdfDownloadpdf, asked(record), { read: textOf });
  const pdf = answer.ok && answer.data;
  if (!answer.ok && !answer.code) return { saved: false, message: '网络异常，请稍候重试' };
  if (!pdf) return { saved: false, message: '下载失败' };
  try {
    await saveFile(pdfFile(record), pdf);
    return { saved: true, message: '下载成功' };
  } catch {
    return { saved: false, message: '下载失败' };
  }
}

/** Has the platform mail a report's PDF. */
export async function mailPdf(
  record: ReportRecord,
  toMailAddress: string,
): Promise<{ sent: boolean; message: string }> {
  const answer = await call(reports.pdfSendmail, { ...asked(record), toMailAddress });
  if (!answer.ok && !answer.code) return { sent: false, message: '网络异常，请稍候重试' };
  const sent = answer.ok && !!answer.data;
  return { sent, message: sent ? '发送成功' : '发送失败' };
}

/** Lower case only, and every part of the domain but the last has two characters or more. */
export function isMailAddress(text: string): boolean {
  const [name = '', domain = '', ...rest] = text.split('@');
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
