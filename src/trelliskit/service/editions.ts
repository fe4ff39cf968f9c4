import type { Service } from '.';

// Organisation codes of the hospitals. Platform records and launch parameters carry them as strings.
export const HospitalNo = {
  VOMAR: '73152946X8',
  DORAV: '531768490617',
  QUNOR: '618275390',
  TIGAM: '725049163',
  RILOM: '731904',
  PAVEK: '816472059',
  KILEP: 'KILEP',
  MUROS: '907352184',
  SAVIK: '57193824-6',
  OLVEN: '378026514',
  NAPEL: '962158037',
  FOSKU: 'FOSKU',
  MEKAL: '62839157-4',
  LOPAN: '839261574',
  RUVEM: '256738140',
  VEKOR: '70826594X',
  PELOV: '693517028',
  MARUN: '83571604-1',
  KOVIL: '29174036-5',
  NOPIM: '15836270-4',
  DAMUL: '382915064',
  POLEV: '512937608E',
  ROVAM: '760394825L',
  TUMEK: '826057439',
  MOLEV: 'MOLEV-14',
  PERAV: '95273086-2',
  LUMOR: '60748295',
  NOVAL: '187530924',
} as const;

// The app code of each edition. Most app codes are a hospital's code plus a suffix: "_1" for the patient app, "_2" or
// "_3" for a staff app.
export const AppCode = {
  VOMAR: `${HospitalNo.VOMAR}_1`,
  DORAV: `${HospitalNo.DORAV}_1`,
  QUNOR: `${HospitalNo.QUNOR}_1`,
  TIGAM: `${HospitalNo.TIGAM}_1`,
  RILOM: `${HospitalNo.RILOM}_1`,
  RILOM_DOCTOR: `${HospitalNo.RILOM}_2`,
  RILOM_NURSE: `${HospitalNo.RILOM}_3`,
  PAVEK: `${HospitalNo.PAVEK}_1`,
  KILEP: `${HospitalNo.KILEP}_1`,
  MUROS: `${HospitalNo.MUROS}_1`,
  SAVIK: `${HospitalNo.SAVIK}_1`,
  OLVEN: `${HospitalNo.OLVEN}_1`,
  NAPEL: `${HospitalNo.NAPEL}_1`,
  TEPOM: '2',
  AI: '100010',
  FOSKU: `${HospitalNo.FOSKU}_1`,
  MEKAL: `${HospitalNo.MEKAL}_1`,
  MEKAL_DOCTOR: `${HospitalNo.MEKAL}_2`,
  LOPAN: `${HospitalNo.LOPAN}_1`,
  RUVEM: `${HospitalNo.RUVEM}_1`,
  VEKOR: `${HospitalNo.VEKOR}_1`,
  LOPAN_DOCTOR: `${HospitalNo.LOPAN}_3`,
  RUVEM_DOCTOR: `${HospitalNo.RUVEM}_2`,
  PELOV: `${HospitalNo.PELOV}_1`,
  PELOV_DOCTOR: `${HospitalNo.PELOV}_2`,
  MARUN: `${HospitalNo.MARUN}_1`,
  MARUN_DOCTOR: `${HospitalNo.MARUN}_2`,
  KOVIL: `${HospitalNo.KOVIL}_1`,
  NOPIM: `${HospitalNo.NOPIM}_1`,
  NOPIM_Doctor: `${HospitalNo.NOPIM}_2`,
  DAMUL: `${HospitalNo.DAMUL}_1`,
  DAMUL_Doctor: `${HospitalNo.DAMUL}_2`,
  POLEV: `${HospitalNo.POLEV}_1`,
  POLEV_Doctor: `${HospitalNo.POLEV}_2`,
  TUMEK_Doctor: `${HospitalNo.TUMEK}_2`,
  NOVAL_Doctor: `${HospitalNo.NOVAL}_2`,
} as const;

export type Edition = keyof typeof AppCode;

const editionsByCode = new Map<string, Edition>(
  Object.entries(AppCode).map(([edition, code]) => [code, edition as Edition]),
);

export const editionOf = (app: unknown): Edition | undefined => editionsByCode.get(String(app));

/**
 * Whether the host is a staff app. `AppCode` doesn't list every staff app, so this function matches the app code
 * against a pattern: "2", "3", or a code that ends in "_2" or "_3".
 */
export const isStaffApp = ({ launchText }: Service) => /^[23]$|_[23]$/.test(launchText('app'));

// Edition-specific rules belong in each feature module's rules.ts. To see a list of all those rules, open
// `/?gallery=rules` in the browser playground.

/**
 * Creates a rule that is true only in these editions: `export const canShareRecords = inEditions('VOMAR', 'PAVEK')`.
 */
export const inEditions =
  (...editions: readonly Edition[]) =>
  ({ isEdition }: Service) =>
    isEdition(...editions);

