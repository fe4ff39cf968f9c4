import { useMemo, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { fieldsOf, numberOf } from '../rules/json';
import { colors } from '../views/theme';
import { HtmlView, htmlPage } from './htmlView';

/** Runs in the page: tells how high it is, at first and whenever that changes. */
const tellHeight = `new ResizeObserver(() => {
  const text = JSON.stringify({ type: 'setHeight', height: document.documentElement.offsetHeight });
  if (window.ReactNativeWebView) ReactNativeWebView.postMessage(text);
  else parent.postMessage(text, '*');
}).observe(document.documentElement);`;

const style = `body{margin:0;font:15px/1.6 sans-serif;color:${colors.text};overflow-wrap:anywhere}
div{overflow-x:auto}table,img{max-width:100%}div>:first-child{margin-top:0}div>:last-child{margin-bottom:0}`;

/** Headings and tables too are drawn in lines of one height here. */
const cutTo = (lines: number) =>
  `body>div{max-height:${lines * 1.6}em;display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:${lines};overflow:hidden}
div *{margin:0!important;font-size:1em!important;line-height:1.6!important}`;

/** The text's own scripts don't run: who wrote it couldn't know the word that ours has. */
function growingPage(text: string, lines?: number): string {
  const word = Math.random().toString(36).slice(2);
  return htmlPage(
    text,
    `<meta http-equiv="Content-Security-Policy" content="script-src 'nonce-${word}'">
<style>${style}${lines ? cutTo(lines) : ''}</style><script nonce="${word}">${tellHeight}</script>`,
  );
}

interface AutoHeightHtmlViewProps extends Pick<ViewProps, 'style'> {
  htmlString?: string;
  /** Only about so many of its first lines. */
  lines?: number;
}

/** A hospital's notice or guide, written as HTML, as a part of the screen: as high as its text, and it doesn't scroll. */
export function AutoHeightHtmlView({ htmlString = '', lines, style }: AutoHeightHtmlViewProps) {
  const [height, setHeight] = useState(100);
  const html = useMemo(() => growingPage(htmlString, lines), [htmlString, lines]);
  const hear = (message: unknown) => {
    const { type, height: told } = fieldsOf(message);
    if (type === 'setHeight') setHeight(numberOf(told) || height);
  };
  return (
    <View style={style}>
      <View style={{ height }}>
        <HtmlView html={html} scripts still hear={hear} />
      </View>
    </View>
  );
}
