import { existsSync, readdirSync } from 'node:fs';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { Service } from '../trelliskit/service';
import { AppCode, HospitalNo } from '../trelliskit/service/editions';
import { type Endpoints, installEndpoints } from '../trelliskit/service/endpoints';
import * as kit from '../trelliskit/service/kitEndpoints';
import { serviceLoaders } from './services';

// Makes the files in `src/services/` export their definitions instead of components.
jest.mock('../trelliskit/screens/service', () => ({ defineService: (definition: unknown) => definition }));

const digest = (data: unknown) => bytesToHex(sha256(utf8ToBytes(JSON.stringify(data)))).slice(0, 8);

const checksums: Record<string, string> = {
  codes: '3344a59e',
  kit: '6cbe1508',
  account: '71222f90',
  choosing: 'ab986454',
  consults: '4f649d83',
  costs: 'b75b3217',
  hospital: '177d58eb',
  measurements: 'bd16d0ca',
  medicines: '038c9f4a',
  nursing: '4cde647c',
  orders: 'a47ae4dc',
  'own-records': 'c2a9b345',
  patients: '5bd38b4d',
  registration: '66466b26',
  reports: '9586456b',
};
const modulesWithEndpoints = readdirSync('src').filter(name => existsSync(`src/${name}/endpoints.ts`));

/**
 * Detects accidental edits to the app codes, the hospital codes and the endpoint tables. Other tests may miss such an
 * edit, because the app and the stand-in platform read the same tables. After a deliberate change, update the checksum
 * above. For a new module, add its checksum.
 */
test.each(['codes', 'kit', ...modulesWithEndpoints])(
  'the platform contract in "%s" matches its agreed checksum',
  tableName => {
    const tables = { codes: [AppCode, HospitalNo], kit }[tableName] ?? require(`../${tableName}/endpoints`);
    expect(digest(tables)).toBe(checksums[tableName]);
  },
);

const editions = [undefined, ...Object.keys(AppCode)] as const;

/** Returns the server and version that each operation has in an edition, after `tables` are installed in this order. */
function versionsIn(tables: readonly Endpoints[], edition = ''): Map<string, string> {
  const [app, hospitalNo] = [AppCode, HospitalNo].map(codes => Object(codes)[edition]);
  const launch = { app, hospitalNo, msaHost: 'msaHost', fetchFlag: '1', fetchAddress: 'fetchAddress' };
  const service = { launch, endpoints: {} } as unknown as Service;
  for (const table of tables) installEndpoints(service, table);
  const entries = Object.entries(service.endpoints);
  return new Map(entries.map(([name, { url, version }]) => [name, `${url.split('/', 1)} ${version}`]));
}

/** Returns whether some of the `tables` that contain an operation differ in its server or version. */
const hasDifferentVersions = (tables: readonly Endpoints[], name: string) =>
  editions.some(edition => {
    const versions = tables.map(table => versionsIn([table], edition).get(name));
    return new Set(versions.filter(Boolean)).size > 1;
  });

const cardVersions =
  'BindCard: msaHost 2.0.0, VOMAR msaHost 4.0.7, QUNOR msaHost 2.0.9, TIGAM msaHost 2.0.4, ' +
  'RILOM msaHost 2.0.3, PAVEK msaHost 2.0.9, NAPEL msaHost 2.0.7';
const orderVersions = ['GetPatrecipeorderdetail: msaHost 2.0.0', 'nrGetmedicalrecord: msaHost 2.0.0'];

/**
 * Detects when a new order of a service's endpoint tables changes an operation's server or version. Each line gives the
 * operation's default, followed by the editions that differ from the default.
 */
test('each service uses the agreed version of an operation for which its endpoint tables differ', async () => {
  const differingOperations: Record<string, string[]> = {};
  for (const [moduleName, loadService] of Object.entries(serviceLoaders)) {
    const { endpoints: tables = [] } = (await loadService()).default as { endpoints?: Endpoints[] };
    const defaultVersions = versionsIn(tables);
    const operationNames = [...defaultVersions.keys()].filter(name => hasDifferentVersions(tables, name));
    if (operationNames.length > 0)
      differingOperations[moduleName] = operationNames.map(name => {
        const editionVersions = Object.keys(AppCode).map(edition => [
          edition,
          versionsIn(tables, edition).get(name),
        ]);
        const differingVersions = editionVersions.filter(
          ([, version]) => version !== defaultVersions.get(name),
        );
        return [
          `${name}: ${defaultVersions.get(name)}`,
          ...differingVersions.map(pair => pair.join(' ')),
        ].join(', ');
      });
  }
  expect(differingOperations).toEqual({
    bindCard: [cardVersions],
    Mine_ManageMember: [cardVersions],
    Mine_NotifyPush: [cardVersions],
    InternetHospital: orderVersions,
    NurseService: [
      ...orderVersions,
      'GetMemberList: msaHost 2.0.0, TIGAM msaHost 2.0.1, RILOM msaHost 2.5.0',
      'AddPatient: msaHost 2.0.0, TIGAM msaHost 2.0.1, RILOM msaHost 2.0.3',
      'GetCredentials: msaHost 2.0.0',
    ],
    SelfCreateMedRecord: ['kDocStreamOC: msaHost 2.0.0'],
  });
});
