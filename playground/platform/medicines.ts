import { medicineEndpoints } from '../../src/medicines/endpoints';
import { createSvgUrl, textLineShapes } from './drawing';
import type { PlatformHandlers } from './handlers';
import { guideOf } from './medicineGuides';
import { refuse } from './refuse';

/**
 * The medicines in the sample prescription reports. Requesting the guide for the drug code "FAILS" returns an error.
 */
export const medicines = [
  {
    drugCode: 'D1',
    drugName: '奥美拉唑肠溶胶囊',
    drugSpec: '20mg×14粒/盒',
    doseType: '肠溶胶囊',
    outpatientFlag: '2',
  },
  { drugCode: 'D2', drugName: '铝碳酸镁咀嚼片', drugSpec: '0.5g×20片/盒', doseType: '咀嚼片' },
  { drugCode: 'D3', drugName: '莫沙必利分散片' },
  { drugCode: 'FAILS', drugName: '双歧杆菌三联活菌肠溶胶囊' },
];

/** Special decoction instructions for a herbal prescription. */
export const herbs = [
  { decoctedFirst: '制附子先煎30分钟', decoctedLater: '薄荷后下', wrapDecoct: '', yanghua: '', chongfu: '' },
];

const deskShapes =
  '<rect width="375" height="175" fill="#dbe5f4"/><rect y="128" width="375" height="47" fill="#c9d7ec"/>';
const boxShapes = `<path d="M168 45l14-10v92l-14 10z" fill="#a9bddf"/><path d="M52 45l14-10h116l-14 10z" fill="#c3d2ea"/>
<rect x="52" y="45" width="116" height="92" fill="#fff"/><rect x="52" y="45" width="116" height="26" fill="#7d9bd0"/>
<circle cx="148" cy="118" r="10" fill="#dbe5f4"/>${textLineShapes('#7d9bd0', [[64, 84, 70]])}${textLineShapes(
  '#c3d2ea',
  [
    [64, 98, 48],
    [64, 112, 56],
  ],
)}`;
const capsuleShapes = [0, 1, 2, 3, 4, 5, 6, 7]
  .map(index => {
    const [x, y] = [232 + (index % 4) * 28, index < 4 ? 72 : 104];
    return `<circle cx="${x}" cy="${y}" r="11" fill="#fff"/><path d="M${x - 11} ${y}a11 11 0 0 0 22 0z" fill="#e8a79c"/>`;
  })
  .join('');
const blisterShapes = `<g transform="rotate(-8 274 88)"><rect x="212" y="50" width="124" height="76" rx="8" fill="#f3f6fb" stroke="#b9c9e4"/>${capsuleShapes}</g>`;
/**
 * Pictures of a medicine's packaging. The app shows the second picture first, because `usages` below marks that picture
 * with `firstShow: 1`.
 */
const packagePictures = [
  `${deskShapes}<g transform="translate(75 0)">${boxShapes}</g>`,
  deskShapes + boxShapes + blisterShapes,
  `${deskShapes}<g transform="translate(-86 0)">${blisterShapes}</g>`,
].map(shapes => createSvgUrl(375, 175, shapes));

const guideHtml = `<h3>本品用于胃酸过多引起的不适</h3><p>减少胃酸，缓解反酸和上腹痛。请每天在早餐前服用，整粒吞服，不可嚼碎或打开胶囊。</p>
<table border="1" cellspacing="0" cellpadding="6"><tr><th>忘记服药</th><td>想起时立即补服；临近下一次服药时间则跳过，不要加倍。</td></tr>
<tr><th>出现头痛</th><td>多在用药初期出现，一般会自行减轻；持续不缓解请联系医生。</td></tr></table>
<p>${'如需停药或延长疗程，请先咨询医生。'.repeat(6)}</p>`;

