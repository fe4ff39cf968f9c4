import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { AppCode, HospitalNo } from '../trelliskit/service/editions';
import * as kit from '../trelliskit/service/kitEndpoints';

const digest = (told: unknown) => bytesToHex(sha256(utf8ToBytes(JSON.stringify(told)))).slice(0, 8);

/**
 * Detects accidental edits to the app codes, the hospital codes and the endpoint tables. Other tests may miss such an
 * edit, because the app and the stand-in platform read the same tables. After a deliberate change, update the checksum
 * below.
 */
test.each([
  ['codes', '3344a59e'],
  ['kit', '6cbe1508'],
  ['account', '71222f90'],
  ['choosing', 'ab986454'],
  ['consults', '4f649d83'],
  ['costs', 'b75b3217'],
  ['hospital', '9e538da8'],
  ['measurements', 'bd16d0ca'],
  ['medicines', '038c9f4a'],
  ['nursing', '4cde647c'],
  ['orders', 'a47ae4dc'],
  ['own-records', 'c2a9b345'],
  ['patients', '5bd38b4d'],
  ['registration', '66466b26'],
  ['reports', '9586456b'],
])('the platform contract in "%s" matches its agreed checksum', (subject, agreed) => {
  const tables = { codes: [AppCode, HospitalNo], kit }[subject] ?? require(`../${subject}/endpoints`);
  expect(digest(tables)).toBe(agreed);
});
