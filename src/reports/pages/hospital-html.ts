import { withoutRefresh } from '../../trelliskit/web/policy';
import { head } from './head';
import { Html, html } from './page/html';
import { wrapper } from './pages.generated';
import type { ReportTemplate } from './records';
import { hostOf } from './settings';

interface Wrapper {
  /** "large" text, "clear" tables over a watermark, a "notice" under it and nothing but on phones. */
  fit?: string;
  /** Watermark, by its path on the file host. */
  picture?: string;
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
  getKOVILMedicalTmplate: { fit: 'clear', picture: `${images}/shuiyin.png` },
};

const script = html`<script>${new Html(wrapper)}</script>`;

function frame({ fit, picture, sheet }: Wrapper): ReportTemplate {
  const address = picture && hostOf('files') + picture;
  const pre = html`<!DOCTYPE html>
<html data-fit="${fit}" data-picture="${address}"><head>${head({ viewport: sheet ? 'sheet' : 'none', script: 'wrapper' })}${
    fit === 'large' && html`<style>body{-webkit-text-size-adjust:none;text-size-adjust:none}</style>`
  }`;
  return { temPre: pre.markup, temEnd: script.markup };
}

/** The one hospital whose markup stands on a sheet of ours. */
const onSheet = (): ReportTemplate => ({
  temPre: html`<!DOCTYPE html>
<html><head>${head({ title: '处方', script: 'wrapper', styled: true })}</head><body><div id="bodyBox" class="open"><h1 style="font-size:.3rem">RUVEM</h1><pre></pre></div><template>`
    .markup,
  temEnd: html`</template>${script}</body></html>`.markup,
});

export const wrappers = [...Object.keys(frames), 'getRUVEMMedicalTmplate'];

/** The template that frames a hospital's own markup under this name, if there is one. */
export function wrapperTemplate(name: string): ReportTemplate | undefined {
  if (name === 'getRUVEMMedicalTmplate') return onSheet();
  return Object.hasOwn(frames, name) ? frame(frames[name] as Wrapper) : undefined;
}

/** A hospital's own markup in its frame, with its title marked, which phones show larger, and no way out. */
export const framed = ({ temPre, temEnd }: ReportTemplate, markup: string): string =>
  temPre + withoutRefresh(markup).replace('font-size: 28px;font-weight: bold;"', '$& id="font"') + temEnd;
