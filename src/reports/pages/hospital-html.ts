import { jsonForPage } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { withoutRefresh } from '../../trelliskit/web/policy';
import { head } from './head';
import { Html, html } from './page/html';
import { wrapper } from './pages.generated';
import type { ReportTemplate } from './records';
import { hostOf } from './settings';
import { payloadEnds, payloadStarts, sheetStart } from './sheet';

interface Wrapper {
  /**
   * On phones, the script in page/wrapper.ts always fits the hospital's HTML to the screen. `fit` adds one step:
   * - "large" enlarges text on phones.
   * - "clear" makes table backgrounds transparent.
   * - "notice" adds a disclaimer to the watermark `picture`. With "notice", both appear only on phones.
   */
  fit?: string;
  /** The path of a watermark image on the file server. */
  picture?: string;
  /** The text of a watermark. */
  mark?: string;
  /** Whether the page starts zoomed out to half size. That is the default zoom of the app's own report pages. */
  sheet?: boolean;
}

const images = '/patienthtml/public/images';

const frames: Record<string, Wrapper> = {
  getNAPELMedicalHosTmplate: {},
  getLOPANMedicalTmplate: {},
  getVEKORMedicalTmplate: {},
  getRILOMMedicalTmplate: { fit: 'large' },
  getWENAKMedicalTmplate: { fit: 'large' },
  getOMVARMedicalTmplate: { fit: 'large' },
  getTIGAMMedicalTmplate: { fit: 'large', sheet: true },
  getMedicalTmplate: { picture: `${images}/shuiyin.png` },
  getKILEPMedicalTmplate: { picture: `${images}/shuiyin.png` },
  getSAVIKMedicalTmplate: { fit: 'large', picture: `${images}/SAVIK.jpg` },
  getMUROSMedicalTmplate: { fit: 'notice', picture: `${images}/shuiyin2.png` },
  getKOVILMedicalTmplate: { fit: 'clear', mark: 'KOVIL' },
};

const script = html`<script>${new Html(wrapper)}</script>`;

function frame(service: Service, { fit, picture, mark, sheet }: Wrapper): ReportTemplate {
  const address = picture && hostOf(service, 'files') + picture;
  const pre = html`<!DOCTYPE html>
<html lang="zh-CN" data-fit="${fit}" data-picture="${address}" data-mark="${mark}"><head>${head({ viewport: sheet ? 'sheet' : 'none', script: 'wrapper' })}${
    fit === 'large' && html`<style>body{-webkit-text-size-adjust:none;text-size-adjust:none}</style>`
  }`;
  return { temPre: pre.markup, temEnd: script.markup };
}

/**
 * The name of the wrapper for the hospital RUVEM. Unlike the other wrappers, this wrapper shows the hospital's HTML
 * inside the app's paper-style report layout. The HTML is therefore embedded in the page as a JSON string, and a script
 * inserts it into the layout.
 */
const onSheet = 'getRUVEMMedicalTmplate';

const sheetTemplate = (): ReportTemplate => ({
  temPre:
    html`${sheetStart({ title: '处方', script: 'wrapper' })}<body><div id="bodyBox"><div class="sheet open" style="--height:71%"><h1 style="--size:.3rem">RUVEM</h1><pre></pre></div></div>${payloadStarts}`
      .markup,
  temEnd: html`${payloadEnds}${script}</body></html>`.markup,
});

export const wrappers = [...Object.keys(frames), onSheet];

/**
 * Returns the wrapper template called `name`, or `undefined` if the name is unknown. A wrapper is the markup placed
 * before and after a hospital's own HTML.
 */
export function wrapperTemplate(service: Service, name: string): ReportTemplate | undefined {
  if (name === onSheet) return sheetTemplate();
  return Object.hasOwn(frames, name) ? frame(service, frames[name] as Wrapper) : undefined;
}

/**
 * Builds a page from a hospital's own HTML and the wrapper template called `name`. An unknown name selects a plain
 * wrapper. Any meta refresh tag in the HTML is disabled.
 */
export function markupPage(service: Service, name: string, markup: string): string {
  const { temPre, temEnd } = wrapperTemplate(service, name) ?? frame(service, {});
  // Add `id="font"` to the report's title, which is the first bold 28px element. The script in page/wrapper.ts finds
  // the title by this ID. It enlarges the title on phones for wrappers that have `fit: 'large'`.
  const marked = withoutRefresh(markup).replace('font-size: 28px;font-weight: bold;"', '$& id="font"');
  if (name === onSheet) return temPre + jsonForPage(marked) + temEnd;
  // Add a <body> tag if the HTML has none, because `withNotice` (notice.ts) inserts its banner after that tag.
  const start = /<body[\s>]/i.test(marked) ? '' : '<body>';
  return temPre + start + marked + temEnd;
}
