// Request signing and response encoding for the stand-in host and platform. The real host and platform use their own
// schemes.
import {
  fromBase64 as bytesFromBase64,
  toBase64 as bytesToBase64,
} from '../src/trelliskit/device/base64.web';

type Fields = Record<string, unknown>;

const checksum = (text: string) => {
  let sum = 7;
  for (const character of text) sum = (sum * 31 + (character.codePointAt(0) ?? 0)) % 2147483647;
  return sum.toString(36);
};

export const toBase64 = (text: string) => bytesToBase64(new TextEncoder().encode(text));

const fromBase64 = (text: string) => new TextDecoder().decode(bytesFromBase64(text));

export const sign = (fields: Fields): Fields => ({ ...fields, sign: checksum(JSON.stringify(fields)) });
export const signAndEncrypt = (fields: Fields): Fields => ({
  sealed: toBase64(JSON.stringify(sign(fields))),
});

/** Returns a signed request's fields, or `undefined` if the signature is missing or doesn't match. */
export function verifiedFieldsOf(body: Fields): Fields | undefined {
  const { sign: signature, ...fields } =
    typeof body.sealed === 'string' ? (JSON.parse(fromBase64(body.sealed)) as Fields) : body;
  return signature === checksum(JSON.stringify(fields)) ? fields : undefined;
}

/** Encodes a response's `data` as the given API version requires. */
export function encoded(data: unknown, version: string): unknown {
  if (data === undefined) return undefined;
  const text = JSON.stringify(data);
  if (version === '1.5.0' || version === '2.5.0') return toBase64(text);
  return version.replaceAll('.', '') >= '400' ? `*${toBase64(text)}` : data;
}
export const decodedText = (data: string) => fromBase64(data);
export const decryptedText = (data: string) => fromBase64(data.slice(1));
