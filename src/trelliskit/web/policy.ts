/** The part of a page's policy by which it shows no other page in a frame, and no form or other base leads to one. */
export const NO_NAVIGATION_POLICY =
  "frame-src 'none'; object-src 'none'; form-action 'none'; base-uri 'none'";

/** Markup from outside without the lines that send a browser on to another page. */
export const withoutRefresh = (markup: string): string => markup.replace(/http-equiv/gi, 'data-$&');

/** Scheme, host and port of a web address; the empty text for a page that has none, as one given as text. */
const originOf = (address = ''): string => {
  const [origin = ''] = /^https?:\/\/[^/?#]+/i.exec(address) ?? [];
  return origin.toLowerCase().replace(/^(http:.*):80$|^(https:.*):443$/, '$1$2');
};

/** Whose a web page is, as browsers read its address; of a long name its end, which tells. */
export const siteOf = (address: string): string => {
  const [, site = ''] = /^https?:[\\/]*([^\\/?#]*)/i.exec(address) ?? [];
  return site.replace(/^.*@/, '').replace(/^.+(?=.{30})/, '…');
};

/** The origins that a page may have: that of its address, also when the server has moved it to https. */
export const originsOf = (url?: string): string[] => {
  const own = originOf(url);
  return [own, own.replace('http:', 'https:')];
};

/** Whether a message is from the page that a screen has opened, and not from one that took its place. */
export const isFrom = (sender: string, url?: string): boolean => originsOf(url).includes(originOf(sender));
