/** The number of bytes passed to one `String.fromCharCode` call, which accepts a limited number of arguments. */
const CHUNK_SIZE = 32768;

/**
 * Encodes bytes as base64. Works in chunks, because converting a photo's millions of bytes one by one takes seconds.
 */
export function toBase64(bytes: Uint8Array): string {
  let binary = '';
  for (let offset = 0; offset < bytes.length; offset += CHUNK_SIZE)
    binary += String.fromCharCode(...bytes.subarray(offset, offset + CHUNK_SIZE));
  return btoa(binary);
}

export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let i = 0; i < binary.length; i++) bytes[i] = binary.charCodeAt(i);
  return bytes;
}
