import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

// Part of every engine that runs this, but not of the types.
declare const atob: (base64: string) => string;
declare const btoa: (bytes: string) => string;

const INTEGER = 0x02;
const SEQUENCE = 0x30;

/** The numbers of a PKCS#1 private key: version, modulus, exponents, primes and what helps to calculate. */
function numbersOf(keyBody: string): bigint[] {
  const bytes = Uint8Array.from(atob(keyBody.replace(/\s/g, '')), letter => letter.charCodeAt(0));
  let at = 0;
  const open = (tag: number) => {
    if (bytes[at++] !== tag) throw new Error('not an RSA private key');
    let size = bytes[at++] ?? 0;
    if (size < 128) return size;
    let rest = size & 127;
    for (size = 0; rest > 0; rest--) size = size * 256 + (bytes[at++] ?? 0);
    return size;
  };
  const numbers: bigint[] = [];
  for (open(SEQUENCE); at < bytes.length; ) {
    const size = open(INTEGER);
    numbers.push(BigInt(`0x${bytesToHex(bytes.subarray(at, at + size))}`));
    at += size;
  }
  if (numbers.length < 9 || at > bytes.length) throw new Error('not an RSA private key');
  return numbers;
}

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let square = base % modulus; exponent > 0n; exponent >>= 1n) {
    if (exponent & 1n) result = (result * square) % modulus;
    square = (square * square) % modulus;
  }
  return result;
}

const SHA_256 = '3031300d060960864801650304020105000420';

/** Signs a text (RSASSA-PKCS1-v1_5 with SHA-256). The key is a PEM file's body; the signature is Base64. */
export function rsaSignature(text: string, keyBody: string): string {
  const [, n = 0n, , , p = 0n, q = 0n, dp = 0n, dq = 0n, inverse = 0n] = numbersOf(keyBody);
  const digits = Math.ceil(n.toString(16).length / 2) * 2;
  const tail = `00${SHA_256}${bytesToHex(sha256(utf8ToBytes(text)))}`;
  const message = BigInt(`0x0001${tail.padStart(digits - 4, 'f')}`);

  // One half for each prime is four times as fast as the whole.
  const [byP, byQ] = [power(message, dp, p), power(message, dq, q)];
  const signature = byQ + q * (((((byP - byQ) % p) + p) * inverse) % p);
  const hex = signature.toString(16).padStart(digits, '0');
  return btoa(hex.replace(/../g, pair => String.fromCharCode(Number.parseInt(pair, 16))));
}
