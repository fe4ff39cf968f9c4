import { jsonForPage } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { withoutRefresh } from '../../trelliskit/web/policy';
import { head } from './head';
import { Html, html } from './page/html';
import { pageStart, payloadEndTag, payloadStartTag } from './page-start';
import { wrapper } from './pages.generated';
import type { ReportTemplate } from './records';
import { baseUrlOf } from './settings';

interface WrapperOptions {
  /**
   * An extra adjustment that page/wrapper.ts makes to the hospital's HTML:
   * - "large" enlarges text on phones.
   * - "clear" makes table backgrounds transparent.
   * - "notice" shows the watermark `watermarkPicture` only on phones, together with a disclaimer.
   */
  adjustment?: string;
  /** The path of a watermark image on the file server. */
  watermarkPicture?: string;
  watermarkText?: string;
  /** Whether the page opens at 50% zoom, as most of the app's own report pages do. */
  opensAtHalfZoom?: boolean;
}

const imagesPath = '/patienthtml/public/images';

const wrapperOptions: Record<string, WrapperOptions> = {
  getNAPELMedicalHosTmplate: {},
  getLOPANMedicalTmplate: {},
  getVEKORMedicalTmplate: {},
  getRILOMMedicalTmplate: { adjustment: 'large' },
  getWENAKMedicalTmplate: { adjustment: 'large' },
  getOMVARMedicalTmplate: { adjustment: 'large' },
  getTIGAMMedicalTmplate: { adjustment: 'large', opensAtHalfZoom: true },
  getMedicalTmplate: { watermarkPicture: `${imagesPath}/shuiyin.png` },
  getKILEPMedicalTmplate: { watermarkPicture: `${imagesPath}/shuiyin.png` },
  getSAVIKMedicalTmplate: { adjustment: 'large', watermarkPicture: `${imagesPath}/SAVIK.jpg` },
  getMUROSMedicalTmplate: { adjustment: 'notice', watermarkPicture: `${imagesPath}/shuiyin2.png` },
  getKOVILMedicalTmplate: { adjustment: 'clear', watermarkText: 'KOVIL' },
};

const script = html`<script>${new Html(wrapper)}</script>`;

function createWrapper(
  service: Service,
  { adjustment, watermarkPicture, watermarkText, opensAtHalfZoom }: WrapperOptions,
): ReportTemplate {
  const pictureUrl = watermarkPicture && baseUrlOf(service, 'files') + watermarkPicture;
  const openingMarkup = html`<!DOCTYPE html>
<html lang="zh-CN" data-fit="${adjustment}" data-picture="${pictureUrl}" data-mark="${watermarkText}"><head>${head({ viewport: opensAtHalfZoom ? 'sheet' : 'none', scriptName: 'wrapper' })}${
    adjustment === 'large' && html`<style>body{-webkit-text-size-adjust:none;text-size-adjust:none}</style>`
  }`;
  return { temPre: openingMarkup.markup, temEnd: script.markup };
}

/**
 * The name of the hospital RUVEM's wrapper. This wrapper shows the hospital's HTML inside the app's paper-style report
 * layout.
 */
const sheetWrapperName = 'getRUVEMMedicalTmplate';

const createSheetWrapper = (): ReportTemplate => ({
  temPre:
    html`${pageStart({ title: '处方', scriptName: 'wrapper' })}<body><div id="bodyBox"><div class="sheet open" style="--height:71%"><h1 style="--size:.3rem">RUVEM</h1><pre></pre></div></div>${payloadStartTag}`
      .markup,
  temEnd: html`${payloadEndTag}${script}</body></html>`.markup,
});

export const wrapperNames = [...Object.keys(wrapperOptions), sheetWrapperName];

/**
 * A wrapper is the markup placed before and after a hospital's own HTML. This function returns the wrapper called
 * `name`, or `undefined` if the name is unknown.
 */
export function findWrapper(service: Service, name: string): ReportTemplate | undefined {
  if (name === sheetWrapperName) return createSheetWrapper();
  return Object.hasOwn(wrapperOptions, name)
    ? createWrapper(service, wrapperOptions[name] as WrapperOptions)
    : undefined;
}

/**
 * Builds a page from a hospital's own HTML and the wrapper template called `name`. An unknown name selects a plain
 * wrapper. Any meta refresh tag in the HTML is disabled.
 */
export function hospitalHtmlPage(service: Service, name: string, markup: string): string {
  const { temPre, temEnd } = findWrapper(service, name) ?? createWrapper(service, {});
  // Mark the report's title with `id="font"`, so that page/wrapper.ts can find and enlarge the title. The title is
  // recognised by its inline style.
  const preparedMarkup = withoutRefresh(markup).replace(
    'font-size: 28px;font-weight: bold;"',
    '$& id="font"',
  );
  // RUVEM's wrapper takes the HTML as a JSON string. A script then inserts the HTML into the report layout.
  if (name === sheetWrapperName) return temPre + jsonForPage(preparedMarkup) + temEnd;
  // Add a <body> tag if the HTML has none, because `withNotice` (notice.ts) inserts its banner after that tag.
  const bodyTag = /<body[\s>]/i.test(preparedMarkup) ? '' : '<body>';
  return temPre + bodyTag + preparedMarkup + temEnd;
}