/** Creates a rule that is true in every edition except these. */
export const exceptEditions =
  (...editions: readonly Edition[]) =>
  ({ isEdition }: Service) =>
    !isEdition(...editions);

/** Creates a rule with a value per edition and a default for all other editions: `byEdition({ RILOM: 60 }, 20)`. */
export const byEdition =
  <T>(overrides: { readonly [E in Edition]?: T }, fallback: T) =>
  ({ launch }: Service): T => {
    const edition = editionOf(launch.app);
    return (edition && overrides[edition]) ?? fallback;
  };

export type Hospital = keyof typeof HospitalNo;

/** Whether `hospitalNo` identifies one of these hospitals. Ignores letter case, which varies between records. */
export const isHospital = (hospitalNo: unknown, ...hospitals: readonly Hospital[]): boolean =>
  hospitals.some(hospital => HospitalNo[hospital].toLowerCase() === String(hospitalNo).toLowerCase());

/**
 * An edition's colours and the hospital's name. `secondaryColor` is a background colour, for example of notices. If it
 * is not a very light version of the main colour, the main colour mixed with white is used instead. `TitleColor` is
 * the colour of the header's title. For black or a colour that is hard to read on white, the title gets the default
 * text colour.
 */
type ThemeRow = readonly [
  mainColor: string,
  secondaryColor: string,
  TitleColor: string,
  HospitalName: string,
];

const themes: { [E in Edition]?: ThemeRow } = {
  TIGAM: ['#a02f43', '#f3f6fd', '#000000', 'TIGAM医院'],
  QUNOR: ['#068177', '#f2f9f9', '#000000', 'QUNOR医院'],
  PAVEK: ['#0F449D', '#f3f6fd', '#000000', 'PAVEK医院'],
  VOMAR: ['#94070A', '#fdf5f5', '#000000', 'VOMAR医院'],
  NAPEL: ['#6D99ED', '#f3f7ff', '#000000', 'NAPEL医院'],
  OLVEN: ['#30669c', '#f4f7ff', '#FFFFFF', 'OLVEN医院'],
  TEPOM: ['#30669c', '#f3f6fd', '#FFFFFF', 'TEPOM云医生'],
  AI: ['#30669c', '#f3f6fd', '#FFFFFF', 'AI科研'],
  RILOM: ['#43B040', '#EFFCEF', '#FFFFFF', 'RILOM'],
  RILOM_DOCTOR: ['#43B040', '#EFFCEF', '#FFFFFF', 'RILOM医生版'],
  RILOM_NURSE: ['#43B040', '#EFFCEF', '#FFFFFF', 'RILOM护士版'],
  SAVIK: ['#ab0312', '#fff5f5', '#ab0312', 'SAVIK'],
  DORAV: ['#017A71', '#f3f6fd', '#017A71', 'DORAV'],
  KILEP: ['#6D99ED', '#f3f6fd', '#000000', 'KILEP互联网医院'],
  MUROS: ['#6D99ED', '#f3f6fd', '#000000', 'MUROS医院'],
  FOSKU: ['#2974EC', '#f2f7ff', '#000000', 'FOSKU术后康复'],
  LOPAN: ['#F26A8D', '#F26A8D', '#000000', 'LOPAN母婴健康'],
  RUVEM: ['#4A90E2', '#4A90E2', '#000000', 'RUVEM医院患者版'],
  VEKOR: ['#6EBD9B', '#6EBD9B', '#000000', 'VEKOR医院'],
  LOPAN_DOCTOR: ['#F26A8D', '#F26A8D', '#000000', 'LOPAN医院'],
  RUVEM_DOCTOR: ['#4A90E2', '#4A90E2', '#000000', 'RUVEM医院'],
  PELOV: ['#034D91', '#034D91', '#000000', 'PELOV医院'],
  PELOV_DOCTOR: ['#034D91', '#034D91', '#000000', 'PELOV医院'],
  KOVIL: ['#008ad0', '#008ad0', '#000000', 'KOVIL医院'],
  NOPIM: ['#034D91', '#034D91', '#000000', 'NOPIM医院'],
  NOPIM_Doctor: ['#034D91', '#034D91', '#000000', 'NOPIM医生版'],
  POLEV: ['#C41B20', '#fdf5f5', '#000000', 'POLEV医院'],
  POLEV_Doctor: ['#C41B20', '#fdf5f5', '#000000', 'POLEV医院医生版'],
};

export interface Theme {
  mainColor: string;
  secondaryColor: string;
  TitleColor: string;
  HospitalName: string;
}

export function themeOf(app: unknown): Theme {
  const edition = editionOf(app);
  const row = (edition && themes[edition]) ?? ['#6D99ED', '#f3f7ff', '#000000', ''];
  const [mainColor, secondaryColor, TitleColor, HospitalName] = row;
  return { mainColor, secondaryColor, TitleColor, HospitalName };
}
