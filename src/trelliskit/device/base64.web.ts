/** The number of bytes passed to one `String.fromCharCode` call, which accepts a limited number of arguments. */
const PART = 32768;

/**
 * Encodes bytes as base64. Works in chunks, because converting a photo's millions of bytes one by one takes seconds.
 */
export function toBase64(bytes: Uint8Array): string {
  let letters = '';
  for (let at = 0; at < bytes.length; at += PART)
    letters += String.fromCharCode(...bytes.subarray(at, at + PART));
  return btoa(letters);
}

export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  const letters = atob(text);
  const bytes = new Uint8Array(letters.length);
  for (let at = 0; at < letters.length; at++) bytes[at] = letters.charCodeAt(at);
  return bytes;
}
