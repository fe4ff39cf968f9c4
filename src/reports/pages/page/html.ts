import { textOf } from '../../../trelliskit/rules/json';

export type TextValue = string | number | null | undefined;
/** Content of a page. `false` renders as empty, which allows `condition && content`. */
export type Content = Html | TextValue | false | readonly Content[];

/** Trusted markup. `markupOf` outputs it unchanged, whereas plain strings are escaped. */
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

const specialCharacters = /[&<>"']/;

/** Converts content to markup, escaping plain text. Returns an empty string if there is no content. */
export function markupOf(content: Content): string {
  if (content instanceof Html) return content.markup;
  if (Array.isArray(content)) return content.map(markupOf).join('');
  const text = textOf(content);
  return specialCharacters.test(text)
    ? text.replace(/[&<>"']/g, character => entities[character] as string)
    : text;
}

export const html = (parts: TemplateStringsArray, ...values: Content[]): Html =>
  new Html(parts.reduce((markup, part, index) => markup + markupOf(values[index - 1]) + part));

const allowedTags = 'b|strong|i|em|u|sup|sub|span|p|div|br|[uo]l|li|table|thead|tbody|tr|t[hd]';
// Matches an allowed tag in escaped text. After the tag's name, the pattern requires the end of the tag or an attribute
// (name=value). A medical finding such as "反流<I度，流速>120cm/s" is therefore not mistaken for an `<i>` tag.
const allowedTagPattern = new RegExp(
  `&lt;(/?)(${allowedTags})(?:\\s+[\\w:-]+\\s*=(?:(?!&[lg]t;).)*|\\s*/?)&gt;`,
  'gis',
);

/**
 * Sanitises a hospital's formatted text. Basic formatting tags are kept without their attributes, and missing closing
 * tags are added. All other tags are escaped.
 */
export function sanitizeHtml(value: unknown): Html {
  const openTags: string[] = [];
  const closeTags = (startIndex: number) =>
    openTags
      .splice(startIndex)
      .reverse()
      .map(tag => `</${tag}>`)
      .join('');
  const markup = markupOf(textOf(value)).replace(
    allowedTagPattern,
    (_, closingSlash: string, name: string) => {
      const tag = name.toLowerCase();
      if (tag === 'br') return '<br>';
      if (!closingSlash) {
        openTags.push(tag);
        return `<${tag}>`;
      }
      const openIndex = openTags.lastIndexOf(tag);
      return openIndex < 0 ? '' : closeTags(openIndex);
    },
  );
  // `markupOf` also escaped the hospital's own HTML entities, such as `&nbsp;`. Restore those entities.
  return new Html(markup.replace(/&amp;(#?\w+;)/g, '&$1') + closeTags(0));
}
