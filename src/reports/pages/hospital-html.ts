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
   * An extra adjustment that page/wrapper.ts makes to the hospital's HTML:
   * - "large" enlarges text on phones.
   * - "clear" makes table backgrounds transparent.
   * - "notice" shows the watermark `picture` only on phones, together with a disclaimer.
   */
  fit?: string;
  /** The path of a watermark image on the file server. */
  picture?: string;
  /** The text of a watermark. */
  mark?: string;
  /** Whether the page opens at 50% zoom, as most of the app's own report pages do. */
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
 * The name of the hospital RUVEM's wrapper. This wrapper shows the hospital's HTML inside the app's paper-style report
 * layout.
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
 * A wrapper is the markup placed before and after a hospital's own HTML. This function returns the wrapper called
 * `name`, or `undefined` if the name is unknown.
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
  // Mark the report's title with `id="font"`, so that page/wrapper.ts can find and enlarge the title. The title is
  // recognised by its inline style.
  const marked = withoutRefresh(markup).replace('font-size: 28px;font-weight: bold;"', '$& id="font"');
  // RUVEM's wrapper takes the HTML as a JSON string. A script then inserts the HTML into the report layout.
  if (name === onSheet) return temPre + jsonForPage(marked) + temEnd;
  // Add a <body> tag if the HTML has none, because `withNotice` (notice.ts) inserts its banner after that tag.
  const start = /<body[\s>]/i.test(marked) ? '' : '<body>';
  return temPre + start + marked + temEnd;
}
