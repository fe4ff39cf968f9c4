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
  /** "large" text, "clear" tables over a watermark, a "notice" under it and nothing but on phones. */
  fit?: string;
  /** Watermark, by its path on the file host or as a text. */
  picture?: string;
  mark?: string;
  /** Zoomed out like our own sheets. */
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

/** The one hospital whose markup stands on a sheet of ours: it comes as JSON text. */
const onSheet = 'getRUVEMMedicalTmplate';

const sheetTemplate = (): ReportTemplate => ({
  temPre:
    html`${sheetStart({ title: '处方', script: 'wrapper' })}<body><div id="bodyBox"><div class="sheet open" style="--height:71%"><h1 style="--size:.3rem">RUVEM</h1><pre></pre></div></div>${payloadStarts}`
      .markup,
  temEnd: html`${payloadEnds}${script}</body></html>`.markup,
});

export const wrappers = [...Object.keys(frames), onSheet];

/** The template that frames a hospital's own markup under this name, if there is one. */
export function wrapperTemplate(service: Service, name: string): ReportTemplate | undefined {
  if (name === onSheet) return sheetTemplate();
  return Object.hasOwn(frames, name) ? frame(service, frames[name] as Wrapper) : undefined;
}

/** The page of a hospital's own markup, with no way out, in a plain frame where the name has none. */
export function markupPage(service: Service, name: string, markup: string): string {
  const { temPre, temEnd } = wrapperTemplate(service, name) ?? frame(service, {});
  // Marks the title, which phones then show larger.
  const marked = withoutRefresh(markup).replace('font-size: 28px;font-weight: bold;"', '$& id="font"');
  if (name === onSheet) return temPre + jsonForPage(marked) + temEnd;
  const start = /<body[\s>]/i.test(marked) ? '' : '<body>'; // what stands above reports needs one
  return temPre + start + marked + temEnd;
}
