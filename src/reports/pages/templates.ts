import type { Service } from '../../trelliskit/service';
import { noElectronicVersionText } from './error-messages';
import { errorHtmlPage } from './error-page';
import { findWrapper } from './hospital-html';
import { Html, html } from './page/html';
import { defaultTitles, type PageMetadata } from './page/page';
import { pageStart, payloadEndTag, payloadStartTag } from './page-start';
import { kit, layouts, pages } from './pages.generated';
import type { ReportTemplate } from './records';
import { baseUrlOf } from './settings';

function layoutTemplate(service: Service, name: string, page: PageMetadata): ReportTemplate {
  const { layout, kind, title = defaultTitles[kind], viewport, rootFontSize, fontSize = 0.12 } = page;
  const dataAttributes = html` data-page="${name}" data-files="${baseUrlOf(service, 'files')}" data-barcodes="${baseUrlOf(service, 'barcodes')}"`;
  return {
    temPre:
      html`${pageStart({ title, viewport, rootFontSize, dataAttributes, scriptName: layout })}<body><div id="bodyBox" style="--text:${fontSize}rem"></div>${payloadStartTag}`
        .markup,
    temEnd: html`${payloadEndTag}<script>${new Html(kit + layouts[layout])}</script></body></html>`.markup,
  };
}

/** Returns the template for an unknown page name: an error page saying that the report has no electronic version. */
function createErrorTemplate(): ReportTemplate {
  const errorPage = errorHtmlPage(noElectronicVersionText);
  const bodyEnd = errorPage.indexOf('</body>');
  return {
    temPre: errorPage.slice(0, bodyEnd) + payloadStartTag.markup,
    temEnd: payloadEndTag.markup + errorPage.slice(bodyEnd),
  };
}

/** Returns the template of the report page called `name`. See `hospitals.ts` for which hospital uses which page. */
export function pageTemplate(service: Service, name: string): ReportTemplate {
  const page = pages[name];
  if (page) return layoutTemplate(service, name, page);
  return findWrapper(service, name) ?? createErrorTemplate();
}
