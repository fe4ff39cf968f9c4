import { useMemo, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { fieldsOf, numberOf } from '../rules/json';
import { colors } from '../views/theme';
import { createHtmlPage, HtmlView } from './htmlView';

/**
 * A script for the web page. It posts the page's height and zoom level on load, and again whenever either changes. The
 * script must also run in web views from 2018, which lack newer syntax such as `?.`.
 */
const heightScript = `const viewport = window.visualViewport;
const tell = () => {
  const zoom = viewport ? viewport.scale : 1;
  const text = JSON.stringify({ type: 'setHeight', height: document.documentElement.offsetHeight, zoom });
  if (window.ReactNativeWebView) ReactNativeWebView.postMessage(text);
  else parent.postMessage(text, '*');
};
addEventListener('DOMContentLoaded', () => new ResizeObserver(tell).observe(document.documentElement));
if (viewport) viewport.addEventListener('resize', tell);`;

const pageCss = `body{margin:0;font:15px/1.6 sans-serif;color:${colors.text};overflow-wrap:anywhere}
div{overflow-x:auto}table,img{max-width:100%}div>:first-child{margin-top:0}div>:last-child{margin-bottom:0}`;

/**
 * Returns CSS that cuts the content off after `maxLines` lines. The CSS gives headings and tables the same font size as
 * the body text, so that all lines are equally tall.
 */
const createClampCss = (maxLines: number) =>
  `body>div{max-height:${maxLines * 1.6}em;display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:${maxLines};overflow:hidden}
div *{margin:0!important;font-size:1em!important;line-height:1.6!important}`;

/**
 * Wraps `html` in an HTML page that reports its own height. The page's Content Security Policy allows only the script
 * that has the random nonce, so scripts in `html` cannot run.
 */
function createAutoHeightHtmlPage(html: string, maxLines?: number): string {
  const nonce = Math.random().toString(36).slice(2);
  return createHtmlPage(
    html,
    `<meta http-equiv="Content-Security-Policy" content="script-src 'nonce-${nonce}'">
<style>${pageCss}${maxLines ? createClampCss(maxLines) : ''}</style><script nonce="${nonce}">${heightScript}</script>`,
  );
}

interface AutoHeightHtmlViewProps extends Pick<ViewProps, 'style'> {
  htmlString?: string;
  /** The approximate maximum number of lines to show. */
  maxLines?: number;
  /** Called when the text is first rendered, and again when the page's size or zoom changes. */
  onRender?(): void;
}

/**
 * Embeds a hospital's HTML notice or guide in a screen. The view is as tall as its content, and scrolls only after the
 * user has zoomed in.
 */
export function AutoHeightHtmlView({ htmlString = '', maxLines, onRender, style }: AutoHeightHtmlViewProps) {
  const [height, setHeight] = useState(100);
  const [isZoomed, setZoomed] = useState(false);
  const html = useMemo(() => createAutoHeightHtmlPage(htmlString, maxLines), [htmlString, maxLines]);
  const onMessage = (message: unknown) => {
    const { type, height: pageHeight, zoom } = fieldsOf(message);
    if (type !== 'setHeight') return;
    setHeight(numberOf(pageHeight) || height);
    setZoomed((numberOf(zoom) ?? 1) > 1.01);
    onRender?.();
  };
  return (
    <View style={style}>
      <View style={{ height }}>
        <HtmlView html={html} javaScriptEnabled disableScroll={!isZoomed} onMessage={onMessage} />
      </View>
    </View>
  );
}
