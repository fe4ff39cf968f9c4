import type { Service } from '../../trelliskit/service';
import { getErrorPage } from './error-page';
import { wrapperTemplate } from './hospital-html';
import { Html, html } from './page/html';
import { kinds, type PageFacts } from './page/page';
import { kit, layouts, pages } from './pages.generated';
import { noElectronicVersion } from './reasons';
import type { ReportTemplate } from './records';
import { hostOf } from './settings';
import { payloadEnds, payloadStarts, sheetStart } from './sheet';

function drawnTemplate(service: Service, name: string, page: PageFacts): ReportTemplate {
  const { layout, kind, title = kinds[kind], viewport, root, text = 0.12 } = page;
  const data = html` data-page="${name}" data-files="${hostOf(service, 'files')}" data-barcodes="${hostOf(service, 'barcodes')}"`;
  return {
    temPre:
      html`${sheetStart({ title, viewport, root, data, script: layout })}<body><div id="bodyBox" style="--text:${text}rem"></div>${payloadStarts}`
        .markup,
    temEnd: html`${payloadEnds}<script>${new Html(kit + layouts[layout])}</script></body></html>`.markup,
  };
}

/** Returns the template for an unknown page name: an error page saying that the report has no electronic version. */
function missingTemplate(): ReportTemplate {
  const page = getErrorPage(noElectronicVersion);
  const end = page.indexOf('</body>');
  return { temPre: page.slice(0, end) + payloadStarts.markup, temEnd: payloadEnds.markup + page.slice(end) };
}

/** Returns the template of the report page called `name`. See `hospitals.ts` for which hospital uses which page. */
export function template(service: Service, name: string): ReportTemplate {
  const page = pages[name];
  if (page) return drawnTemplate(service, name, page);
  return wrapperTemplate(service, name) ?? missingTemplate();
}