/** Returns the sections of a medicine's guide, each with its field name, optional title and text. */
function guideSectionsOf(drugName: string) {
  const { mainPurpose, medicationTime, medicationUseNote, ...rest } = guideOf(drugName);
  return [
    ['drugEffect', '', mainPurpose],
    ['medicationTime', '', medicationTime],
    ['drugNotes', '特别提醒', medicationUseNote],
    ['drugStoreRequire', '', rest.conditionOfStorage],
    ['lifeInterrupt', '', ''],
    ['typicalAdrPrevention', '', rest.typicalAdrPrevention],
  ].map(([titleField, titleName, value]) => ({ titleField, titleName, value }));
}

/** Usage details by drug code: complete for D1, partial for D2 and minimal for D3. */
const usages: Record<string, object> = {
  D1: {
    shieldfalg: '4',
    usage: '每次1粒，每日1次',
    relMedicationTime: '早餐前30分钟',
    duration: 14,
    tips: '症状减轻后也请服完疗程；服药期间勿饮酒。',
    updateDate: '2026-11-03',
    pictures: packagePictures.map((url, index) => ({ picture: url, firstShow: index })),
    fileNames: '用药 指导.mp4',
    titles: [{ titleField: 'drugGuid', value: guideHtml }, ...guideSectionsOf('奥美拉唑肠溶胶囊')],
  },
  D2: {
    shieldfalg: '5',
    usage: '每次2片，每日3次',
    duration: 14,
    titles: guideSectionsOf('铝碳酸镁咀嚼片').slice(0, 2),
  },
  D3: { shieldfalg: '12356', tips: '请遵医嘱使用' },
};

const drugstores = [
  ['康禾大药房云栖店', '春和街道云栖路102号'],
  ['仁济堂药店', '春和街道中和西路1260号'],
  ['康禾大药房春和桥店', '春和街道春和路415号一层'],
  ['益民医药连锁有限公司城东第二十六分店', '莲塘街道环城西路南段与青松路交叉口西南侧120米'],
  ['百草园中西药房', '白云街道联和中路288号'],
  ['同春大药房', '西门街道青柏路89号'],
  ['示范医院东院区便民药房', '福安街道江清北路558号'],
] as const;

const dischargeMedicines: Readonly<Record<string, string>> = {
  H1: '阿司匹林肠溶片',
  H2: '硫酸氢氯吡格雷片',
  H3: '阿托伐他汀钙片',
  H4: '硝酸甘油片',
  H5: '重组甘精胰岛素注射液',
};

const findMedicine = (code: unknown) => medicines.find(({ drugCode }) => drugCode === code);

export const medicineHandlers: PlatformHandlers = {
  endpoints: medicineEndpoints,
  operations: {
    kGetSpecialDrugList: ({ specialDrugs }) => specialDrugs,
    kGetSpecialDrugDetail({ drugCode }) {
      if (drugCode === 'FAILS') return refuse('暂无该药品的用药指导');
      const medicine = findMedicine(drugCode);
      return { ...guideOf(medicine?.drugName ?? ''), firmId: '示范制药有限公司', ...medicine };
    },
    UsageInfo: ({ drugCode }) => {
      const dischargeMedicine = dischargeMedicines[String(drugCode)];
      const usage = dischargeMedicine
        ? { titles: guideSectionsOf(dischargeMedicine), ...guideOf(dischargeMedicine) }
        : usages[String(drugCode)];
      return usage ? { ...findMedicine(drugCode), ...usage } : refuse('暂无该药品的用药指导');
    },
    getdrugstores: (_, { members }) =>
      (members.length ? drugstores : []).map(([drugstoreName, address], index) => ({
        drugstoreId: `S${index}`,
        drugstoreName,
        disdanceStr: index ? (index * 0.65).toFixed(1) : '320',
        disUnit: index ? '公里' : '米',
        province: '东岭省',
        city: '云溪市',
        county: '城东区',
        address,
        baiduLatitude: '31.306',
        baiduLongitude: '120.612',
        amapLatitude: '31.300',
        amapLongitude: '120.606',
      })),
  },
};
