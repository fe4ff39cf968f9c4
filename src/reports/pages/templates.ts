import { getErrorPage, noElectronicVersion } from './error-page';
import { head } from './head';
import { wrapperTemplate } from './hospital-html';
import { Html, html } from './page/html';
import type { PageFacts } from './page/page';
import { families, kit, pages } from './pages.generated';
import type { ReportTemplate } from './records';
import { hostOf } from './settings';

// The payload is data that no browser runs: the page's own scripts read it and draw.
const payloadStarts = '<script type="application/json" id="payload">';
const payloadEnds = '</script>';

function drawnTemplate(name: string, page: PageFacts): ReportTemplate {
  const { family, title, viewport, root, sheet, text } = page;
  return {
    temPre: html`<!DOCTYPE html>
<html lang="zh-CN" class="${root}" data-page="${name}" data-files="${hostOf('files')}" data-barcodes="${hostOf('barcodes')}"><head>${head(
      {
        title,
        viewport,
        script: family,
        styled: true,
      },
    )}</head><body><div id="bodyBox" class="${sheet}" style="font-size:${text}rem"></div>${new Html(payloadStarts)}`
      .markup,
    temEnd: html`${new Html(payloadEnds)}<script>${new Html(kit + families[family])}</script></body></html>`
      .markup,
  };
}

/** Pages that are still to be drawn say so to the patient. */
function undrawnTemplate(): ReportTemplate {
  const page = getErrorPage(noElectronicVersion);
  const end = page.indexOf('</body>');
  return { temPre: page.slice(0, end) + payloadStarts, temEnd: payloadEnds + page.slice(end) };
}

/** A page by the name that hospitals know it under. */
export function template(name: string): ReportTemplate {
  const page = pages[name];
  if (page) return drawnTemplate(name, page);
  return wrapperTemplate(name) ?? undrawnTemplate();
}
