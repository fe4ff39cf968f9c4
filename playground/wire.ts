// How the stand-in host and the stand-in platform talk to each other. Real ones have ways of their own.
import {
  fromBase64 as bytesFromBase64,
  toBase64 as bytesToBase64,
} from '../src/trelliskit/device/base64.web';

type Fields = Record<string, unknown>;

const checksum = (text: string) => {
  let sum = 7;
  for (const letter of text) sum = (sum * 31 + (letter.codePointAt(0) ?? 0)) % 2147483647;
  return sum.toString(36);
};

export const toBase64 = (text: string) => bytesToBase64(new TextEncoder().encode(text));

const fromBase64 = (text: string) => new TextDecoder().decode(bytesFromBase64(text));

export const sign = (fields: Fields): Fields => ({ ...fields, sign: checksum(JSON.stringify(fields)) });
export const signAndEncrypt = (fields: Fields): Fields => ({
  sealed: toBase64(JSON.stringify(sign(fields))),
});

/** The fields of a signed request; nothing when it isn't signed or was changed on its way. */
export function opened(body: Fields): Fields | undefined {
  const { sign: given, ...fields } =
    typeof body.sealed === 'string' ? (JSON.parse(fromBase64(body.sealed)) as Fields) : body;
  return given === checksum(JSON.stringify(fields)) ? fields : undefined;
}

/** `data` as answers to a version carry it. */
export function encoded(data: unknown, version: string): unknown {
  if (data === undefined) return undefined;
  const text = JSON.stringify(data);
  if (version === '1.5.0' || version === '2.5.0') return toBase64(text);
  return version.replaceAll('.', '') >= '400' ? `*${toBase64(text)}` : data;
}
export const decodedText = (data: string) => fromBase64(data);
export const decryptedText = (data: string) => fromBase64(data.slice(1));
