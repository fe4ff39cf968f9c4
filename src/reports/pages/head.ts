import { NO_FRAMES_OR_FORMS_POLICY } from '../../trelliskit/web/policy';
import { Html, html } from './page/html';
import { hashes } from './pages.generated';

const viewports = {
  sheet: 'width=device-width, initial-scale=0.5, maximum-scale=3',
  structured: 'width=device-width,initial-scale=0.4,minimum-scale=0.4,maximum-scale=3',
  physical: 'width=device-width, initial-scale=0.6, maximum-scale=3',
  internet: 'width=device-width, initial-scale=1.0',
  none: '',
};

export type Viewport = keyof typeof viewports;

interface HeadOptions {
  title?: string;
  viewport?: Viewport;
  /**
   * The name of the only script that the page may run. The script's hash is looked up in `hashes` and written into the
   * Content Security Policy. If `scriptName` is omitted, no script may run.
   */
  scriptName?: string;
}

export function head({ title, viewport = 'sheet', scriptName }: HeadOptions): Html {
  const scriptSource = scriptName ? `'sha256-${hashes[scriptName]}'` : "'none'";
  // A hospital's own HTML, which the script "wrapper" adapts to phones, may link to stylesheets.
  const linkedStyleSource = scriptName === 'wrapper' && '* ';
  return html`<meta charset="UTF-8">${
    viewports[viewport] && html`<meta name="viewport" content="${viewports[viewport]}">`
  }<meta name="format-detection" content="telephone=no"><meta name="apple-mobile-web-app-capable" content="yes"><meta name="apple-mobile-web-app-status-bar-style" content="black"><meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src * data: blob:; style-src ${linkedStyleSource}'unsafe-inline'; script-src ${new Html(scriptSource)}; ${new Html(NO_FRAMES_OR_FORMS_POLICY)}">${
    title && html`<title>${title}</title>`
  }`;
}
