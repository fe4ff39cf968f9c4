import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js';

const BASE64_ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

/**
 * Converts a list of `fromBits`-bit numbers into a list of `toBits`-bit numbers. For example, Base64 encoding turns
 * 8-bit bytes into 6-bit values. Leftover bits are dropped.
 */
function regroupBits(numbers: Iterable<number>, fromBits: number, toBits: number): number[] {
  const groups: number[] = [];
  let [remainder, bitCount] = [0, 0];
  for (const number of numbers) {
    remainder = (remainder << fromBits) | number;
    for (bitCount += fromBits; bitCount >= toBits; remainder &= (1 << bitCount) - 1) {
      bitCount -= toBits;
      groups.push(remainder >> bitCount);
    }
  }
  return groups;
}

const fromBase64 = (text: string) =>
  Uint8Array.from(
    regroupBits(
      Array.from(text.replace(/[^A-Za-z0-9+/]/g, ''), character => BASE64_ALPHABET.indexOf(character)),
      6,
      8,
    ),
  );

const toBase64 = (bytes: Uint8Array) => {
  const paddingLength = (3 - (bytes.length % 3)) % 3;
  const groups = regroupBits([...bytes, ...Array(paddingLength).fill(0)], 8, 6);
  const text = groups.map(group => BASE64_ALPHABET[group]).join('');
  return text.slice(0, text.length - paddingLength) + '='.repeat(paddingLength);
};

const INTEGER_TAG = 0x02;
const SEQUENCE_TAG = 0x30;

/**
 * Parses a PKCS#1 private key into its integers, in this order: the version, the modulus, two exponents, two primes,
 * and three values for the Chinese remainder theorem.
 */
function parsePrivateKey(keyBody: string): bigint[] {
  const bytes = fromBase64(keyBody);
  let offset = 0;
  const readHeader = (tag: number) => {
    if (bytes[offset++] !== tag) throw new Error('not an RSA private key');
    let size = bytes[offset++] ?? 0;
    if (size < 128) return size;
    let lengthBytesLeft = size & 127;
    for (size = 0; lengthBytesLeft > 0; lengthBytesLeft--) size = size * 256 + (bytes[offset++] ?? 0);
    return size;
  };
  const numbers: bigint[] = [];
  for (readHeader(SEQUENCE_TAG); offset < bytes.length; ) {
    const size = readHeader(INTEGER_TAG);
    numbers.push(BigInt(`0x${bytesToHex(bytes.subarray(offset, offset + size))}`));
    offset += size;
  }
  if (numbers.length < 9 || offset > bytes.length) throw new Error('not an RSA private key');
  return numbers;
}

function powerModulo(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let square = base % modulus; exponent > 0n; exponent >>= 1n) {
    if (exponent & 1n) result = (result * square) % modulus;
    square = (square * square) % modulus;
  }
  return result;
}

const SHA_256_PREFIX = '3031300d060960864801650304020105000420';

/**
 * Returns the Base64 signature of `text` (RSASSA-PKCS1-v1_5 with SHA-256). `keyBody` is a PKCS#1 private key in PEM
 * format, without the BEGIN and END lines.
 */
export function signWithRsa(text: string, keyBody: string): string {
  const [, modulus = 0n, , , p = 0n, q = 0n, dp = 0n, dq = 0n, inverse = 0n] = parsePrivateKey(keyBody);
  const digitCount = Math.ceil(modulus.toString(16).length / 2) * 2;
  const suffix = `00${SHA_256_PREFIX}${bytesToHex(sha256(utf8ToBytes(text)))}`;
  const message = BigInt(`0x0001${suffix.padStart(digitCount - 4, 'f')}`);

  // The signature is a power of `message` modulo `modulus`. For speed, compute the power modulo each of the primes `p`
  // and `q`, then combine the two results (Chinese remainder theorem).
  const [moduloP, moduloQ] = [powerModulo(message, dp, p), powerModulo(message, dq, q)];
  const signature = moduloQ + q * (((((moduloP - moduloQ) % p) + p) * inverse) % p);
  return toBase64(hexToBytes(signature.toString(16).padStart(digitCount, '0')));
}
