/**
 * Content Security Policy directives that forbid frames, embedded objects, form submission and changing the base URL.
 */
export const NO_FRAMES_OR_FORMS_POLICY =
  "frame-src 'none'; object-src 'none'; form-action 'none'; base-uri 'none'";

/** Disables `http-equiv` attributes in external HTML, so that a meta refresh can't redirect to another page. */
export const withoutRefresh = (markup: string): string => markup.replace(/http-equiv/gi, 'data-$&');

/**
 * Returns a URL's origin (scheme, host and port). Returns "" if there is no HTTP(S) URL, as for a page loaded from an
 * HTML string.
 */
const originOf = (url = ''): string => {
  const [origin = ''] = /^https?:\/\/[^/?#]+/i.exec(url) ?? [];
  return origin.toLowerCase().replace(/^(http:.*):80$|^(https:.*):443$/, '$1$2');
};

/**
 * Returns a URL's host name and port for display, without any `user@` prefix. A long name is shortened to its last 30
 * characters, because the end of a host name identifies the site's owner.
 */
export const hostNameOf = (url: string): string => {
  const [, hostName = ''] = /^https?:[\\/]*([^\\/?#]*)/i.exec(url) ?? [];
  return hostName.replace(/^.*@/, '').replace(/^.+(?=.{30})/, '…');
};

/**
 * Returns the origins accepted for a page: the origin of `url` and its HTTPS version. The HTTPS version is included
 * because the server may redirect to it.
 */
export const acceptedOriginsOf = (url?: string): string[] => {
  const origin = originOf(url);
  return [origin, origin.replace('http:', 'https:')];
};

/** Returns whether the URL `senderUrl` has one of the origins accepted for `url` (see `acceptedOriginsOf` above). */
export const isFromAcceptedOrigin = (senderUrl: string, url?: string): boolean =>
  acceptedOriginsOf(url).includes(originOf(senderUrl));
