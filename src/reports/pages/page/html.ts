import { textOf } from '../../../trelliskit/rules/json';

export type Text = string | number | null | undefined;
/** False shows nothing, so that a part can stand after its condition. */
export type Content = Html | Text | false | readonly Content[];

/** Markup. Whatever else reaches a page is text and shows as its characters. */
export class Html {
  constructor(readonly markup: string) {}
}

const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

const special = /[&<>"']/;

/** The markup of whatever a page shows; empty when that is nothing. */
export function markupOf(content: Content): string {
  if (content instanceof Html) return content.markup;
  if (Array.isArray(content)) return content.map(markupOf).join('');
  const text = textOf(content);
  return special.test(text) ? text.replace(/[&<>"']/g, character => entities[character] as string) : text;
}

export const html = (parts: TemplateStringsArray, ...values: Content[]): Html =>
  new Html(parts.reduce((markup, part, index) => markup + markupOf(values[index - 1]) + part));

const tags = 'b|strong|i|em|u|sup|sub|span|p|div|br|[uo]l|li|table|thead|tbody|tr|t[hd]';
// "I<II度，流速>120cm/s" holds no tag: after its name a tag ends, or has "name=value".
const formatting = new RegExp(`&lt;(/?)(${tags})(?:\\s+[\\w:-]+\\s*=(?:(?!&[lg]t;).)*|\\s*/?)&gt;`, 'gis');

/** Text that the hospital formats with tags: these take effect, bare and in pairs; all else is text. */
export function rich(value: unknown): Html {
  const open: string[] = [];
  const endOf = (from: number) =>
    open
      .splice(from)
      .reverse()
      .map(tag => `</${tag}>`)
      .join('');
  const markup = markupOf(textOf(value)).replace(formatting, (_, closing: string, name: string) => {
    const tag = name.toLowerCase();
    if (tag === 'br') return '<br>';
    if (!closing) return `<${open[open.push(tag) - 1]}>`;
    const start = open.lastIndexOf(tag);
    return start < 0 ? '' : endOf(start);
  });
  // Some characters the hospital has written as entities.
  return new Html(markup.replace(/&amp;(#?\w+;)/g, '&$1') + endOf(0));
}
