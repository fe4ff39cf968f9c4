import { getErrorPage } from '../../src/reports/pages/error-page';
import { framed, wrappers, wrapperTemplate } from '../../src/reports/pages/hospital-html';
import type { PageFacts } from '../../src/reports/pages/page/page';
import { pages } from '../../src/reports/pages/pages.generated';
import {
  data,
  drugPages,
  itemPages,
  recordItems,
  response,
  type Shape,
} from '../../src/reports/pages/payload';
import type { ReportTemplate } from '../../src/reports/pages/records';
import { template } from '../../src/reports/pages/templates';
import { jsonForPage } from '../../src/trelliskit/rules/json';
import { hospitalMarkup, type Length, oddMarkup, reportData } from './records';

const shapes: Record<Shape['takes'], Shape> = {
  data,
  response,
  drugPages: drugPages(() => 5),
  itemPages: itemPages(20),
  recordItems,
};

const types: Record<string, string> = { 检验: '1', 检查: '2', 病理: '4', 处方: '5', 病历: '6' };

const typeOf = (title: string) => Object.entries(types).find(([word]) => title.includes(word))?.[1] ?? '1';

const join = ({ temPre, temEnd }: ReportTemplate, payload: string) => temPre + payload + temEnd;

/** Pages by name, with what they show. */
export const samples: Record<string, string> = {
  ...Object.fromEntries(Object.entries(pages).map(([name, { title }]) => [name, `${title} ${name}`])),
  ...Object.fromEntries(wrappers.map(name => [name, `医院页面 ${name}`])),
  getErrorPage: '错误 getErrorPage',
};

/** What a page takes of a made-up report of its kind. */
export function samplePayload({ takes, title }: PageFacts, length: Length, count?: number): unknown {
  const answer = { errCode: '0', data: reportData(typeOf(title), length, count), waterMarkId: '13912342087' };
  return shapes[takes].of(answer, {});
}

export function samplePage(name: string, length: Length, count?: number): string {
  const page = pages[name];
  if (page) return join(template(name), jsonForPage(samplePayload(page, length, count)));
  const wrapper = wrapperTemplate(name);
  return wrapper
    ? framed(wrapper, length === 'odd' ? oddMarkup : hospitalMarkup)
    : getErrorPage('500', '医院系统正在升级，请明天再试');
}
